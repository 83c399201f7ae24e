/*
 * Computes digests of texts through Hash and of files through HashFile, with Name translating the
 * enum for both. The text methods differ only in how they turn characters into bytes, so one text
 * can have different digests: "A" is one byte in UTF-8 but two in UTF-16. The file methods report
 * an unreadable file as null instead of throwing, and a comparison counts null as no match, even
 * when both files are unreadable.
 */
using System.Security.Cryptography;
using System.Text;

namespace Corvane.Core;

public enum HashAlgorithmType { MD5, SHA1, SHA256, SHA384, SHA512 }

/// <summary>Digests of texts, as lower-case hexadecimal text, and of files.</summary>
public static class HashUtils
{
    /// <summary>
    /// On modern .NET the default encoding is UTF-8, so this matches GetHashUtf8Encoding.
    /// </summary>
    public static string GetHashDefaultEncoding(string source, HashAlgorithmType hashAlgorithmType) =>
        Hash(Encoding.Default.GetBytes(source), hashAlgorithmType);

    public static string GetHashUtf8Encoding(string source, HashAlgorithmType hashAlgorithmType) =>
        Hash(Encoding.UTF8.GetBytes(source), hashAlgorithmType);

    public static string GetHashUnicodeEncoding(string source, HashAlgorithmType hashAlgorithmType) =>
        Hash(Encoding.Unicode.GetBytes(source), hashAlgorithmType);

    /// <summary>One digest per file of a folder, null for a file that cannot be read; null when there is no such folder.</summary>
    public static byte[]?[]? GetHashAllFilesInDirectory(string path, HashAlgorithmType hashAlgorithmType) =>
        Directory.Exists(path)
            ? [.. Directory.GetFiles(path).Select(file => HashFile(file, hashAlgorithmType))]
            : null;

    /// <summary>
    /// Path.Join, unlike Path.Combine, keeps the directory even when a file name starts with a
    /// slash.
    /// </summary>
    public static bool CompareFilesByHash(string directoryPath, string fileName0, string fileName1, HashAlgorithmType hashAlgorithmType) =>
        CompareFilesByHash(Path.Join(directoryPath, fileName0), Path.Join(directoryPath, fileName1), hashAlgorithmType);

    /// <summary>Whether both files can be read and hold the same bytes.</summary>
    public static bool CompareFilesByHash(string filePath0, string filePath1, HashAlgorithmType hashAlgorithmType) =>
        HashFile(filePath0, hashAlgorithmType) is { } first && HashFile(filePath1, hashAlgorithmType) is { } second
            && first.AsSpan().SequenceEqual(second);

    static string Hash(byte[] bytes, HashAlgorithmType type) =>
        Convert.ToHexStringLower(CryptographicOperations.HashData(Name(type), bytes));

    /// <summary>
    /// Hashes from the open stream, so a large file is not loaded into memory whole.
    /// </summary>
    static byte[]? HashFile(string path, HashAlgorithmType type)
    {
        try
        {
            using var file = File.OpenRead(path);
            return CryptographicOperations.HashData(Name(type), file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>
    /// MD5 is also the fallback for undefined values, so a new enum member needs its own arm here
    /// or it silently hashes as MD5.
    /// </summary>
    static HashAlgorithmName Name(HashAlgorithmType type) => type switch
    {
        HashAlgorithmType.SHA1 => HashAlgorithmName.SHA1,
        HashAlgorithmType.SHA256 => HashAlgorithmName.SHA256,
        HashAlgorithmType.SHA384 => HashAlgorithmName.SHA384,
        HashAlgorithmType.SHA512 => HashAlgorithmName.SHA512,
        _ => HashAlgorithmName.MD5,
    };
}
