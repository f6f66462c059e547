using System.Text.Json;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Stories;
using Quorlane.Records;

namespace Quorlane.DungeonTrial;

/// <summary>Leaves an account where the game looks for what an older one has kept, so that somebody can go on with it by hand.</summary>
static class Keepsake
{
    /// <summary>Marks of the client: two words for what is open, and how far the opening is.</summary>
    const int LowMarks = 0, Opening = 1, HighMarks = 3, OpeningIsOver = 9;
    /// <summary>It calls by itself when the story is over, and takes no stamina.</summary>
    const string Tower = "D01200";

    public static void Leave(SaveData save, Player player, PlayerOptions options, string folder)
    {
        options.Marks[LowMarks] = uint.MaxValue;
        options.Marks[Opening] = OpeningIsOver;
        options.Marks[HighMarks] = uint.MaxValue;
        // All but what comes after a fall was told on the way.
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
