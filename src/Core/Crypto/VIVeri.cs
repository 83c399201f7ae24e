using System.Security.Cryptography;
using System.Text;

namespace Corvane.Core;

/// <summary>The cipher of the level texts. Its keys ship as "Configs/LevelCipher" and fit the levels that ship with them.</summary>
public static class VIVeri
{
    static readonly Lazy<Keys> Shipped = new(() => ResourcesLoader.LoadAsset<Keys>(ResourcesLoader.ConfigsFolderName + "LevelCipher")
        ?? throw new FileNotFoundException("The keys of the level texts are missing."));

    public static string EncryptString(string? value) =>
        Encrypt(value, Shipped.Value.Password1, Shipped.Value.Password2, "SHA1", 2, Shipped.Value.InitialVector, 256);

    public static string DecryptString(string? value) =>
        Decrypt(value, Shipped.Value.Password1, Shipped.Value.Password2, "SHA1", 2, Shipped.Value.InitialVector, 256);

    /// <summary>Encrypts a text into Base64; an empty one stays empty.</summary>
    public static string Encrypt(
        string? plainText, string password, string salt, string hashAlgorithm, int passwordIterations, string initialVector, int keySize)
    {
        if (string.IsNullOrEmpty(plainText)) return "";
        using var aes = Cipher(password, salt, hashAlgorithm, passwordIterations, keySize);
        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(plainText), Encoding.ASCII.GetBytes(initialVector)));
    }

    /// <summary>Decrypts a Base64 text; an empty one stays empty.</summary>
    public static string Decrypt(
        string? cipherText, string password, string salt, string hashAlgorithm, int passwordIterations, string initialVector, int keySize)
    {
        if (string.IsNullOrEmpty(cipherText)) return "";
        using var aes = Cipher(password, salt, hashAlgorithm, passwordIterations, keySize);
        return Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(cipherText), Encoding.ASCII.GetBytes(initialVector)));
    }

    static Aes Cipher(string password, string salt, string hashAlgorithm, int iterations, int keySize)
    {
        // An obsolete key derivation, but the level texts were encrypted with it.
        using var derived = new PasswordDeriveBytes(password, Encoding.ASCII.GetBytes(salt), hashAlgorithm, iterations);
        var aes = Aes.Create();
        aes.Key = derived.GetBytes(keySize / 8);
        return aes;
    }

    sealed record Keys(string Password1, string Password2, string InitialVector);
}
