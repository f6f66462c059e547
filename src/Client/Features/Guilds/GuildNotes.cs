using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The notes that members of the player's guild write to each other on its message board.</summary>
public sealed class GuildNotes(UiaData server)
{
    const int MaxNotes = 30;

    /// <summary>The notes that were loaded last. The newest comes first.</summary>
    public List<Note> Notes { get; private set; } = [];

    public Promise Load() => server._WithRetry(_Load);

    public Promise Write(string text) => server._WithRetry(async () => await server.sk.WriteGuildNote(text), _Load);

    async Routine _Load() => Notes = (await server.sk.GetGuildNotes(1, MaxNotes))["guild_notes"].As<List<Note>>();

    public sealed class Note
    {
        public int PlayerId { get; private set; }
        public string Name { get; private set; } = "";
        public string Text { get; private set; } = "";
        public DateTime CreatedAt { get; private set; }
    }
}
