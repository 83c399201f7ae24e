/*
 * Encrypts and decrypts with AES in CBC mode. The constructor derives the key and the IV once, and
 * each call reuses them, so an instance built from the same password and salt can decrypt what
 * another one encrypted. The text methods wrap the byte methods in UTF-8, and the
 * GetEncryptedString pair adds Base64 on top.
 */
using System.Security.Cryptography;
using System.Text;

namespace Corvane.Core;

/// <summary>AES-256 under a key that is derived from a password and a salt.</summary>
public sealed class AesCryptoProvider : ICryptoProvider
{
    /// <summary>
    /// Part of the data format: another count gives another key, and existing cipher texts no
    /// longer decrypt.
    /// </summary>
    const int Iterations = 1000;

    readonly byte[] key;
    readonly byte[] iv;

    /// <summary>Uses the salt in "Configs/Crypto".</summary>
    public AesCryptoProvider(string password)
        : this(password, Convert.FromHexString(ResourcesLoader.Require<Settings>(ResourcesLoader.ConfigsFolderName + "Crypto").DefaultSalt))
    {
    }

    public AesCryptoProvider(string password, byte[] salt)
    {
        if (string.IsNullOrEmpty(password)) throw new ArgumentException("null or empty password", nameof(password));
        if (salt is null or []) throw new ArgumentException("null or empty salt", nameof(salt));
        if (salt.Length < 8) throw new ArgumentException("The salt is shorter than 8 bytes.", nameof(salt));
        // The 48 bytes are split into a 32-byte key, which selects AES-256, and a 16-byte IV, the
        // size of one AES block.
        var derived = Rfc2898DeriveBytes.Pbkdf2(password, salt, Iterations, HashAlgorithmName.SHA1, 48);
        (key, iv) = (derived[..32], derived[32..]);
    }

    /// <summary>Random bytes for a salt, none of them zero.</summary>
    public static byte[] GetSalt(byte length)
    {
        var salt = new byte[length];
        using var random = RandomNumberGenerator.Create();
        random.GetNonZeroBytes(salt);
        return salt;
    }

    public byte[] EncryptString(string str) => EncryptBytes(Encoding.UTF8.GetBytes(str));

    /// <summary>
    /// Padding always adds 1 to 16 bytes, so 16 clear bytes become 32.
    /// </summary>
    public byte[] EncryptBytes(byte[] clearBytes)
    {
        using var aes = Cipher(clearBytes);
        return aes.EncryptCbc(clearBytes, iv);
    }

    public string DecryptString(byte[] cipherBytes) => Encoding.UTF8.GetString(DecryptBytes(cipherBytes));

    public byte[] DecryptBytes(byte[] cipherBytes)
    {
        using var aes = Cipher(cipherBytes);
        return aes.DecryptCbc(cipherBytes, iv);
    }

    public string GetEncryptedString(string clearString) => Convert.ToBase64String(EncryptString(clearString));

    public string GetDecryptedString(string cipherString) => DecryptString(Convert.FromBase64String(cipherString));

    /// <summary>
    /// Empty input is refused here for both directions, so EncryptString("") throws as well. The
    /// caller disposes the returned cipher.
    /// </summary>
    Aes Cipher(byte[] input)
    {
        if (input is null or []) throw new ArgumentNullException(nameof(input));
        var aes = Aes.Create();
        aes.Key = key;
        return aes;
    }

    sealed record Settings(string DefaultSalt);
}
