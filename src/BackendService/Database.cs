using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;
using Quorlane.BackendService.Players;

namespace Quorlane.BackendService;

/// <summary>The reason why a database cannot be used.</summary>
public enum DatabaseProblem { Damaged, Foreign, Newer, ReadOnly, Taken, Unreachable }

sealed class DatabaseException(DatabaseProblem reason, Exception? cause = null) : Exception($"{reason}", cause)
{
    public DatabaseProblem Reason => reason;
}

/// <summary>The SQLite file with all data of the service. SQL commands contain "?1", "?2" and so on in place of values.</summary>
sealed class Database : IDisposable
{
    /// <summary>The letters "QLNE" as a number, which marks a file as a database of this game.</summary>
    const int MarkOfGame = 0x514C4E45;
    public const string Memory = ":memory:";
    const int Failed = 1, Busy = 5, ReadOnly = 8, DiskError = 10, Corrupt = 11, Full = 13, CannotOpen = 14, NotADatabase = 26, EndsTooEarly = 522;

    /// <summary>The longest time to wait until another running copy of the game has closed the file, in seconds.</summary>
    const int MaxWaitSeconds = 2;

    /// <summary>The SQL that creates all tables of the current version. If a file of this version has different tables, it is damaged.</summary>
    static readonly Lazy<string> presentSchema = new(() =>
    {
        using var fresh = new Database(Memory);
        return fresh.SchemaText;
    });

    readonly SqliteConnection connection;
    readonly Tally? tally;
    SqliteTransaction? transaction;

    /// <summary>Opens a database. Creates or updates the file if necessary.</summary>
    /// <param name="backupFile">A backup copy from which damaged data is restored; null to restore nothing.</param>
    /// <param name="tally">Detects whether the database has lost changes; null if this is not needed.</param>
    public Database(string file, string? backupFile = null, Tally? tally = null)
    {
        this.tally = tally;
        connection = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = MaxWaitSeconds }.ToString());
        try { Open(backupFile); }
        catch (Exception error)
        {
            Dispose();
            if (error is DatabaseException) throw;
            if (error is SqliteException sqliteError) throw new DatabaseException(ProblemOf(sqliteError, file), error);
            // Report damage if the error does not come from SQLite. For example, a column for numbers contains a text.
            throw new DatabaseException(DatabaseProblem.Damaged, error);
        }
    }

    void Open(string? backupFile)
    {
        connection.Open();
        AddChecksumFunctions();
        // Lock the file, because two games would overwrite each other's changes.
        Run("PRAGMA locking_mode = EXCLUSIVE");
        if (File.Exists(backupFile) && !IsUndamaged()) Repair(backupFile);
        int oldVersion = CheckAndReadVersion();
        // Write each change into a journal on the disk at once, so that confirmed changes survive a power cut.
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = FULL");
        UpdateFrom(oldVersion);
        MergeJournal();
        bool isNewFile = oldVersion <= 0;
        if (isNewFile || tally == null) return;
        // Read how many changes the database contains. If the tally file has counted more, the database has lost changes.
        long changesInDatabase = Find<long>("SELECT count FROM tally");
        if (tally.DetectsLoss(changesInDatabase)) throw new DatabaseException(DatabaseProblem.Damaged);
    }

    void AddChecksumFunctions()
    {
        connection.CreateFunction<long>("sum_of_row", SumOf, isDeterministic: true);
        // Add the same function under a name that no index uses. Otherwise, SQLite would read old checksums from the index.
        connection.CreateFunction<long>("new_sum_of_row", SumOf, isDeterministic: true);
    }

    static DatabaseProblem ProblemOf(SqliteException error, string file) => error.SqliteErrorCode switch
    {
        Failed or Corrupt => DatabaseProblem.Damaged,
        // Report damage if SQLite takes the file for write-protected although it is not. The header of the file is then damaged.
        ReadOnly when error.SqliteExtendedErrorCode == ReadOnly && CanWrite(file) => DatabaseProblem.Damaged,
        DiskError when error.SqliteExtendedErrorCode == EndsTooEarly => DatabaseProblem.Damaged,
        NotADatabase => DatabaseProblem.Foreign,
        ReadOnly or DiskError or Full or CannotOpen => DatabaseProblem.ReadOnly,
        Busy => DatabaseProblem.Taken,
        _ => DatabaseProblem.Unreachable,
    };

    /// <summary>Opens a copy of a database file in memory, so that the player can play although the file cannot be written.</summary>
    public static Database OpenInMemory(string file)
    {
        var memory = new Database(Memory);
        if (!File.Exists(file)) return memory;
        try { ReadCopy(file, memory.connection); }
        catch (Exception problem) when (problem is SqliteException or IOException or UnauthorizedAccessException)
        {
            memory.Dispose();
            throw new DatabaseException(DatabaseProblem.Unreachable, problem);
        }
        int oldVersion = memory.CheckAndReadVersion();
        memory.UpdateFrom(oldVersion);
        return memory;
    }

    /// <summary>Carries out all changes of a function in one transaction. If the function throws, none of its changes remain.</summary>
    public T InTransaction<T>(Func<T> work)
    {
        using var newTransaction = connection.BeginTransaction();
        transaction = newTransaction;
        try
        {
            int changedRowsBefore = ChangedRows;
            var result = work();
            bool hasChanged = ChangedRows != changedRowsBefore;
            // Count this change. The tally also saves the count in a separate file, so that a later start can detect lost changes.
            long confirmedChanges = tally != null && hasChanged ? Find<long>("UPDATE tally SET count = count + 1 RETURNING count") : 0;
            newTransaction.Commit();
            if (confirmedChanges > 0) tally!.Save(confirmedChanges);
            return result;
        }
        finally { transaction = null; }
    }

    /// <summary>Carries out a function in one transaction, while SQL can read the backup copy under the name "good".</summary>
    public T RunWithBackup<T>(string backupFile, Func<T> work)
    {
        Run("ATTACH ?1 AS good", backupFile);
        try { return IsUndamaged("good") ? InTransaction(work) : throw new DatabaseException(DatabaseProblem.Damaged); }
        finally { Run("DETACH good"); }
    }

    /// <summary>Returns whether SQLite finds no damage in the database.</summary>
    public bool IsUndamaged(string database = "main") => Find<string>($"PRAGMA {database}.integrity_check(1)") == "ok";

    public List<string> ColumnsOf(string table, string database = "main") =>
        Read("SELECT name FROM pragma_table_info(?1, ?2)", row => row.GetString(0), table, database);

    /// <summary>Moves all changes from SQLite's journal into the database file. SQLite can detect damage in that file, but not in the journal.</summary>
    public void MergeJournal() => Run("PRAGMA wal_checkpoint(TRUNCATE)");

    /// <summary>Writes a copy of the whole database into a new file.</summary>
    public void CopyTo(string file) => Run("VACUUM INTO ?1", file);

    /// <summary>Carries out an SQL command.</summary>
    /// <returns>The number of rows that were changed.</returns>
    public int Run(string sql, params ReadOnlySpan<object?> values)
    {
        using var command = Prepare(sql, values);
        return command.ExecuteNonQuery();
    }

    /// <summary>Returns the first value of the first row. If there is none, returns the default value of the type.</summary>
    public T? Find<T>(string sql, params ReadOnlySpan<object?> values)
    {
        using var command = Prepare(sql, values);
        object? value = command.ExecuteScalar();
        if (value is null or DBNull) return default;
        var type = Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T);
        return (T)Convert.ChangeType(value, type);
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

    /// <summary>How many rows were changed since the file was opened.</summary>
    int ChangedRows => SQLitePCL.raw.sqlite3_total_changes(connection.Handle);

    static bool CanWrite(string file)
    {
        try
        {
            File.OpenWrite(file).Dispose();
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>Copies a file into an open database. The file may be write-protected.</summary>
    static void ReadCopy(string file, SqliteConnection into)
    {
        var folder = Directory.CreateTempSubdirectory("quorlane");
        try
        {
            // Copy the file into a new folder, because SQLite must create other files beside it.
            string copy = Path.Combine(folder.FullName, "copy.db");
            // Copy the database file, and also the file with the ending "-wal". This is the journal, which contains the last changes.
            foreach (string ending in (string[])["", "-wal"])
                if (File.Exists(file + ending)) new FileInfo(file + ending).CopyTo(copy + ending).IsReadOnly = false;
            using var source = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = copy, Pooling = false }.ToString());
            source.Open();
            source.BackupDatabase(into);
        }
        finally { folder.Delete(recursive: true); }
    }

    /// <summary>Creates an SQL command. The values take the places of "?1", "?2" and so on.</summary>
    SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        command.Transaction = transaction;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"?{i + 1}", values[i] ?? DBNull.Value);
        return command;
    }

    /// <summary>The SQL that creates all tables and indexes of this file.</summary>
    string SchemaText => Find<string>("SELECT group_concat(sql, ';') FROM (SELECT sql FROM sqlite_schema ORDER BY name)") ?? "";

    /// <summary>Throws an exception if the file is damaged, from another program or from a newer version of the game. Does not change the file.</summary>
    /// <returns>The number of schema steps that the file already has.</returns>
    int CheckAndReadVersion()
    {
        if (!IsUndamaged()) throw new DatabaseException(DatabaseProblem.Damaged);
        int markInFile = Find<int>("PRAGMA application_id"), version = Find<int>("PRAGMA user_version");
        bool isEmptyFile = markInFile == 0 && SchemaText == "";
        if (markInFile != MarkOfGame && !isEmptyFile) throw new DatabaseException(DatabaseProblem.Foreign);
        int presentVersion = Schema.Steps.Count;
        if (version < presentVersion) return version;
        bool hasPresentSchema = SchemaText == presentSchema.Value;
        if (version == presentVersion && hasPresentSchema) return version;
        // Check whether a newer game has written the file. A newer game has a higher version and also other tables.
        bool isNewer = version > presentVersion && !hasPresentSchema;
        throw new DatabaseException(isNewer ? DatabaseProblem.Newer : DatabaseProblem.Damaged);
    }

    /// <summary>Updates an older file to the current version. Always writes something, to notice a write-protected file.</summary>
    void UpdateFrom(int version) => InTransaction(() =>
    {
        if (version < Schema.Steps.Count)
        {
            // Remove the indexes of checksums first, because they depend on columns that the next steps can change.
            RemoveChecksums();
            foreach (string step in Schema.Steps.Skip(version)) Run(step);
            AddChecksums();
        }
        return Run($"PRAGMA application_id = {MarkOfGame}; PRAGMA user_version = {Schema.Steps.Count}");
    });

    /// <summary>Repairs a damaged database. Players with damaged data go back to their state in the backup copy.</summary>
    void Repair(string backupFile) => RunWithBackup(backupFile, () =>
    {
        var players = TablesWithChecksums.SelectMany(FindDamaged).Distinct().ToList();
        if (!players.TrueForAll(player => Belongings.IsInBackup(this, player))) throw new DatabaseException(DatabaseProblem.Damaged);
        RemoveChecksums();
        // Rebuild the indexes first. With a damaged index, some rows of a player would not be found.
        Run("REINDEX");
        Belongings.RestoreFromBackup(this, players);
        AddChecksums();
        return true;
    });

    /// <summary>Returns the IDs of the players whose rows in a table are damaged or lost. The list contains 0 if the owner of a row is unknown.</summary>
    List<int> FindDamaged(string table)
    {
        string columns = string.Join(", ", ColumnsOf(table));
        string ownerColumn = Belongings.Tables.Contains(table) ? "player" : "0";
        return [.. FindOwnersOfDamagedRows(table, columns, ownerColumn), .. FindOwnersOfLostRows(table, columns, OwnerInPrimaryKey(table, ownerColumn))];
    }

    List<int> FindOwnersOfDamagedRows(string table, string columns, string ownerColumn)
    {
        // Calculate the checksum of each row anew, and look for it in the index of checksums. If it is not there, the row is damaged.
        return Read($"""
            SELECT owner FROM (SELECT {ownerColumn} AS owner, new_sum_of_row({columns}) AS sum FROM {table} NOT INDEXED)
            WHERE NOT EXISTS (SELECT * FROM {table} INDEXED BY {ChecksumIndexOf(table)} WHERE sum_of_row({columns}) = sum)
            """, row => row.GetInt32(0));
    }

    /// <summary>Returns the IDs of players who have lost rows of a table. The table does not have as many of their rows as its index of checksums.</summary>
    List<int> FindOwnersOfLostRows(string table, string columns, string owner)
    {
        // A row counts 1 in the index of checksums and -1 in the table. If the sum for a player is not 0, some of his rows are lost in one of the two.
        string rowsInIndex = $"SELECT {owner} AS owner, 1 AS count FROM {table} INDEXED BY {ChecksumIndexOf(table)}";
        // A checksum is never null, so this is always 1. But to calculate the checksum, SQLite must really read the row.
        string one = $"(new_sum_of_row({columns}) NOTNULL)";
        string rowsInTable = $"SELECT {owner} AS owner, -{one} AS count FROM {table} NOT INDEXED";
        string ownersOfLostRows = $"SELECT owner FROM ({rowsInIndex} UNION ALL {rowsInTable}) GROUP BY owner HAVING sum(count) <> 0";
        return Read(ownersOfLostRows, row => row.GetInt32(0));
    }

    /// <summary>Returns the column with the owner if it belongs to the primary key; otherwise "0", for an unknown owner.</summary>
    string OwnerInPrimaryKey(string table, string ownerColumn)
    {
        const string UnknownOwner = "0";
        // Check whether the primary key contains the owner. Of a lost row, only the columns of the primary key are still known.
        bool isOwnerInKey = Find<bool>("SELECT pk FROM pragma_table_info(?1) WHERE name = ?2", table, ownerColumn);
        return isOwnerInKey ? ownerColumn : UnknownOwner;
    }

    IEnumerable<string> TablesWithChecksums =>
        Read("SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite_%'", row => row.GetString(0)).Except(Schema.TablesWithoutChecksums);

    static string ChecksumIndexOf(string table) => $"{table}_seal";

    /// <summary>Adds an index with the checksums of all rows to each table. SQLite's own check can then also find damaged rows.</summary>
    void AddChecksums()
    {
        foreach (string table in TablesWithChecksums)
            Run($"CREATE INDEX {ChecksumIndexOf(table)} ON {table} (sum_of_row({string.Join(", ", ColumnsOf(table))}))");
    }

    void RemoveChecksums()
    {
        foreach (string index in Read("SELECT name FROM sqlite_schema WHERE name LIKE '%_seal'", row => row.GetString(0))) Run($"DROP INDEX {index}");
    }

    /// <summary>Returns the checksum of a row. It is the same on all machines, also with different languages.</summary>
    static long SumOf(object?[] row)
    {
        string text = string.Join('\n', row.Select(value => Convert.ToString(value, CultureInfo.InvariantCulture)));
        return BitConverter.ToInt64(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
    }
}
