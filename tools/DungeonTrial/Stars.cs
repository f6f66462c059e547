using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>
/// The stars that a player has won. All stars of an area open its dungeons by night, and all stars by night open them at midnight. The client has the same
/// rule in WorldAreaProgress.
/// </summary>
sealed class Stars(Player player)
{
    const int MaxStars = 3;

    public bool HasAll(Dungeon dungeon) => dungeon.Stars.Length == 0
        || player.Progress.Dungeons.GetValueOrDefault(dungeon.StoryCode())?.Notes[KorvoConst.ModifyDungeonBookStateMethod.StarPoint] >= MaxStars;

    /// <summary>Returns whether the stars of the dungeon help to open a harder dungeon.</summary>
    public static bool HelpsToOpenOthers(Dungeon dungeon) => GameTables.Shared.Dungeons.Any(other => IsNextMode(dungeon, other));

    static bool IsNextMode(Dungeon easier, Dungeon harder) => (easier.Data(), harder.Data()) is ({ TutorialMode: 0 } one, { } other)
        && one.AreaId == other.AreaId && one.DifficultyNumber == other.DifficultyNumber - 1;

    /// <summary>Returns whether the player has opened the dungeon with stars. Dungeons by day are always open.</summary>
    public bool IsOpen(Dungeon dungeon) => GameTables.Shared.Dungeons.Where(other => IsNextMode(other, dungeon)).All(HasAll);
}
