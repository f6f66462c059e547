using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using Quorlane.BackendService.Players;

namespace Quorlane.BackendService;

/// <summary>Answers requests. Each public method of an <see cref="Area"/> is a request, and runs in a transaction of its own.</summary>
sealed class Service : IDisposable
{
    /// <summary>The device name of the first user profile. Each profile counts as a device. Others are called "here/second" and so on.</summary>
    public const string Here = "here";
    const int DiskFull = 13;
    /// <summary>The number of years after which all dates fall on the same weekdays again.</summary>
    const int YearsUntilSameWeekdays = 28;
    const int LastYear = 2098;

    static readonly Dictionary<string, MethodInfo> operations = typeof(Area).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Area)))
        .SelectMany(area => area.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)).ToDictionary(method => method.Name);

    readonly Database data;
    readonly AssetList assets;

    /// <summary>The time that <see cref="Now"/> has returned last.</summary>
    DateTime lastGameTime;
    /// <summary>How much is added to the machine's clock to get the game's time; 0 if the clock is not behind the game's time.</summary>
    TimeSpan clockCorrection;

    public Service(Database data, AssetList assets, Func<DateTime>? clock = null)
    {
        this.data = data;
        this.assets = assets;
        Clock = clock;
        lastGameTime = new Starts(data).Begin(ReadClock());
    }

    /// <summary>Called before, within and after the transaction of each request. Tests throw exceptions here to let a request fail.</summary>
    internal Action<string>? TestHook { get; set; }

    /// <summary>A clock that tests use instead of the machine's clock, to let days pass.</summary>
    internal Func<DateTime>? Clock { get; set; }

    /// <summary>The database. Tests read it, and use it to give things to players.</summary>
    internal Database Data => data;

    public static IEnumerable<string> Operations => operations.Keys;

    /// <summary>The time that the whole game uses. It never goes back while the service is open, so that no saved date lies in the future.</summary>
    public DateTime Now
    {
        get
        {
            var clock = ReadClock();
            clockCorrection = CorrectionFor(clock);
            lastGameTime = clock + clockCorrection;
            return lastGameTime;
        }
    }

    /// <summary>Returns how much to add to the machine's clock, so that the game's time does not go back.</summary>
    TimeSpan CorrectionFor(DateTime clock)
    {
        bool isClockBehind = clock < lastGameTime;
        if (!isClockBehind) return TimeSpan.Zero;
        // Add at least this much to the clock. With less, the game's time would go back.
        var neededCorrection = lastGameTime - clock;
        bool isOldCorrectionTooSmall = clockCorrection < neededCorrection;
        if (isOldCorrectionTooSmall) return neededCorrection;
        // Since the last call, the clock has advanced, so it needs less correction than before.
        var clockAdvance = clockCorrection - neededCorrection;
        // If the clock has advanced by more than it is still behind, assume that it was set right.
        bool wasClockSetRight = clockAdvance > neededCorrection;
        // Usually keep the old correction, so that the game's time goes on with the clock.
        return wasClockSetRight ? neededCorrection : clockCorrection;
    }

    /// <summary>Returns the time of the clock. Moves years after 2098 back, because the game's dates end in 2099.</summary>
    DateTime ReadClock()
    {
        var now = Clock?.Invoke() ?? Fate.UtcNow;
        while (now.Year > LastYear) now = now.AddYears(-YearsUntilSameWeekdays);
        return now;
    }

    /// <summary>Answers a request.</summary>
    /// <param name="device">The device whose player sends the request.</param>
    /// <param name="time">The time of the request; null for now.</param>
    public Reply Answer(string operation, string arguments, string device = Here, DateTime? time = null)
    {
        Reply? reply = null;
        try
        {
            TestHook?.Invoke("before");
            if (!operations.TryGetValue(operation, out var method)) return Reply.Refused("UNSUPPORTED_API_CALLED");
            reply = data.InTransaction(() =>
            {
                var answer = Call(method, ReadArguments(method, arguments), device, time ?? Now);
                TestHook?.Invoke("within");
                return answer;
            });
            TestHook?.Invoke("after");
            return reply.Value;
        }
        // Ignore an error after the changes were saved. Otherwise, the game would repeat the request.
        catch when (reply != null) { return reply.Value; }
        catch (RefusedException refusal) { return Reply.Refused(refusal.Message, detail: refusal.Detail); }
        catch (Exception error) { return ReplyTo(error, operation); }
    }

    static Reply ReplyTo(Exception error, string operation)
    {
        if (error is SqliteException databaseError)
        {
            string message = databaseError.SqliteErrorCode == DiskFull ? "disk full" : error.Message;
            return Reply.Refused("INTERNAL_SERVER_ERROR", Reply.Failure, new JsonObject { ["message"] = message });
        }
        Trouble.Tell($"The service failed in the request {operation}: {error}");
        // Return an error after which the game does not repeat the request, because a fault in the code would only occur again.
        return Reply.Refused("UNKNOWN", Reply.Failure);
    }

    /// <summary>Updates the data of one user profile in the backup copy of the database. The data of the other profiles stays as it was in the copy.</summary>
    /// <param name="device">The device of the current user profile. The new copy contains the current data of its player.</param>
    public void Copy(string file, string device = Here)
    {
        string newFile = file + ".new";
        try
        {
            File.Delete(newFile);
            // Move the last changes from the journal into the database file, because SQLite cannot detect damage in the journal.
            data.MergeJournal();
            if (!data.IsUndamaged()) return;
            data.CopyTo(newFile);
            if (File.Exists(file)) KeepOldDataOfOtherProfiles(newCopyFile: newFile, oldCopyFile: file, device);
            File.Move(newFile, file, overwrite: true);
        }
        // Keep the old backup copy if the new one could not be written, for example because the disk is full.
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or SqliteException) { }
    }

    /// <summary>Restores the data of the device's player from the backup copy. All other players keep their data.</summary>
    /// <param name="fileForCurrentData">The file to which the current database is copied first.</param>
    /// <returns>Whether the data was restored. False after an error, and if the backup copy has the same data or none.</returns>
    public bool RestoreFromBackup(string backupFile, string fileForCurrentData, string device)
    {
        try
        {
            int player = data.Find<int>("SELECT player FROM devices WHERE name = ?1", device);
            bool hasOtherData = data.RunWithBackup(backupFile, () => Belongings.DiffersFromBackup(data, player));
            if (!hasOtherData) return false;
            // First save the current data in another file. If that fails, change nothing.
            Copy(fileForCurrentData);
            return File.Exists(fileForCurrentData) && data.RunWithBackup(backupFile, () => Belongings.RestoreFromBackup(data, [player]));
        }
        catch (Exception problem) when (problem is SqliteException or DatabaseException) { return false; }
    }

    /// <summary>Copies the data of all other user profiles' players from the old backup copy into the new one.</summary>
    /// <param name="device">The device of the current user profile. Its player is not copied, and so keeps the newer data.</param>
    void KeepOldDataOfOtherProfiles(string newCopyFile, string oldCopyFile, string device)
    {
        // User profiles have the device names "here", "here/second" and so on. In the SQL, ?1 is "here" and ?2 the current device.
        const string IsOtherProfile = "(name = ?1 OR name LIKE ?1 || '/%') AND name <> ?2";
        // The column has_moved is 1 if the player now plays on another device.
        const string StillHasPlayer = "has_moved = 0";
        var otherPlayers = data.Read($"SELECT player FROM devices WHERE {IsOtherProfile} AND {StillHasPlayer}", row => row.GetInt32(0), Here, device);
        if (otherPlayers.Count == 0) return;
        try
        {
            // Give the other players their data from the old copy, which was valid then. The game has only checked the current player's data now.
            using var newCopy = new Database(newCopyFile);
            newCopy.RunWithBackup(oldCopyFile, () => Belongings.RestoreFromBackup(newCopy, otherPlayers));
        }
        // If the old copy is damaged, nothing can be copied from it.
        catch (DatabaseException) { }
    }

    public void Dispose() => data.Dispose();

    /// <summary>Carries out a request, and returns its result as a reply.</summary>
    Reply Call(MethodInfo method, object?[] values, string device, DateTime now)
    {
        var area = (Area)Activator.CreateInstance(method.DeclaringType!)!;
        area.Begin(data, assets, device, now);
        object? result = method.Invoke(area, BindingFlags.DoNotWrapExceptions, null, values, null);
        // A request can return a refusal instead of throwing it. Its changes are then saved in spite of the refusal.
        if (result is RefusedException refusal) return Reply.Refused(refusal.Message, detail: refusal.Detail);
        var reply = JsonSerializer.SerializeToNode(result) as JsonObject ?? [];
        reply[SkConst.BRENNIK_CURRENT_DATE_TIME] = new DateTimeOffset(now).ToUnixTimeSeconds();
        reply[SkConst.BRENNIK_CURRENT_MASTER_REVISION] = Masters.RevisionAt(now);
        reply[SkConst.BRENNIK_CURRENT_ASSET_REVISION] = assets.Revision;
        return new(Reply.Good, reply.ToJsonString());
    }

    /// <summary>Returns the argument for each parameter of a request. Refuses the request if an argument has the wrong type.</summary>
    static object?[] ReadArguments(MethodInfo method, string arguments)
    {
        try
        {
            var values = JsonNode.Parse(arguments)!.AsObject();
            return [.. method.GetParameters().Select(parameter => ReadArgument(parameter, values[parameter.Name!]))];
        }
        catch (Exception problem) { throw new RefusedException("ILLEGAL_ARGUMENT", new JsonObject { ["message"] = problem.Message }); }
    }

    /// <summary>Returns the argument for a parameter. If the game has sent none, uses the default value or null.</summary>
    static object? ReadArgument(ParameterInfo parameter, JsonNode? value)
    {
        if (value != null) return value.Deserialize(parameter.ParameterType);
        if (parameter.HasDefaultValue) return parameter.DefaultValue;
        bool canBeNull = Nullable.GetUnderlyingType(parameter.ParameterType) != null;
        return canBeNull ? null : throw new ArgumentException($"\"{parameter.Name}\" is missing.");
    }
}
