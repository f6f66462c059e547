using System.Buffers.Binary;
using Microsoft.Win32.SafeHandles;

namespace Quorlane.BackendService;

/// <summary>
/// A number beside the journal of a database: how many changes somebody was told are kept. Of a damaged journal SQLite silently leaves out the rest, and
/// only by this it is noticed.
/// </summary>
sealed class Tally : IDisposable
{
    readonly string path, journal;
    readonly SafeFileHandle? file;
    readonly long known;
    bool isMissed;

    public Tally(string database)
    {
        path = database + "-tally";
        journal = database + "-wal";
        try { file = File.OpenHandle(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete); }
        catch (Exception problem) when (IsProblem(problem)) { }
        known = Read();
    }

    /// <summary>Whether an earlier game, which did not come to close, had told of more. Then the number stays until something has been done about it.</summary>
    public bool Misses(long count) => isMissed = known > count;

    /// <summary>Comes after the change itself, and so a power cut can only leave a smaller number.</summary>
    public void Keep(long count)
    {
        Span<byte> both = stackalloc byte[2 * sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(both, count);
        BinaryPrimitives.WriteInt64LittleEndian(both[sizeof(long)..], ~count);
        try { if (file != null) RandomAccess.Write(file, both, 0); }
        catch (Exception problem) when (IsProblem(problem)) { }
    }

    /// <summary>Without a journal nothing can be missing from it.</summary>
    public void Dispose()
    {
        file?.Dispose();
        try { if (!isMissed && !File.Exists(journal)) File.Delete(path); }
        catch (Exception problem) when (IsProblem(problem)) { }
    }

    /// <summary>It stands there twice, so that damage to it means nothing.</summary>
    long Read()
    {
        Span<byte> both = stackalloc byte[2 * sizeof(long)];
        if (file == null || RandomAccess.Read(file, both, 0) < both.Length) return 0;
        long count = BinaryPrimitives.ReadInt64LittleEndian(both);
        return BinaryPrimitives.ReadInt64LittleEndian(both[sizeof(long)..]) == ~count ? count : 0;
    }

    static bool IsProblem(Exception problem) => problem is IOException or UnauthorizedAccessException;
}
