using System.Buffers;
using System.Security.Cryptography;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>
/// A folder whose files are named by the checksums of their content. A file gets this name only when it is complete, and new files never overwrite
/// other content. So the game can end at any moment, even by a power cut, without damaging the folder.
/// </summary>
public sealed class AssetStore(string folder)
{
    const int BufferSize = 512 * 1024;
    const string UnfinishedExtension = ".part";

    public string Folder => folder;

    /// <summary>The names of all files in the folder: checksums, and names ending in ".part" for unfinished files.</summary>
    public IEnumerable<string> Names => Directory.Exists(folder) ? Directory.EnumerateFiles(folder).Select(path => Path.GetFileName(path)) : [];

    public string PathOf(string checksum) => Path.Combine(folder, checksum);
    public bool Has(ListedFile file) => new FileInfo(PathOf(file.HashValue)) is { Exists: true } found && found.Length == file.Size;

    /// <summary>Saves the content of a stream as a file.</summary>
    /// <param name="expected">The checksum that the content must have; empty if it is unknown. Throws if the checksum is different.</param>
    /// <param name="onReceived">Called after each saved part, with its number of bytes.</param>
    public void Save(Stream source, string expected = "", Action<int>? onReceived = null, CancellationToken cancellation = default)
    {
        Directory.CreateDirectory(folder);
        string unfinishedFile = PathOf(Guid.NewGuid().ToString("N") + UnfinishedExtension);
        byte[] buffer = ArrayPool<byte>.Shared.Rent(BufferSize);
        try
        {
            using var digest = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
            using (var file = File.Create(unfinishedFile, bufferSize: 0))
            {
                while (source.Read(buffer) is > 0 and var length)
                {
                    cancellation.ThrowIfCancellationRequested();
                    digest.AppendData(buffer, 0, length);
                    file.Write(buffer, 0, length);
                    onReceived?.Invoke(length);
                }
                file.Flush(flushToDisk: true);
            }
            string checksum = Convert.ToHexStringLower(digest.GetCurrentHash());
            if (expected != "" && expected != checksum) throw new InvalidDataException($"The checksum is {checksum}, but should be {expected}.");
            File.Move(unfinishedFile, PathOf(checksum), overwrite: true);
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
            File.Delete(unfinishedFile);
        }
    }
}
