using System.Runtime.CompilerServices;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.dg.dungeon.DifficultyMode;

namespace Quorlane.Client;

/// <summary>
/// What a dungeon's row does not tell by itself, above all how far the player has come there. A row keeps what it was first asked for,
/// so that a screen can change it in its own rows; fresh progress needs a fresh row.
/// </summary>
public static class DungeonProgress
{
    const int Cleared = 1 << 7, MaxStars = 3;

    /// <summary>For clearing it once, with all stars, and each time; then what its boss leaves.</summary>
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

        /// <summary>-1 when the dungeon has no floors.</summary>
        public int MaxFloor => dungeon.StageMap.stage.Skip(1).TakeWhile(stage => stage != 0).Count() is > 0 and var floors ? floors : -1;

        public bool PortalExistsOnFloor(int floor) => (dungeon.TotalState.portalExist[floor / 8] >> 7 - floor % 8 & 1) != 0;

        public bool IsCleared() => (dungeon.TotalState.state & Cleared) != 0;

        public DungeonCondition DungeonCondition => dungeon.Difficulty > DIFFICULTY_MODE_NORMAL
            ? DungeonCondition.StatusFree : (DungeonCondition)dungeon.TotalState.condition;

        /// <summary>The story opens its dungeons itself. In other areas each opens when all before it are cleared.</summary>
        public DungeonCondition GetDungeonCondition(world.area.DataInfo area)
        {
            if (dungeon.AreaId != area.Index) throw new ArgumentException($"inconsist area index {dungeon.Index} {area.Index}");
            if (area.IsScenario || dg.dungeon.DataInfo.IsHidden(dungeon.DungeonIndex)) return dungeon.DungeonCondition;
            foreach (var other in area.Dungeons)
            {
                bool cleared = other.IsCleared();
                if (other.Index == dungeon.Index) return cleared ? DungeonCondition.StatusFree : DungeonCondition.StatusScenario;
                if (!cleared) return DungeonCondition.StatusClose;
            }
            throw new ArgumentException($"cannot find dungeon {dungeon.Index}");
        }

        public bool IsLocked(world.area.DataInfo area, xd.DungeonJCost.DataInfo? jcost) =>
            dungeon.GetLockReason(area, jcost) != dg.dungeon.DataInfo.LockReason.None;

        public dg.dungeon.DataInfo.LockReason GetLockReason(world.area.DataInfo area, xd.DungeonJCost.DataInfo? jcost)
        {
            if (dungeon.ExtendDifficulty != 0)
                return area.IsDifficultyExtended ? dg.dungeon.DataInfo.LockReason.None : dg.dungeon.DataInfo.LockReason.Extent;
            return jcost is { areaIndex: not 0 } && !Data.GetWorldAreaDataInfo((world.area.Index)jcost.areaIndex).IsAllCleared(jcost.GetDifficulty())
                ? dg.dungeon.DataInfo.LockReason.JCost : dg.dungeon.DataInfo.LockReason.None;
        }

        /// <summary>The colour of added difficulties; 0 for none. It is the same in all areas.</summary>
        public int GetDifficultyColor(world.area.DataInfo area) => dungeon.ExtendDifficulty;

        /// <summary>None for an empty place.</summary>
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

        /// <summary>The player has it and will not get it again.</summary>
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

        /// <summary>How many keys it takes to enter. It is not the same every day.</summary>
        public int GetUseKeyCount() => Data.ReadDungeonNeedUnlockKeyCount(dungeon.DungeonIndex).NeedKeyCount;

        /// <summary>The neighbours in the story; NONE at its ends and outside.</summary>
        public dg.dungeon.Index GetSenarioNextDungeon() =>
            Data.GetSenarilDungeonIndexList().SkipWhile(other => other != dungeon.DungeonIndex).ElementAtOrDefault(1);
        public dg.dungeon.Index GetSenarioPrevDungeon() =>
            Data.GetSenarilDungeonIndexList().ElementAtOrDefault(Data.GetSenarilDungeonIndexList().IndexOf(dungeon.DungeonIndex) - 1);
    }
}
