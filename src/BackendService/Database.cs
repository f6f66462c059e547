using Microsoft.Data.Sqlite;

namespace Quorlane.BackendService;

/// <summary>Why a database cannot be used.</summary>
public enum DatabaseProblem { Damaged, Foreign, Newer, ReadOnly, Taken, Unreachable }

sealed class DatabaseException(DatabaseProblem reason, Exception? cause = null) : Exception($"{reason}", cause)
{
    public DatabaseProblem Reason => reason;
}

/// <summary>One file with all that the service keeps. Values always travel beside the SQL, never inside it.</summary>
sealed class Database : IDisposable
{
    /// <summary>"QLNE": marks the file as ours.</summary>
    const int Mark = 0x514C4E45;
    const int Busy = 5, ReadOnly = 8, DiskError = 10, Corrupt = 11, Full = 13, CannotOpen = 14, NotADatabase = 26;

    /// <summary>For how many seconds another game may still be closing.</summary>
    const int Patience = 2;

    readonly SqliteConnection connection;
    SqliteTransaction? transaction;

    public Database(string file)
    {
        connection = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = Patience }.ToString());
        try
        {
            connection.Open();
            // Two games would undo what the other does.
            Run("PRAGMA locking_mode = EXCLUSIVE");
            int version = Check();
            Run("PRAGMA journal_mode = WAL");
            // What was acknowledged survives a power cut.
            Run("PRAGMA synchronous = FULL");
            Update(version);
        }
        catch (SqliteException error)
        {
            Dispose();
            throw new DatabaseException(error.SqliteErrorCode switch
            {
                Corrupt => DatabaseProblem.Damaged, NotADatabase => DatabaseProblem.Foreign, ReadOnly or DiskError or Full or CannotOpen => DatabaseProblem.ReadOnly, Busy => DatabaseProblem.Taken, _ => DatabaseProblem.Unreachable,
            }, error);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>All that a file holds, in memory alone: for somebody who wants to play where nothing can be written.</summary>
    public static Database Unkept(string file)
    {
        var memory = new Database(":memory:");
        if (!File.Exists(file)) return memory;
        try { ReadCopy(file, memory.connection); }
        catch (Exception problem) when (problem is SqliteException or IOException or UnauthorizedAccessException)
        {
            memory.Dispose();
            throw new DatabaseException(DatabaseProblem.Unreachable, problem);
        }
        memory.Update(memory.Check());
        return memory;
    }

    /// <summary>All of it happens or, when it throws, nothing.</summary>
    public T InTransaction<T>(Func<T> work)
    {
        using var running = transaction = connection.BeginTransaction();
        try
        {
            var result = work();
            running.Commit();
            return result;
        }
        finally { transaction = null; }
    }

    /// <summary>Writes all of it, as it is now, into a new file.</summary>
    public void CopyTo(string file) => Run("VACUUM INTO ?1", file);

    /// <returns>How many rows it changed.</returns>
    public int Run(string sql, params ReadOnlySpan<object?> values)
    {
        using var command = Prepare(sql, values);
        return command.ExecuteNonQuery();
    }

    /// <summary>The first value of the first row, or nothing.</summary>
    public T? Find<T>(string sql, params ReadOnlySpan<object?> values)
    {
        using var command = Prepare(sql, values);
        return command.ExecuteScalar() is { } found and not DBNull ? (T)Convert.ChangeType(found, Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T)) : default;
    }

    public List<T> Read<T>(string sql, Func<SqliteDataReader, T> row, params ReadOnlySpan<object?> values)
    {
        using var command = Prepare(sql, values);
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read()) rows.Add(row(reader));
        return rows;
    }

    public void Dispose() => connection.Dispose();

    /// <summary>SQLite writes beside a file even to read it, and so it gets a copy in a place where it can.</summary>
    static void ReadCopy(string file, SqliteConnection into)
    {
        var folder = Directory.CreateTempSubdirectory("quorlane");
        try
        {
            string copy = Path.Combine(folder.FullName, "copy.db");
            foreach (string part in (string[])["", "-wal"])
                if (File.Exists(file + part)) new FileInfo(file + part).CopyTo(copy + part).IsReadOnly = false;
            using var source = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = copy, Pooling = false }.ToString());
            source.Open();
            source.BackupDatabase(into);
        }
        finally { folder.Delete(recursive: true); }
    }

    /// <summary>Values fill "?1", "?2" and so on.</summary>
    SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        var command = connection.CreateCommand();
        (command.CommandText, command.Transaction) = (sql, transaction);
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"?{i + 1}", values[i] ?? DBNull.Value);
        return command;
    }

    /// <summary>Changes nothing, since the file may be somebody else's.</summary>
    /// <returns>How many steps it has gone already.</returns>
    int Check()
    {
        if (Find<string>("PRAGMA quick_check(1)") != "ok") throw new DatabaseException(DatabaseProblem.Damaged);
        int mark = Find<int>("PRAGMA application_id"), version = Find<int>("PRAGMA user_version");
        if (mark != Mark && (mark != 0 || Find<int>("SELECT count(*) FROM sqlite_schema") > 0)) throw new DatabaseException(DatabaseProblem.Foreign);
        if (version > Schema.Steps.Count) throw new DatabaseException(DatabaseProblem.Newer);
        return version;
    }

    /// <summary>Brings an older file to the form of today, one step after the other.</summary>
    void Update(int version)
    {
        for (; version < Schema.Steps.Count; version++)
        {
            string step = Schema.Steps[version];
            InTransaction(() => Run($"{step}; PRAGMA application_id = {Mark}; PRAGMA user_version = {version + 1}"));
        }
    }
}
