using System.Buffers;
using System.Security.Cryptography;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>
/// A folder whose files are named by the digests of what is in them. None gets its name before it is whole, and a newer one never touches an older one, so
/// that the game can end at any moment, even by a power cut.
/// </summary>
public sealed class AssetStore(string folder)
{
    const int PartSize = 512 * 1024;
    const string Unfinished = ".part";

    public string Folder => folder;

    /// <summary>What is there, by digests, and what was never finished.</summary>
    public IEnumerable<string> Names => Directory.Exists(folder) ? Directory.EnumerateFiles(folder).Select(path => Path.GetFileName(path)) : [];

    public string PathOf(string sum) => Path.Combine(folder, sum);
    public bool Has(ListedFile file) => new FileInfo(PathOf(file.HashValue)) is { Exists: true } found && found.Length == file.Size;

    /// <summary>Keeps what comes.</summary>
    /// <param name="expected">Anything else is refused. Empty where nobody knows.</param>
    /// <param name="received">Hears of each part how long it is.</param>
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
