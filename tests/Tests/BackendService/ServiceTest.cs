using System.Text.Json.Nodes;
using Quorlane.BackendService;

namespace Quorlane.Tests;

/// <summary>A service with a database of its own, and a player who has just come.</summary>
public abstract class ServiceTest : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("service").FullName;

    protected ServiceTest()
    {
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

    /// <summary>As after a new start of the game.</summary>
    protected void Reopen()
    {
        Service.Dispose();
        Open();
    }

    protected JsonNode Ask(string request, string arguments = "{}")
    {
        var reply = Service.Answer(request, arguments);
        Assert.True(reply.IsGood, reply.Body);
        return JsonNode.Parse(reply.Body)!;
    }

    /// <summary>The name of the error.</summary>
    protected string Refused(string request, string arguments = "{}")
    {
        var reply = Service.Answer(request, arguments);
        Assert.False(reply.IsGood, reply.Body);
        return (string)JsonNode.Parse(reply.Body)!["error_code"]!;
    }

    void Open() => Service = new(new Database(File), new AssetList(Engine.Bundles.Folder), () => Now);
}
