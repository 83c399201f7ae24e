using System.Security.Cryptography;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Enciphers one text and deciphers another with the cipher of the level texts.</summary>
public sealed class EncryptTest : Component
{
    public string TextForEncrypt { get; set; } = "";

    public string TextForDecrypt { get; set; } = "";

    public string TextEncryptable { get; private set; } = "";

    /// <summary>Null when <see cref="TextForDecrypt"/> is no text of this cipher.</summary>
    public string? TextDecryptable { get; private set; }

    public void Refresh()
    {
        TextEncryptable = VIVeri.EncryptString(TextForEncrypt);
        try
        {
            TextDecryptable = VIVeri.DecryptString(TextForDecrypt);
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            TextDecryptable = null;
        }
    }

    protected override void OnStarted() => Refresh();
}
