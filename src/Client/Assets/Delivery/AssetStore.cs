using System.Buffers;
using System.Security.Cryptography;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>
/// A folder whose files are named by the checksums of their content. A file gets this name only when it is complete, and new files never overwrite
/// other content. So the game can end at any moment, even by a power cut, without damaging the folder.
/// </summary>
public sealed class AssetStore(string folder)
{
    const int PartSize = 512 * 1024;
    const string Unfinished = ".part";

    public string Folder => folder;

    /// <summary>The names of all files in the folder: checksums, and names ending in ".part" for unfinished files.</summary>
    public IEnumerable<string> Names => Directory.Exists(folder) ? Directory.EnumerateFiles(folder).Select(path => Path.GetFileName(path)) : [];

    public string PathOf(string sum) => Path.Combine(folder, sum);
    public bool Has(ListedFile file) => new FileInfo(PathOf(file.HashValue)) is { Exists: true } found && found.Length == file.Size;

    /// <summary>Saves the content of a stream as a file.</summary>
    /// <param name="expected">The checksum that the content must have; empty if it is unknown. Throws if the checksum is different.</param>
    /// <param name="received">Called after each saved part, with its number of bytes.</param>
    public void Put(Stream source, string expected = "", Action<int>? received = null, CancellationToken stop = default)
    {
        Directory.CreateDirectory(folder);
        string fresh = PathOf(Guid.NewGuid().ToString("N") + Unfinished);
        byte[] part = ArrayPool<byte>.Shared.Rent(PartSize);
        try
        {
            using var digest = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
            using (var file = File.Create(fresh, bufferSize: 0))
            {
                while (source.Read(part) is > 0 and var length)
                {
                    stop.ThrowIfCancellationRequested();
                    digest.AppendData(part, 0, length);
                    file.Write(part, 0, length);
                    received?.Invoke(length);
                }
                file.Flush(flushToDisk: true);
            }
            string sum = Convert.ToHexStringLower(digest.GetCurrentHash());
            if (expected != "" && expected != sum) throw new InvalidDataException($"The checksum is {sum}, but should be {expected}.");
            File.Move(fresh, PathOf(sum), overwrite: true);
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(part);
            File.Delete(fresh);
        }
    }
}
