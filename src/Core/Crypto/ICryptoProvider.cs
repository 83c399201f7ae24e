namespace Corvane.Core;

/// <summary>Encrypts texts and bytes, and decrypts them.</summary>
public interface ICryptoProvider
{
    byte[] EncryptString(string str);

    byte[] EncryptBytes(byte[] clearBytes);

    string DecryptString(byte[] cipherBytes);

    byte[] DecryptBytes(byte[] cipherBytes);

    /// <summary>The cipher bytes as Base64 text.</summary>
    string GetEncryptedString(string clearString);

    string GetDecryptedString(string cipherString);
}
