using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>The stars in a player's book. All of an area by day open it by night, and all of it by night at midnight, as the client's WorldAreaProgress has it.</summary>
sealed class Stars(Player player)
{
    const int Most = 3;

    public bool HasAll(Dungeon dungeon) => dungeon.Stars.Length == 0
        || player.Progress.Dungeons.GetValueOrDefault(dungeon.StoryCode())?.Notes[KorvoConst.ModifyDungeonBookStateMethod.StarPoint] >= Most;

    /// <summary>Whether its stars lead to a harder mode.</summary>
    public static bool Opens(Dungeon dungeon) => GameTables.Shared.Dungeons.Any(other => IsNext(dungeon, other));

    static bool IsNext(Dungeon easier, Dungeon harder) => (easier.Data(), harder.Data()) is ({ TutorialMode: 0 } one, { } other)
        && one.AreaId == other.AreaId && one.DifficultyNumber == other.DifficultyNumber - 1;

    /// <summary>Whether it is there for the player at all.</summary>
    public bool Open(Dungeon dungeon) => GameTables.Shared.Dungeons.Where(other => IsNext(other, dungeon)).All(HasAll);
}
