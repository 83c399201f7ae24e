namespace Corvane.Core;

/// <summary>Enciphers texts and bytes, and deciphers them.</summary>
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
