using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder;

/// <summary>
/// Writes a list of the bundles of the published game beside them. With this list, the game and its service check that no bundle is missing or damaged.
/// </summary>
static class FileList
{
    sealed record Entry(string file, string hash_value, long size, long last_updated_at);

    public static void Write(string folder)
    {
        // Leave out the bundles that only developers use, because published games do not contain them.
        Entry[] files = [.. new DirectoryInfo(folder).GetFiles("*.bundle").Where(file => file.Name is not ("workbench.bundle" or "scenes.bundle"))
            .OrderBy(file => file.Name, StringComparer.Ordinal).AsParallel().AsOrdered().Select(Describe)];
        string revision = Convert.ToHexStringLower(SHA1.HashData(Encoding.UTF8.GetBytes(string.Concat(files.Select(entry => entry.file + entry.hash_value)))))[..16];
        // Replace the list as a whole, because a running game may read it at this moment.
        Storage.Write(Path.Combine(folder, "asset_list_Internal.json"), JsonSerializer.Serialize(new { BRENNIK_CURRENT_ASSET_REVISION = revision, files }));
    }

    static Entry Describe(FileInfo file)
    {
        using var stream = file.OpenRead();
        return new(file.Name, Convert.ToHexStringLower(MD5.HashData(stream)), file.Length, new DateTimeOffset(file.LastWriteTimeUtc).ToUnixTimeSeconds());
    }
}
