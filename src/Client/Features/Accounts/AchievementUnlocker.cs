using static Quorlane.Records.Const;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Unlocks an achievement for each area of the city that the player has cleared.</summary>
public static class AchievementUnlocker
{
    /// <summary>Returns whether all dungeons of normal difficulty in an area are cleared, apart from tutorials.</summary>
    public static bool IsCleared(world.area.DataInfo area)
    {
        var dungeons = Array.FindAll(area.Dungeons, dungeon => dungeon is { TutorialMode: 0, Difficulty: dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL });
        return dungeons.Length > 0 && dungeons.All(dungeon => dungeon.DungeonCondition == DungeonCondition.StatusFree);
    }

    /// <summary>Unlocks the achievements that the player has earned.</summary>
    public static async Routine UnlockCurrentProgress()
    {
        if (AchievementManager.Current is not { } achievements) return;
        // TOKYO is the world of the main story. FillNumber is the position of an area in this story.
        var storyAreas = GameData.Instance.GetWorldAreaDataInfoList((world.Index)WorldIndex.TOKYO).OrderBy(area => area.FillNumber);
        foreach (var area in storyAreas)
        {
            if (IsCleared(area)) achievements.Unlock(area.Name);
            // Check only one area per frame, because each check reads all dungeons of the area.
            await Wait.NextFrame;
        }
    }
}
