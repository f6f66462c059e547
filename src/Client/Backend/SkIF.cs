using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend.Access;

namespace Quorlane.Client.Backend;

/// <summary>
/// All requests that the game can send to the server, with one method for each request. A method names the arguments, and says how to handle errors
/// if that differs from the usual way. Two classes carry out the requests: <see cref="SkData"/> sends them to the service, and <see cref="SkDummy"/>
/// answers them itself.
/// </summary>
public abstract partial class SkIF
{
    static SkAccessBase Usual => new();

    /// <summary>Settings for requests at the title or in the background. New content files on the server do not matter then.</summary>
    static SkAccessBase NoChecks => new() { AssetRevisionCheck = false };
    static SkAccessBase Quiet => new() { IgnoreError = true };
    static SkAccessBase QuietNoChecks => new() { AssetRevisionCheck = false, IgnoreError = true };

    static SkAccessBase Accept(params BrennikErrorId[] errors) => new() { ToSuccess = errors };
    static SkAccessBase AcceptNoChecks(params BrennikErrorId[] errors) => new() { AssetRevisionCheck = false, ToSuccess = errors };

    /// <summary>Sends a request. If errors are ignored and the request fails, the reply is an empty node.</summary>
    /// <param name="arguments">An object whose properties are the arguments.</param>
    /// <param name="request">The name of the request in the service, if it differs from the name of the calling method.</param>
    protected Promise<SkJsonNode> Ask(object? arguments = null, SkAccessBase? access = null, [CallerMemberName] string request = "")
    {
        access ??= Usual;
        Send(request, arguments ?? new { }, access);
        return access.Reply.Then(node => node ?? new SkJsonNode(null));
    }

    /// <summary>Sends a request. In a later frame, the reply or the error is passed to the access.</summary>
    protected abstract void Send(string request, object arguments, SkAccessBase access);

    /// <summary>Returns sections of the player's data as a JSON object, with their names as keys.</summary>
    protected static JsonObject DataOf(IReadOnlyDictionary<string, JsonNode> player) =>
        new(player.Select(section => KeyValuePair.Create<string, JsonNode?>(section.Key, section.Value.DeepClone())));
}
