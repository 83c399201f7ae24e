namespace Corvane.Core;

/// <summary>Compresses bytes and restores them. Null stays null.</summary>
public interface ICompressDataProvider
{
    byte[]? Compress(byte[]? data);

    byte[]? Decompress(byte[]? data);
}

/// <summary><see cref="GZipUtils"/> as an <see cref="ICompressDataProvider"/>.</summary>
public sealed class GZipCompressDataProvider : ICompressDataProvider
{
    public byte[]? Compress(byte[]? data) => GZipUtils.Compress(data);

    public byte[]? Decompress(byte[]? data) => GZipUtils.DecompressFile(data);
}
