using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;
using Quorlane.BackendService.Players;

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
    public const string Memory = ":memory:";
    const int Failed = 1, Busy = 5, ReadOnly = 8, DiskError = 10, Corrupt = 11, Full = 13, CannotOpen = 14, NotADatabase = 26, EndsTooEarly = 522;

    /// <summary>For how many seconds another game may still be closing.</summary>
    const int Patience = 2;

    /// <summary>How a file of this version is made. None that is whole differs from it.</summary>
    static readonly Lazy<string> wanted = new(() =>
    {
        using var fresh = new Database(Memory);
        return fresh.Form;
    });

    readonly SqliteConnection connection;
    readonly Tally? tally;
    SqliteTransaction? transaction;

    /// <param name="copy">A good copy, from which comes back what is damaged in the file.</param>
    /// <param name="tally">Knows how much there must be.</param>
    public Database(string file, string? copy = null, Tally? tally = null)
    {
        this.tally = tally;
        connection = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = Patience }.ToString());
        try
        {
            connection.Open();
            connection.CreateFunction<long>("sum_of_row", SumOf, isDeterministic: true);
            // By the other name SQLite would not look at the row, but take the sum from the index.
            connection.CreateFunction<long>("sum_of_found", SumOf, isDeterministic: true);
            // Two games would undo what the other does.
            Run("PRAGMA locking_mode = EXCLUSIVE");
            if (File.Exists(copy) && !IsWhole()) Mend(copy);
            int version = Check();
            Run("PRAGMA journal_mode = WAL");
            // What was acknowledged survives a power cut.
            Run("PRAGMA synchronous = FULL");
            Update(version);
            Settle();
            // Of a file that has just begun nothing can be missing.
            if (version > 0 && tally?.Misses(Find<long>("SELECT count FROM tally")) == true) throw new DatabaseException(DatabaseProblem.Damaged);
        }
        catch (SqliteException error)
        {
            Dispose();
            throw new DatabaseException(error.SqliteErrorCode switch
            {
                Failed or Corrupt => DatabaseProblem.Damaged,
                // The file's head alone says so.
                ReadOnly when error.SqliteExtendedErrorCode == ReadOnly && CanWrite(file) => DatabaseProblem.Damaged,
                DiskError when error.SqliteExtendedErrorCode == EndsTooEarly => DatabaseProblem.Damaged,
                NotADatabase => DatabaseProblem.Foreign,
                ReadOnly or DiskError or Full or CannotOpen => DatabaseProblem.ReadOnly,
                Busy => DatabaseProblem.Taken,
                _ => DatabaseProblem.Unreachable,
            }, error);
        }
        catch (DatabaseException)
        {
            Dispose();
            throw;
        }
        // What is damaged can be anything, such as no number where there is always one.
        catch (Exception error)
        {
            Dispose();
            throw new DatabaseException(DatabaseProblem.Damaged, error);
        }
    }

    /// <summary>All that a file holds, in memory alone: for somebody who wants to play where nothing can be written.</summary>
    public static Database Unkept(string file)
    {
        var memory = new Database(Memory);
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
            int before = Changes;
            var result = work();
            long count = tally != null && Changes != before ? Find<long>("UPDATE tally SET count = count + 1 RETURNING count") : 0;
            running.Commit();
            if (count > 0) tally!.Keep(count);
            return result;
        }
        finally { transaction = null; }
    }

    /// <summary>Does something with a good copy at hand, whose tables are called "good.name". All of it happens, or nothing.</summary>
    public T Beside<T>(string copy, Func<T> work)
    {
        Run("ATTACH ?1 AS good", copy);
        try { return IsWhole("good") ? InTransaction(work) : throw new DatabaseException(DatabaseProblem.Damaged); }
        finally { Run("DETACH good"); }
    }

    /// <summary>Everything in it is as it was written.</summary>
    public bool IsWhole(string database = "main") => Find<string>($"PRAGMA {database}.integrity_check(1)") == "ok";

    public List<string> ColumnsOf(string table, string database = "main") => Read("SELECT name FROM pragma_table_info(?1, ?2)", row => row.GetString(0), table, database);

    /// <summary>Brings what is in the journal into the file itself, which tells when something is missing.</summary>
    public void Settle() => Run("PRAGMA wal_checkpoint(TRUNCATE)");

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

    public void Dispose()
    {
        connection.Dispose();
        tally?.Dispose();
    }

    int Changes => SQLitePCL.raw.sqlite3_total_changes(connection.Handle);

    static bool CanWrite(string file)
    {
        try
        {
            File.OpenWrite(file).Dispose();
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { return false; }
    }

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
        command.CommandText = sql;
        command.Transaction = transaction;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"?{i + 1}", values[i] ?? DBNull.Value);
        return command;
    }

    string Form => Find<string>("SELECT group_concat(sql, ';') FROM (SELECT sql FROM sqlite_schema ORDER BY name)") ?? "";

    /// <summary>Changes nothing, since the file may be somebody else's.</summary>
    /// <returns>How many steps it has gone already.</returns>
    int Check()
    {
        if (!IsWhole()) throw new DatabaseException(DatabaseProblem.Damaged);
        int mark = Find<int>("PRAGMA application_id"), version = Find<int>("PRAGMA user_version");
        if (mark != Mark && (mark != 0 || Form != "")) throw new DatabaseException(DatabaseProblem.Foreign);
        if (version < Schema.Steps.Count) return version;
        bool isOfToday = Form == wanted.Value;
        if (version == Schema.Steps.Count && isOfToday) return version;
        throw new DatabaseException(version == Schema.Steps.Count || isOfToday ? DatabaseProblem.Damaged : DatabaseProblem.Newer);
    }

    /// <summary>Brings an older file to the form of today. Each start writes something, so that whoever cannot save hears of it now.</summary>
    void Update(int version)
    {
        InTransaction(() =>
        {
            if (version < Schema.Steps.Count)
            {
                // A step can change any table.
                Unseal();
                foreach (string step in Schema.Steps.Skip(version)) Run(step);
                Seal();
            }
            return Run($"PRAGMA application_id = {Mark}; PRAGMA user_version = {Schema.Steps.Count}");
        });
    }

    /// <summary>Lets only those go back to the copy who have something that is not as it was written.</summary>
    void Mend(string copy) => Beside(copy, () =>
    {
        var players = SealedTables.SelectMany(FindDamaged).Distinct().ToList();
        if (!players.TrueForAll(player => Belongings.AreKept(this, player))) throw new DatabaseException(DatabaseProblem.Damaged);
        Unseal();
        // By a damaged index not all of their rows would be found.
        Run("REINDEX");
        Belongings.GoBack(this, players);
        Seal();
        return true;
    });

    /// <summary>Those to whom rows belong that are not as the table's index of sums has them, or that only the index still has; 0 when they are not one player's.</summary>
    List<int> FindDamaged(string table)
    {
        string columns = string.Join(", ", ColumnsOf(table)), owner = Belongings.Tables.Contains(table) ? "player" : "0";
        // An index knows no more of a lost row than its key.
        string keeper = Find<bool>("SELECT pk FROM pragma_table_info(?1) WHERE name = ?2", table, owner) ? owner : "0";
        return Read($"""
            SELECT owner FROM (SELECT {owner} AS owner, sum_of_found({columns}) AS sum FROM {table} NOT INDEXED)
            WHERE NOT EXISTS (SELECT * FROM {table} INDEXED BY {table}_seal WHERE sum_of_row({columns}) = sum)
            UNION
            SELECT owner FROM (SELECT {keeper} AS owner, 1 AS count FROM {table} INDEXED BY {table}_seal
                UNION ALL SELECT {keeper}, -(sum_of_found({columns}) NOTNULL) FROM {table} NOT INDEXED)
            GROUP BY owner HAVING sum(count) <> 0
            """, row => row.GetInt32(0));
    }

    IEnumerable<string> SealedTables => Read("SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite_%'", row => row.GetString(0)).Except(Schema.Unsealed);

    /// <summary>Gives each table an index of the sums of its rows. By it SQLite's own check finds every row that is not as it was written.</summary>
    void Seal()
    {
        foreach (string table in SealedTables) Run($"CREATE INDEX {table}_seal ON {table} (sum_of_row({string.Join(", ", ColumnsOf(table))}))");
    }

    void Unseal()
    {
        foreach (string seal in Read("SELECT name FROM sqlite_schema WHERE name LIKE '%_seal'", row => row.GetString(0))) Run($"DROP INDEX {seal}");
    }

    /// <summary>The same on every machine, whatever its language.</summary>
    static long SumOf(object?[] row) =>
        BitConverter.ToInt64(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', row.Select(value => Convert.ToString(value, CultureInfo.InvariantCulture))))));
}
