using System.Buffers;
using System.Security.Cryptography;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>
/// A folder in which each file is named by the checksum of its content. A file only gets this name when it is complete, and a new file never replaces different
/// content. So the folder stays valid even if the game or the power fails during a download.
/// </summary>
public sealed class AssetStore(string folder)
{
    const int BufferSize = 512 * 1024;
    const string UnfinishedExtension = ".part";

    public string Folder => folder;

    /// <summary>The names of all files in the folder. Complete files are named by their checksums. The names of unfinished files end in ".part".</summary>
    public IEnumerable<string> Names => Directory.Exists(folder) ? Directory.EnumerateFiles(folder).Select(path => Path.GetFileName(path)) : [];

    public string PathOf(string checksum) => Path.Combine(folder, checksum);
    public bool Has(ListedFile file) => new FileInfo(PathOf(file.HashValue)) is { Exists: true } found && found.Length == file.Size;

    /// <summary>Saves the content of a stream as a file that is named by its checksum.</summary>
    /// <param name="expected">The MD5 checksum that the content must have; empty if the checksum is unknown. Another checksum throws an exception.</param>
    /// <param name="onReceived">Called after each part of the stream is saved, with the number of bytes in this part.</param>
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
            // After a complete download, the file has already moved, so this does nothing.
            File.Delete(unfinishedFile);
        }
    }
}
