using System.Buffers;
using System.Security.Cryptography;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>A folder of files named by checksum. Only complete files get such a name, so the folder is always valid.</summary>
public sealed class AssetStore(string folder)
{
    const int BufferSize = 512 * 1024;
    const string UnfinishedExtension = ".part";

    public string Folder => folder;

    /// <summary>The names of all files. Those of unfinished files end in ".part".</summary>
    public IEnumerable<string> Names => Directory.Exists(folder) ? Directory.EnumerateFiles(folder).Select(path => Path.GetFileName(path)) : [];

    public string PathOf(string checksum) => Path.Combine(folder, checksum);
    public bool Has(ListedFile file) => new FileInfo(PathOf(file.HashValue)) is { Exists: true } found && found.Length == file.Size;

    /// <summary>Saves the content of a stream as a file that is named by its checksum.</summary>
    /// <param name="expected">The MD5 checksum that the content must have; empty if it is unknown.</param>
    /// <param name="onReceived">Called with the number of bytes in each saved part.</param>
    public void Save(Stream source, string expected = "", Action<int>? onReceived = null, CancellationToken cancellation = default)
    {
        Directory.CreateDirectory(folder);
        string unfinishedFile = PathOf(Guid.NewGuid().ToString("N") + UnfinishedExtension);
        try
        {
            string checksum = Write(source, unfinishedFile, onReceived, cancellation);
            if (expected != "" && expected != checksum) throw new InvalidDataException($"The checksum is {checksum}, but should be {expected}.");
            File.Move(unfinishedFile, PathOf(checksum), overwrite: true);
        }
        // After a complete download, the file has already moved, so this does nothing.
        finally { File.Delete(unfinishedFile); }
    }

    /// <summary>Writes a stream into a new file, and returns the MD5 checksum of its content.</summary>
    static string Write(Stream source, string path, Action<int>? onReceived, CancellationToken cancellation)
    {
        byte[] buffer = ArrayPool<byte>.Shared.Rent(BufferSize);
        try
        {
            using var digest = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
            using var file = File.Create(path, bufferSize: 0);
            while (source.Read(buffer) is > 0 and var length)
            {
                cancellation.ThrowIfCancellationRequested();
                digest.AppendData(buffer, 0, length);
                file.Write(buffer, 0, length);
                onReceived?.Invoke(length);
            }
            file.Flush(flushToDisk: true);
            return Convert.ToHexStringLower(digest.GetCurrentHash());
        }
        finally { ArrayPool<byte>.Shared.Return(buffer); }
    }
}
