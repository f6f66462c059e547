using System.Formats.Tar;
using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Unpacks archives into a folder, and deletes each archive after all of its files are unpacked.</summary>
public sealed class SkAssetExtract(IReadOnlyList<string> archives, AssetStore store)
{
    readonly PatientDisk disk = new();
    int fileCount, unpackedCount;

    public async Routine Exec()
    {
        using var stop = new CancellationTokenSource();
        var work = Task.Run(() => Unpack(stop.Token));
        try { await work.WaitWithProgress(() => new() { Total = fileCount, Current = unpackedCount, Message = Words.Of(MESSAGE_MD_BOOTSTRAP.UNPACKING_FILES) }); }
        finally { stop.Cancel(); }
    }

    /// <summary>Unpacks all archives. If one of them is damaged, nothing is unpacked.</summary>
    void Unpack(CancellationToken cancellation)
    {
        // First read all archives to the end, to count their files and to find damage.
        fileCount = archives.Sum(archive => ForEachFile(archive, _ => { }));
        foreach (string archive in archives)
        {
            ForEachFile(archive, entry => Save(entry, cancellation));
            SkUtil.DeleteFile(archive);
        }
    }

    void Save(TarEntry entry, CancellationToken cancellation)
    {
        var content = entry.DataStream ?? Stream.Null;
        disk.Try(() =>
        {
            // A failed attempt may have read a part of the content, so begin at its start.
            content.Position = 0;
            store.Save(content, cancellation: cancellation);
        });
        unpackedCount++;
    }

    /// <summary>Calls an action for each file in an archive.</summary>
    /// <returns>The number of files in the archive.</returns>
    static int ForEachFile(string archive, Action<TarEntry> action)
    {
        using var file = File.OpenRead(archive);
        using var reader = new TarReader(file);
        int count = 0;
        while (reader.GetNextEntry() is { } entry)
        {
            if (entry.EntryType is TarEntryType.Directory) continue;
            bool isFile = entry.EntryType is TarEntryType.RegularFile or TarEntryType.V7RegularFile;
            bool leavesFolder = Path.IsPathRooted(entry.Name) || entry.Name.Split('/', '\\').Contains("..");
            if (!isFile || leavesFolder) throw new InvalidDataException($"The archive contains \"{entry.Name}\", which is not allowed there.");
            action(entry);
            count++;
        }
        return count;
    }
}
