using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Items;

/// <summary>A way for a piece of equipment to grow: what it takes, and what comes of it. Reading one changes nothing unless it is carried out.</summary>
/// <param name="Values">Attack and defence afterwards, each first by body, then by skill; none if they stay.</param>
/// <param name="NewLimit">The highest level afterwards.</param>
/// <param name="Log">Notes it in the journal, with the money and junk points from before.</param>
sealed record GearGrowth(Const.ResultCode Result, int Money, uint[] Materials, uint[] Counts, int NewLevel, int NewLimit, int[]? Values, Action<int, int> Log)
{
    static GameData Data => GameData.Instance;

    public static GearGrowth OneLevel(Item item, bool isReal)
    {
        var change = isReal ? Data.ExecuteItemEnhanceLevel((int)item.XId) : Data.CheckItemEnhanceLevel((int)item.XId);
        return new((Const.ResultCode)change.result, change.vellinCount, change.materialIndex, change.materialCount, change.newItemLevel, item.MaxLevel,
            [change.newPAttack, change.newSAttack, change.newDefense, change.newXDefense], (money, junk) => UiaData.Instance.SendLogItemGrow(change, item.Id, money, junk));
    }

    /// <summary>As many as the player can pay.</summary>
    public static GearGrowth AllLevels(Item item, bool isReal)
    {
        var change = isReal ? Data.ExecuteItemEnhanceLevelEx((int)item.XId) : Data.CheckItemEnhanceLevelEx((int)item.XId);
        return new((Const.ResultCode)change.result, change.needVellinCount, change.needMaterialIndex, change.needMaterialCount, change.newItemLevel, item.MaxLevel,
            [change.newPAttack, change.newSAttack, change.newDefense, change.newXDefense], (money, junk) => UiaData.Instance.SendLogItemGrow(change, item.Id, money, junk));
    }

    public static GearGrowth HigherLimit(Item item, Item crystal, bool isReal)
    {
        var change = isReal ? Data.ExecuteItemEnhanceMaxLevel((int)item.XId, (int)crystal.XId) : Data.CheckItemEnhanceMaxLevel((int)item.XId, (int)crystal.XId);
        return new((Const.ResultCode)change.result, change.vellinCount, change.materialIndex, change.materialCount, item.Level, change.newItemMaxLevel,
            null, (money, junk) => UiaData.Instance.SendLogItemLimitBreak(change, item.Id, money, junk));
    }
}
