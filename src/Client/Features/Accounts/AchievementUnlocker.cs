using static Quorlane.Records.Const;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Reports each area of the city that the player has cleared.</summary>
public static class AchievementUnlocker
{
    /// <summary>Every dungeon of the usual difficulty is done. Nobody has cleared places that have none yet.</summary>
    public static bool IsCleared(world.area.DataInfo area) => area.Dungeons
        .Where(dungeon => dungeon is { TutorialMode: 0, Difficulty: dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL }).ToArray() is { Length: > 0 } dungeons
        && dungeons.All(dungeon => dungeon.DungeonCondition == DungeonCondition.StatusFree);

    /// <summary>One area a frame, as it reads all dungeons there.</summary>
    public static async Routine UnlockCurrentProgress()
    {
        if (AchievementManager.Current is not { } achievements) return;
        foreach (var area in GameData.Instance.GetWorldAreaDataInfoList((world.Index)WorldIndex.TOKYO).OrderBy(area => area.FillNumber))
        {
            if (IsCleared(area)) achievements.Unlock(area.Name);
            await Wait.NextFrame;
        }
    }
}
