using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Items;

/// <summary>A way for a piece of equipment to grow: what it takes, and what comes of it. Reading one changes nothing unless it is carried out.</summary>
/// <param name="Log">Notes it in the journal, with the money and junk points from before.</param>
sealed record GearGrowth(Const.ResultCode Result, uint[] Materials, uint[] Counts, int Money, Action<int, int> Log)
{
    public int Junk { get; init; }
    /// <summary>Afterwards, as are all that follow.</summary>
    public int Level { get; init; }
    public int MaxLevel { get; init; }
    /// <summary>Attack and defence, each first by body, then by skill; none if they stay.</summary>
    public int[]? Values { get; init; }
    /// <summary>The level of the skill that came with its awakening.</summary>
    public int SkillLevel { get; init; }
    /// <summary>The terrains to which it can awaken, by their numbers.</summary>
    public byte[] Terrains { get; init; } = [];

    static GameData Data => GameData.Instance;

    public static GearGrowth OneLevel(Item item, bool isReal)
    {
        var change = isReal ? Data.ExecuteItemEnhanceLevel((int)item.XId) : Data.CheckItemEnhanceLevel((int)item.XId);
        return new((Const.ResultCode)change.result, change.materialIndex, change.materialCount, change.vellinCount,
            (money, junk) => UiaData.Instance.SendLogItemGrow(change, item.Id, money, junk))
        {
            Level = change.newItemLevel, MaxLevel = item.MaxLevel, Values = [change.newPAttack, change.newSAttack, change.newDefense, change.newXDefense],
        };
    }

    /// <summary>As many as the player can pay.</summary>
    public static GearGrowth AllLevels(Item item, bool isReal)
    {
        var change = isReal ? Data.ExecuteItemEnhanceLevelEx((int)item.XId) : Data.CheckItemEnhanceLevelEx((int)item.XId);
        return new((Const.ResultCode)change.result, change.needMaterialIndex, change.needMaterialCount, change.needVellinCount,
            (money, junk) => UiaData.Instance.SendLogItemGrow(change, item.Id, money, junk))
        {
            Level = change.newItemLevel, MaxLevel = item.MaxLevel, Values = [change.newPAttack, change.newSAttack, change.newDefense, change.newXDefense],
        };
    }

    public static GearGrowth HigherLimit(Item item, Item crystal, bool isReal)
    {
        var change = isReal ? Data.ExecuteItemEnhanceMaxLevel((int)item.XId, (int)crystal.XId) : Data.CheckItemEnhanceMaxLevel((int)item.XId, (int)crystal.XId);
        return new((Const.ResultCode)change.result, change.materialIndex, change.materialCount, change.vellinCount,
            (money, junk) => UiaData.Instance.SendLogItemLimitBreak(change, item.Id, money, junk)) { Level = item.Level, MaxLevel = change.newItemMaxLevel };
    }

    /// <summary>It awakens to a terrain, or the skill grows that came with it when it did.</summary>
    public static GearGrowth Awakening(Item item, dg.terrain.Index terrain, bool isReal)
    {
        var change = isReal ? Data.ExecuteAwakeItemInfo((int)item.XId, terrain) : Data.GetCheckAwakeItemInfo((int)item.XId, terrain);
        return new((Const.ResultCode)change.result, change.materialIndex, change.materialCount, change.vellinCount,
            (money, junk) => UiaData.Instance.SendLogAwakeItem(item.Id, item.XId, change, money, junk))
        {
            Junk = change.garbageCount, Values = [change.newPAttack, change.newSAttack, change.newDefense, change.newXDefense],
            SkillLevel = change.newUpperLevel, Terrains = change.tzResult,
        };
    }
}
