using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using Quorlane.BackendService.Players;

namespace Quorlane.BackendService;

/// <summary>
/// Answers requests, each in a transaction of its own. A request is a public method of an <see cref="Area"/>: its parameters are the arguments by name,
/// and what it returns becomes the reply.
/// </summary>
sealed class Service : IDisposable
{
    /// <summary>The device that the game runs on, unless it says otherwise.</summary>
    public const string Here = "here";
    const int DiskFull = 13;
    const int LastYear = 2098, SameWeekdays = 28;

    static readonly Dictionary<string, MethodInfo> operations = typeof(Area).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Area)))
        .SelectMany(area => area.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)).ToDictionary(method => method.Name);

    readonly Database data;
    readonly AssetList assets;

    /// <summary>The time that was told last, and by how much the clock is behind it.</summary>
    DateTime latest;
    TimeSpan behind;

    public Service(Database data, AssetList assets, Func<DateTime>? clock = null)
    {
        this.data = data;
        this.assets = assets;
        Clock = clock;
        latest = new Starts(data).Begin(ReadClock());
    }

    /// <summary>Tests break a request off here: before, within and after its transaction.</summary>
    internal Action<string>? Passing { get; set; }

    /// <summary>Tests let days pass.</summary>
    internal Func<DateTime>? Clock { get; set; }

    /// <summary>Tests look into it, and give players what they need.</summary>
    internal Database Data => data;

    public static IEnumerable<string> Operations => operations.Keys;

    /// <summary>
    /// The whole game goes by this. It never goes back while the service is open, whatever becomes of the clock: what the game knows already would be in the future.
    /// </summary>
    public DateTime Now
    {
        get
        {
            var clock = ReadClock();
            if (clock >= latest) behind = default;
            // When less is missing than would have passed at once, it has been put right.
            else if (clock + behind - latest is var passed && (passed < default(TimeSpan) || passed > latest - clock)) behind = latest - clock;
            return latest = clock + behind;
        }
    }

    /// <summary>A later year than the game's dates can tell becomes one that they can.</summary>
    DateTime ReadClock()
    {
        var now = Clock?.Invoke() ?? Fate.UtcNow;
        while (now.Year > LastYear) now = now.AddYears(-SameWeekdays);
        return now;
    }

    /// <param name="device">Who asks: the player of this device.</param>
    /// <param name="time">When that was, if it was not now.</param>
    public Reply Answer(string operation, string arguments, string device = Here, DateTime? time = null)
    {
        Reply? reply = null;
        try
        {
            Passing?.Invoke("before");
            if (!operations.TryGetValue(operation, out var method)) return Reply.Refused("UNSUPPORTED_API_CALLED");
            reply = data.InTransaction(() =>
            {
                var answer = Call(method, Read(method, arguments), device, time ?? Now);
                Passing?.Invoke("within");
                return answer;
            });
            Passing?.Invoke("after");
            return reply.Value;
        }
        // What is done is done: a reply that says otherwise would have it done twice.
        catch when (reply != null) { return reply.Value; }
        catch (RefusedException refusal) { return Reply.Refused(refusal.Message, detail: refusal.Detail); }
        catch (SqliteException error)
        {
            return Reply.Refused("INTERNAL_SERVER_ERROR", Reply.Failure, new JsonObject { ["message"] = error.SqliteErrorCode == DiskFull ? "disk full" : error.Message });
        }
        // Whoever asks still waits for an answer, and for none that has the game try again: this would fail for ever.
        catch (Exception fault)
        {
            Trouble.Tell($"The service failed in the request {operation}: {fault}");
            return Reply.Refused("UNKNOWN", Reply.Failure);
        }
    }

    /// <summary>Puts a new copy in the place of an older one, unless something is damaged or there is no room for it.</summary>
    /// <param name="device">Whose data is known to make sense. What others who share the machine have stays as the older copy has it, since only they would notice.</param>
    public void Copy(string file, string device = Here)
    {
        string fresh = file + ".new";
        try
        {
            File.Delete(fresh);
            // Or damage to the journal could leave less than the older copy has.
            data.Settle();
            if (!data.IsWhole()) return;
            data.CopyTo(fresh);
            if (File.Exists(file)) KeepOthers(fresh, file, device);
            File.Move(fresh, file, overwrite: true);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or SqliteException) { }
    }

    /// <summary>Whoever plays on the device goes on with what a good copy has of them, and nobody else does.</summary>
    /// <param name="aside">All that there is now stays under this name.</param>
    /// <returns>False when the copy has nothing else.</returns>
    public bool GoBack(string copy, string aside, string device)
    {
        try
        {
            int player = data.Find<int>("SELECT player FROM devices WHERE name = ?1", device);
            if (!data.Beside(copy, () => Belongings.Differ(data, player))) return false;
            Copy(aside);
            return File.Exists(aside) && data.Beside(copy, () => Belongings.GoBack(data, [player]));
        }
        catch (Exception problem) when (problem is SqliteException or DatabaseException) { return false; }
    }

    void KeepOthers(string fresh, string before, string device)
    {
        var others = data.Read("SELECT player FROM devices WHERE (name = ?1 OR name LIKE ?1 || '/%') AND name <> ?2 AND has_moved = 0", row => row.GetInt32(0), Here, device);
        if (others.Count == 0) return;
        try
        {
            using var copy = new Database(fresh);
            copy.Beside(before, () => Belongings.GoBack(copy, others));
        }
        // The older copy is damaged, and no use to anybody.
        catch (DatabaseException) { }
    }

    public void Dispose() => data.Dispose();

    Reply Call(MethodInfo method, object?[] values, string device, DateTime now)
    {
        var area = (Area)Activator.CreateInstance(method.DeclaringType!)!;
        area.Begin(data, assets, device, now);
        object? answer = method.Invoke(area, BindingFlags.DoNotWrapExceptions, null, values, null);
        // Returned, not thrown: what has been noted stays.
        if (answer is RefusedException refusal) return Reply.Refused(refusal.Message, detail: refusal.Detail);
        var reply = JsonSerializer.SerializeToNode(answer) as JsonObject ?? [];
        reply[SkConst.BRENNIK_CURRENT_DATE_TIME] = new DateTimeOffset(now).ToUnixTimeSeconds();
        reply[SkConst.BRENNIK_CURRENT_MASTER_REVISION] = Masters.RevisionAt(now);
        reply[SkConst.BRENNIK_CURRENT_ASSET_REVISION] = assets.Revision;
        return new(Reply.Good, reply.ToJsonString());
    }

    static object?[] Read(MethodInfo method, string arguments)
    {
        try
        {
            var values = JsonNode.Parse(arguments)!.AsObject();
            return [.. method.GetParameters().Select(parameter => Read(parameter, values[parameter.Name!]))];
        }
        catch (Exception unfit) { throw new RefusedException("ILLEGAL_ARGUMENT", new JsonObject { ["message"] = unfit.Message }); }
    }

    static object? Read(ParameterInfo parameter, JsonNode? value) =>
        value != null ? value.Deserialize(parameter.ParameterType)
        : parameter.HasDefaultValue ? parameter.DefaultValue
        : Nullable.GetUnderlyingType(parameter.ParameterType) != null ? null
        : throw new ArgumentException($"\"{parameter.Name}\" is missing.");
}
