/*
 * Checks the text and level encryption, the digests and the gzip helpers by round trips, known
 * results and refusals. The tests are independent and share just a constant salt; those that need
 * files make their own temporary folder.
 */
using System.Security.Cryptography;
using Corvane.Core;

namespace Corvane.Tests;

public class CryptoTests
{
    static readonly byte[] Salt = [1, 2, 3, 4, 5, 6, 7, 8];

    /// <summary>
    /// One instance enciphers and another deciphers, so the key must follow from the password, with
    /// nothing random left in the instance.
    /// </summary>
    [Fact]
    public void A_password_alone_always_gives_the_same_key() =>
        Assert.Equal("ace", new AesCryptoProvider("word").GetDecryptedString(new AesCryptoProvider("word").GetEncryptedString("ace")));

    [Fact]
    public void Aes_gives_back_what_it_enciphered_and_refuses_what_it_cannot()
    {
        var crypto = new AesCryptoProvider("secret", Salt);

        Assert.Equal("Ünï ♠", crypto.GetDecryptedString(crypto.GetEncryptedString("Ünï ♠")));
        // Empty text is refused with the exception for null, and Assert.Throws accepts no other
        // type. Three bytes are not a whole cipher block, so deciphering them fails as well.
        Assert.Throws<ArgumentNullException>(() => crypto.EncryptString(""));
        Assert.Throws<CryptographicException>(() => crypto.DecryptBytes([1, 2, 3]));
        Assert.Throws<ArgumentException>(() => new AesCryptoProvider("", Salt));
        Assert.Throws<ArgumentException>(() => new AesCryptoProvider("secret", [1, 2]));
    }

    /// <summary>
    /// The texts of 15 and 16 bytes lie on either side of a full AES block, where padding grows
    /// from one byte to a whole block.
    /// </summary>
    [Fact]
    public void Level_texts_are_enciphered_under_the_shipped_keys()
    {
        Assert.All(["a", "fifteen letters", "sixteen letters!", "Ünï ♠"], text => Assert.Equal(text, VIVeri.DecryptString(VIVeri.EncryptString(text))));
        Assert.Equal("", VIVeri.DecryptString(null));
        Assert.Throws<FormatException>(() => VIVeri.DecryptString("♠"));

        // The key as published: the digest of the digest, and the start of the next block.
        byte[] first = SHA1.HashData(SHA1.HashData("wordsalt"u8)), second = SHA1.HashData([0x31, .. SHA1.HashData("wordsalt"u8)]);
        using var aes = Aes.Create();
        // AES with 256 bits needs 32 bytes: all 20 of the first SHA-1 digest and 12 of the second.
        aes.Key = [.. first, .. second[..12]];
        Assert.Equal(
            Convert.ToBase64String(aes.EncryptCbc("text"u8, "0123456789abcdef"u8)),
            VIVeri.Encrypt("text", "word", "salt", "SHA1", 2, "0123456789abcdef", 256));
    }

    /// <summary>
    /// The value 7 names no algorithm and falls back to MD5, so its row expects the MD5 digest.
    /// </summary>
    [Theory]
    [InlineData(HashAlgorithmType.SHA256, "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855")]
    [InlineData(HashAlgorithmType.MD5, "d41d8cd98f00b204e9800998ecf8427e")]
    [InlineData((HashAlgorithmType)7, "d41d8cd98f00b204e9800998ecf8427e")]
    public void Digests_are_lower_case_hexadecimal(HashAlgorithmType type, string digest) =>
        Assert.Equal(digest, HashUtils.GetHashUtf8Encoding("", type));

    /// <summary>
    /// A missing file makes the comparison false and a missing directory gives null, so neither
    /// throws.
    /// </summary>
    [Fact]
    public void Files_are_compared_by_their_bytes()
    {
        using var folder = new TempFolder();
        File.WriteAllText(folder.File("a"), "same");
        File.WriteAllText(folder.File("b"), "same");
        File.WriteAllText(folder.File("c"), "other");

        Assert.True(HashUtils.CompareFilesByHash(folder.Path, "a", "b", HashAlgorithmType.SHA1));
        Assert.False(HashUtils.CompareFilesByHash(folder.Path, "a", "c", HashAlgorithmType.SHA1));
        Assert.False(HashUtils.CompareFilesByHash(folder.Path, "a", "missing", HashAlgorithmType.SHA1));
        Assert.Equal(3, HashUtils.GetHashAllFilesInDirectory(folder.Path, HashAlgorithmType.MD5)!.Length);
        Assert.Null(HashUtils.GetHashAllFilesInDirectory(folder.File("missing"), HashAlgorithmType.MD5));
    }

    /// <summary>
    /// Covers no bytes, one byte and a length beyond 65,536. The fixed seed gives the same data in
    /// each run.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(70_000)]
    public void Gzip_gives_back_every_byte_and_notices_missing_ones(int length)
    {
        var data = new byte[length];
        new Random(1).NextBytes(data);
        var gzip = new GZipCompressDataProvider();
        var packed = gzip.Compress(data)!;

        Assert.Equal(data, gzip.Decompress(packed));
        // The last eight bytes of gzip data hold a checksum and the length. Cutting three leaves
        // the data complete, so the loss shows only if the end is checked.
        Assert.ThrowsAny<InvalidDataException>(() => GZipUtils.DecompressFile(packed[..^3]));
        Assert.ThrowsAny<InvalidDataException>(() => GZipUtils.DecompressFile([1, 2, 3, .. packed]));
    }
}
