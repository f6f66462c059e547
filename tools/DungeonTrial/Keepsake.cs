using System.Text.Json;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Stories;
using Quorlane.Records;

namespace Quorlane.DungeonTrial;

/// <summary>Saves an account in the form of an older version of the game. The game takes over such data, so a developer can play on with the account.</summary>
static class Keepsake
{
    /// <summary>
    /// The indices of the client's marks: two with flags for everything that is unlocked, and one for the progress of the opening. The last number means that
    /// the opening is over.
    /// </summary>
    const int LowMarks = 0, Opening = 1, HighMarks = 3, OpeningIsOver = 9;
    /// <summary>The dungeon to which the game calls the player after the end of the story. It takes no stamina.</summary>
    const string Tower = "D01200";

    public static void Leave(SaveData save, Player player, PlayerOptions options, string folder)
    {
        options.Marks[LowMarks] = uint.MaxValue;
        options.Marks[Opening] = OpeningIsOver;
        options.Marks[HighMarks] = uint.MaxValue;
        // Mark all hints as seen, because the player has met their subjects on the way. Only the hints for a party in hospital stay new.
        foreach (var hint in Hint.All.Where(hint => hint.Trigger != "PARTY_IN_HOSPITAL")) player.Hints.Values[(int)hint.Symbol] = hint.Times;
        if (Story.Next(player.Progress) == null) player.Progress.RecordOf(Tower).WasEntered = true;
        foreach (var record in player.Progress.Dungeons.Values.Where(record => record.Clears > 0)) record.Notes[KorvoConst.ModifyDungeonBookStateMethod.Scenario] = -1;
        Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(folder, "settings.json"), JsonSerializer.Serialize(new Dictionary<string, string>
        {
            ["Player"] = save.Write(), ["Player.stamina"] = $"{{\"max\":{PlayerLevels.At(player.Purse.Experience).Stamina}}}",
        }));
    }
}
