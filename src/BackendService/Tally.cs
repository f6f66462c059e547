using System.Buffers.Binary;
using Microsoft.Win32.SafeHandles;

namespace Quorlane.BackendService;

/// <summary>Counts all changes to the database in a separate file. So the game notices if a damaged journal of SQLite has lost changes.</summary>
sealed class Tally : IDisposable
{
    readonly string path, journal;
    readonly SafeFileHandle? file;
    /// <summary>The number of database changes that the tally file contained when it was opened; 0 if the file was new or damaged.</summary>
    readonly long countBefore;
    bool hasLostChanges;

    public Tally(string database)
    {
        path = database + "-tally";
        journal = database + "-wal";
        try { file = File.OpenHandle(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete); }
        catch (Exception problem) when (IsProblem(problem)) { }
        countBefore = Read();
    }

    /// <summary>Returns whether the database has lost changes that were confirmed earlier.</summary>
    /// <param name="count">The number of changes in the database.</param>
    public bool DetectsLoss(long count)
    {
        hasLostChanges = countBefore > count;
        return hasLostChanges;
    }

    /// <summary>Saves the number of confirmed changes. After a power cut, the saved number can be too small, but never too large.</summary>
    public void Save(long count)
    {
        Span<byte> bytes = stackalloc byte[2 * sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(bytes, count);
        BinaryPrimitives.WriteInt64LittleEndian(bytes[sizeof(long)..], ~count);
        try { if (file != null) RandomAccess.Write(file, bytes, 0); }
        catch (Exception problem) when (IsProblem(problem)) { }
    }

    /// <summary>Closes the tally file. Deletes it if SQLite's journal no longer exists, unless changes were lost.</summary>
    public void Dispose()
    {
        file?.Dispose();
        try { if (!hasLostChanges && !File.Exists(journal)) File.Delete(path); }
        catch (Exception problem) when (IsProblem(problem)) { }
    }

    /// <summary>Reads the number. The file contains it twice, the second time with all bits inverted. Returns 0 if the two do not match.</summary>
    long Read()
    {
        Span<byte> bytes = stackalloc byte[2 * sizeof(long)];
        if (file == null || RandomAccess.Read(file, bytes, 0) < bytes.Length) return 0;
        long count = BinaryPrimitives.ReadInt64LittleEndian(bytes);
        return BinaryPrimitives.ReadInt64LittleEndian(bytes[sizeof(long)..]) == ~count ? count : 0;
    }

    static bool IsProblem(Exception problem) => problem is IOException or UnauthorizedAccessException;
}
