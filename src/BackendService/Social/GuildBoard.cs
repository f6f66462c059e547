using Quorlane.BackendService.Support;

namespace Quorlane.BackendService.Social;

/// <summary>Requests about the board on which the members of a guild write notes to each other.</summary>
sealed class GuildBoard : GuildArea
{
    const int NotesKept = 100, LongestNote = 100;

    /// <summary>Returns a page of notes, the newest first.</summary>
    public object GetGuildNotes(int page, int ipp)
    {
        int guild = OwnGuild;
        int notesPerPage = ipp;
        int count = Data.Find<int>("SELECT count(*) FROM guild_notes WHERE guild = ?1", guild);
        // The table "sections" contains the saved data of the players. The name of a player is in the section "public_data".
        var notes = Data.Read("""
            SELECT id, guild_notes.player, json_extract(json, '$.name'), text, created FROM guild_notes
            LEFT JOIN sections ON sections.player = guild_notes.player AND name = 'public_data' WHERE guild = ?1 ORDER BY created DESC, id DESC LIMIT ?2 OFFSET ?3
            """, row => (object)new
            {
                id = row.GetInt32(0), player_id = row.GetInt32(1), name = row.IsDBNull(2) ? "" : row.GetString(2), text = row.GetString(3), created_at = row.GetInt64(4),
            }, guild, notesPerPage, OffsetOf(page, notesPerPage));
        return Page("guild_notes", count, page, notesPerPage, notes);
    }

    void DeleteOldNotes(int guild) => Data.Run("""
        DELETE FROM guild_notes WHERE guild = ?1 AND id NOT IN (SELECT id FROM guild_notes WHERE guild = ?1 ORDER BY created DESC, id DESC LIMIT ?2)
        """, guild, NotesKept);

    public object WriteGuildNote(string text)
    {
        int guild = OwnGuild;
        if (string.IsNullOrWhiteSpace(text) || text.Length > LongestNote) throw new RefusedException("DESCRIPTION_INVALID");
        Words.Check(text);
        int id = Data.Find<int>("INSERT INTO guild_notes (guild, player, text, created) VALUES (?1, ?2, ?3, ?4) RETURNING id", guild, Player, text, Time);
        DeleteOldNotes(guild);
        return new { id };
    }
}
