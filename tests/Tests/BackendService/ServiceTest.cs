using System.Text.Json.Nodes;
using Quorlane.BackendService;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

/// <summary>The base class for tests of the service. Each test has its own database and a new player.</summary>
public abstract class ServiceTest : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("service").FullName;
    Database data = null!;

    protected ServiceTest()
    {
        SetDay.Begin();
        Open();
        Ask("CreatePlayer");
    }

    protected string File => Path.Combine(folder, "quorlane.db");
    private protected Service Service { get; private set; } = null!;
    protected DateTime Now { get; set; } = new(2026, 12, 23, 3, 0, 0, DateTimeKind.Utc);

    public virtual void Dispose()
    {
        Service.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Opens the service again, as after a restart of the game.</summary>
    protected void Reopen()
    {
        Service.Dispose();
        Open();
    }

    /// <summary>Moves the player's first start to the given day, even if this day is in the past.</summary>
    protected void BeginOn(DateTime day)
    {
        Service.Data.Run("DELETE FROM starts");
        Now = day;
        Reopen();
    }

    /// <summary>
    /// Sends a request that is interrupted twice, before and during its transaction. Neither may change the database. Then sends it again and
    /// returns the reply, which an error after the transaction must not change.
    /// </summary>
    private protected BackendService.Reply Answer(string request, string arguments, string device = Service.Here)
    {
        string before = AllRows();
        foreach (string where in (string[])["before", "within"])
        {
            BreakOff(where);
            Assert.False(Service.Answer(request, arguments, device).IsGood);
        }
        Assert.Equal(before, AllRows());
        BreakOff("after");
        var reply = Service.Answer(request, arguments, device);
        Service.TestHook = null;
        return reply;
    }

    protected JsonNode Ask(string request, string arguments = "{}")
    {
        var reply = Answer(request, arguments);
        Assert.True(reply.IsGood, reply.Body);
        return JsonNode.Parse(reply.Body)!;
    }

    /// <summary>Sends a request that the service must refuse. Returns the name of the error.</summary>
    protected string ErrorOf(string request, string arguments = "{}")
    {
        var reply = Service.Answer(request, arguments);
        Assert.False(reply.IsGood, reply.Body);
        return (string)JsonNode.Parse(reply.Body)!["error_code"]!;
    }

    protected void Open() => Service = new(data = new(File, tally: new(File)), new AssetList(Engine.Bundles.Folder), () => Now);

    void BreakOff(string where) => Service.TestHook = at =>
    {
        if (at == where) throw new InvalidOperationException(where);
    };

    /// <summary>Returns all rows of all tables. Leaves out the table `starts`, because each start of the game adds a row there.</summary>
    protected string AllRows() => string.Join('\n', data.Read("SELECT name FROM sqlite_schema WHERE type = 'table' AND name <> 'starts'", table => table.GetString(0))
        .SelectMany(table => data.Read($"SELECT * FROM {table}", row =>
    {
        var values = new object[row.FieldCount];
        row.GetValues(values);
        return $"{table}: {string.Join('|', values)}";
    })));
}
