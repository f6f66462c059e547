using System.Runtime.CompilerServices;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.dg.dungeon.DifficultyMode;

namespace Quorlane.Client;

/// <summary>Adds the player's progress to the table row of a dungeon. Each row object reads the progress only once.</summary>
public static class DungeonProgress
{
    const int Cleared = 1 << 7, MaxStars = 3;

    // The indexes of a dungeon's rewards: for the first clear, all stars and every clear, and what the boss drops.
    const int FirstReward = 0, StarReward = 1, EveryReward = 2, BossReward = 3;

    static readonly ConditionalWeakTable<dg.dungeon.DataInfo, Kept> kept = [];

    sealed class Kept
    {
        public string? Name;
        public KorvoDungeonTotalState? TotalState;
        public KorvoDungeonBonusParameter? BonusData;
        public KorvoDungeonFloorStageMapParameter? StageMap;
        public KorvoDungeonFloorStageRewardResult? StageReward;
        public xd.DungeonJCost.DataInfo? JCost;
    }

    static GameData Data => GameData.Instance;

    extension(dg.dungeon.DataInfo dungeon)
    {
        Kept Kept => kept.GetOrCreateValue(dungeon);

        public string Name => dungeon.Kept.Name ??= Data.GetDungeonName((MESSAGE_MD_DATABASE_DUNGEON_NAME)dungeon.MessageId);
        public KorvoDungeonTotalState TotalState => dungeon.Kept.TotalState ??= Data.GetDungeonTotalState(dungeon.DungeonIndex);
        public KorvoDungeonBonusParameter BonusData => dungeon.Kept.BonusData ??= Data.ReadDungeonBonus(dungeon.DungeonIndex);
        public KorvoDungeonFloorStageMapParameter StageMap => dungeon.Kept.StageMap ??= Data.ReadDungeonFloorStageMap(dungeon.DungeonIndex);
        public KorvoDungeonFloorStageRewardResult StageReward => dungeon.Kept.StageReward ??= Data.ReadDungeonFloorStageReward(dungeon.DungeonIndex);
        public xd.DungeonJCost.DataInfo JCost => dungeon.Kept.JCost ??= Data.ReadDungeonJCostDataInfo(dungeon.DungeonIndex);

        /// <summary>The number of floors; -1 if the tables do not contain the floors of this dungeon.</summary>
        public int MaxFloor
        {
            get
            {
                // The array contains the stage of each floor, by its number. Element 0 is not used, and missing floors have the stage 0.
                int floors = dungeon.StageMap.stage.Skip(1).TakeWhile(stage => stage != 0).Count();
                return floors > 0 ? floors : -1;
            }
        }

        public bool PortalExistsOnFloor(int floor)
        {
            // Each floor has one bit. The highest bit of a byte belongs to its first floor.
            int mask = 0x80 >> floor % 8;
            return (dungeon.TotalState.portalExist[floor / 8] & mask) != 0;
        }

        public bool IsCleared() => (dungeon.TotalState.state & Cleared) != 0;

        public DungeonCondition DungeonCondition => dungeon.Difficulty > DIFFICULTY_MODE_NORMAL
            ? DungeonCondition.StatusFree : (DungeonCondition)dungeon.TotalState.condition;

        /// <summary>Returns whether the dungeon is closed, open but not cleared yet, or cleared.</summary>
        public DungeonCondition GetDungeonCondition(world.area.DataInfo area)
        {
            if (dungeon.AreaId != area.Index) throw new ArgumentException($"inconsist area index {dungeon.Index} {area.Index}");
            // The story decides when these dungeons open, and the game core knows whether they are open. So no rule is needed here.
            if (area.IsScenario || dg.dungeon.DataInfo.IsHidden(dungeon.DungeonIndex)) return dungeon.DungeonCondition;
            foreach (var other in area.Dungeons)
            {
                bool isCleared = other.IsCleared();
                // StatusFree means that the dungeon is cleared, and StatusScenario that it is open, but not cleared yet.
                if (other.Index == dungeon.Index) return isCleared ? DungeonCondition.StatusFree : DungeonCondition.StatusScenario;
                // A dungeon stays closed until all dungeons before it are cleared.
                if (!isCleared) return DungeonCondition.StatusClose;
            }
            throw new ArgumentException($"cannot find dungeon {dungeon.Index}");
        }

        public bool IsLocked(world.area.DataInfo area, xd.DungeonJCost.DataInfo? jcost) =>
            dungeon.GetLockReason(area, jcost) != dg.dungeon.DataInfo.LockReason.None;

        public dg.dungeon.DataInfo.LockReason GetLockReason(world.area.DataInfo area, xd.DungeonJCost.DataInfo? jcost)
        {
            // Dungeons of the extended difficulty open for all players on a certain date.
            if (dungeon.ExtendDifficulty != 0)
                return area.IsDifficultyExtended ? dg.dungeon.DataInfo.LockReason.None : dg.dungeon.DataInfo.LockReason.Extent;
            // "JCost" means the conditions for entering a dungeon. They can demand that the player has cleared another area.
            if (jcost == null || jcost.areaIndex == 0) return dg.dungeon.DataInfo.LockReason.None;
            var areaToClear = Data.GetWorldAreaDataInfo((world.area.Index)jcost.areaIndex);
            return areaToClear.IsAllCleared(jcost.GetDifficulty()) ? dg.dungeon.DataInfo.LockReason.None : dg.dungeon.DataInfo.LockReason.JCost;
        }

        /// <summary>
        /// Returns the index of the background colour for the dungeon's difficulty; 0 for the normal difficulties.
        /// </summary>
        /// <param name="area">Not used.</param>
        public int GetDifficultyColor(world.area.DataInfo area) => dungeon.ExtendDifficulty;

        /// <summary>Returns a reward of the dungeon; null if the dungeon has no such reward.</summary>
        /// <param name="i">0 for the first clear, 1 for all stars, 2 for every clear, 3 for what the boss drops.</param>
        public KorvoRewardParameter? Reward(int i) => i switch
        {
            FirstReward => KorvoRewardParameter.FromData(
                dungeon.RewardFirstType, dungeon.RewardFirstData, dungeon.RewardFirstCount, dungeon.RewardFirstLevel, skill: 0),
            StarReward => KorvoRewardParameter.FromData(dungeon.RewardTripleStarType, dungeon.RewardTripleStarData, dungeon.RewardTripleStarCount,
                dungeon.RewardTripleStarLevel, skill: 0),
            EveryReward => KorvoRewardParameter.FromData(
                dungeon.RewardEveryType, dungeon.RewardEveryData, dungeon.RewardEveryCount, dungeon.RewardEveryLevel, skill: 0),
            BossReward => KorvoRewardParameter.FromData(dungeon.RewardBossDropType, dungeon.RewardBossDropData, dungeon.RewardBossDropCount,
                dungeon.RewardBossDropLevel, skill: 0),
            _ => throw new ArgumentException("invalid index"),
        };

        /// <summary>Returns whether the player has already received the reward and cannot get it again.</summary>
        public bool RewardFinished(int i) => i switch
        {
            FirstReward => dungeon.IsCleared(),
            StarReward => dungeon.TotalState.bookStateStarPoint >= MaxStars,
            EveryReward or BossReward => false,
            _ => throw new ArgumentException("invalid index"),
        };

        public string RewardText(int i) => Words.Of(dungeon.RewardFinished(i) ? MAP_DUNGEON_LIST_DETAILS__TEXT_REWARD_ACQUIRED : i switch
        {
            FirstReward => MAP_DUNGEON_LIST_DETAILS__TEXT_REWARD_DUNGEON_FIRST,
            StarReward => MAP_DUNGEON_LIST_DETAILS__TEXT_REWARD_MASTER,
            EveryReward => MAP_DUNGEON_LIST_DETAILS__TEXT_REWARD_DUNGEON,
            _ => MAP_DUNGEON_LIST_DETAILS__TEXT_REWARD_BOSS,
        });

        /// <summary>Returns the number of keys that the player needs today to enter the dungeon.</summary>
        public int GetUseKeyCount() => Data.ReadDungeonNeedUnlockKeyCount(dungeon.DungeonIndex).NeedKeyCount;

        /// <summary>Returns the next dungeon of the main story; NONE after the last one, and for dungeons outside the main story.</summary>
        public dg.dungeon.Index GetSenarioNextDungeon() =>
            Data.GetSenarilDungeonIndexList().SkipWhile(other => other != dungeon.DungeonIndex).ElementAtOrDefault(1);
        /// <summary>Returns the previous dungeon of the main story; NONE before the first one, and for dungeons outside the main story.</summary>
        public dg.dungeon.Index GetSenarioPrevDungeon() =>
            Data.GetSenarilDungeonIndexList().ElementAtOrDefault(Data.GetSenarilDungeonIndexList().IndexOf(dungeon.DungeonIndex) - 1);
    }
}
