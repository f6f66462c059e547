using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend.Access;

namespace Quorlane.Client.Backend;

/// <summary>All requests that the game can send to the server.</summary>
public abstract partial class SkIF
{
    static SkAccessBase Usual => new();

    /// <summary>Settings for requests that do not check whether the server has new content files.</summary>
    static SkAccessBase NoChecks => new() { AssetRevisionCheck = false };
    static SkAccessBase Quiet => new() { IgnoreError = true };
    static SkAccessBase QuietNoChecks => new() { AssetRevisionCheck = false, IgnoreError = true };

    static SkAccessBase Accept(params BrennikErrorId[] errors) => new() { ToSuccess = errors };
    static SkAccessBase AcceptNoChecks(params BrennikErrorId[] errors) => new() { AssetRevisionCheck = false, ToSuccess = errors };

    /// <summary>Sends a request, and returns the reply. It is empty if the request fails and the settings hide the error.</summary>
    /// <param name="arguments">An object whose properties are the arguments of the request.</param>
    /// <param name="request">The name of the request; by default, the name of the calling method.</param>
    protected Promise<SkJsonNode> Ask(object? arguments = null, SkAccessBase? access = null, [CallerMemberName] string request = "")
    {
        access ??= Usual;
        Send(request, arguments ?? new { }, access);
        return access.Reply.Then(node => node ?? new SkJsonNode(null));
    }

    /// <summary>Sends a request. In a later frame, the subclass passes the reply or the error to <paramref name="access"/>.</summary>
    protected abstract void Send(string request, object arguments, SkAccessBase access);

    /// <summary>Returns sections of the player's data as a JSON object. The names of the sections are the keys.</summary>
    protected static JsonObject DataOf(IReadOnlyDictionary<string, JsonNode> player) =>
        new(player.Select(section => KeyValuePair.Create<string, JsonNode?>(section.Key, section.Value.DeepClone())));
}
