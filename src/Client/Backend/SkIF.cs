using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend.Access;

namespace Quorlane.Client.Backend;

/// <summary>
/// All that the game can ask the server, an operation a line: its arguments by their names, and what becomes of its errors where that is special. Two
/// classes carry the operations out: <see cref="SkData"/> asks the service, <see cref="SkDummy"/> answers by itself.
/// </summary>
public abstract partial class SkIF
{
    static SkAccessBase Usual => new();

    /// <summary>Before and beside the game, new files on the server do not matter.</summary>
    static SkAccessBase NoChecks => new() { AssetRevisionCheck = false };
    static SkAccessBase Quiet => new() { IgnoreError = true };
    static SkAccessBase QuietNoChecks => new() { AssetRevisionCheck = false, IgnoreError = true };

    static SkAccessBase Accept(params BrennikErrorId[] errors) => new() { ToSuccess = errors };
    static SkAccessBase AcceptNoChecks(params BrennikErrorId[] errors) => new() { AssetRevisionCheck = false, ToSuccess = errors };

    /// <summary>Asks for something. Ignored errors resolve with a node that holds nothing.</summary>
    /// <param name="arguments">An object whose members are the arguments.</param>
    /// <param name="request">The service's name for it, where that differs from the caller's.</param>
    protected Promise<SkJsonNode> Ask(object? arguments = null, SkAccessBase? access = null, [CallerMemberName] string request = "")
    {
        access ??= Usual;
        Send(request, arguments ?? new { }, access);
        return access.Reply.Then(node => node ?? new SkJsonNode(null));
    }

    /// <summary>Carries a request out, and calls the access back in a later frame.</summary>
    protected abstract void Send(string request, object arguments, SkAccessBase access);

    /// <summary>Sections of the player's data by their names.</summary>
    protected static JsonObject DataOf(IReadOnlyDictionary<string, JsonNode> player) =>
        new(player.Select(section => KeyValuePair.Create<string, JsonNode?>(section.Key, section.Value.DeepClone())));
}
