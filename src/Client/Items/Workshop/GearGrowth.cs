using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.Const.ResultCode;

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
    public dg.skill.Index Skill { get; init; }
    /// <summary>The terrains to which it can awaken, by their numbers.</summary>
    public byte[] Terrains { get; init; } = [];

    static GameData Data => GameData.Instance;

    /// <summary>Asks the player, carries it out and keeps it. What the game refuses costs nothing: the player hears why, and is not asked first.</summary>
    /// <param name="read">Carries it out if it is given true.</param>
    /// <returns>Whether it is done.</returns>
    public static async Routine<bool> CarryOut(string question, Func<bool, GearGrowth> read)
    {
        if (await read(false).IsRefused() || await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, question) != 0) return false;
        int money = Data.GetMoneyForLog();
        int junk = Data.GetGarakutaPoint();
        var growth = read(true);
        if (await growth.IsRefused()) return false;
        growth.Log(money, junk);
        Data._ResetTopLeftParameter();
        Data.RefreshWarehouse();
        SoundSystem.Instance.GroundPlayVoice("VO_102_SHOP_05");
        await UiaData.Instance.KeepWhatIsDone();
        return true;
    }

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
            (money, junk) => UiaData.Instance.SendLogItemLimitBreak(change, item.Id, money, junk, crystal.Id)) { Level = item.Level, MaxLevel = change.newItemMaxLevel };
    }

    /// <summary>It awakens to a terrain, or the skill grows that came with it when it did.</summary>
    public static GearGrowth Awakening(Item item, dg.terrain.Index terrain, bool isReal)
    {
        var change = isReal ? Data.ExecuteAwakeItemInfo((int)item.XId, terrain) : Data.GetCheckAwakeItemInfo((int)item.XId, terrain);
        return new((Const.ResultCode)change.result, change.materialIndex, change.materialCount, change.vellinCount,
            (money, junk) => UiaData.Instance.SendLogAwakeItem(item.Id, item.XId, change, money, junk))
        {
            Junk = change.garbageCount, Values = [change.newPAttack, change.newSAttack, change.newDefense, change.newXDefense],
            SkillLevel = change.newUpperLevel, Skill = (dg.skill.Index)change.newUpperSkill, Terrains = change.tzResult,
        };
    }

    /// <summary>If so, the player hears why.</summary>
    async Routine<bool> IsRefused()
    {
        if (Result == NoError) return false;
        if (ComplaintOf(Result) is { } complaint) SoundSystem.Instance.GroundPlayVoice(complaint);
        await GameData.ShowRefusal(Result);
        return true;
    }

    static string? ComplaintOf(Const.ResultCode code) => code switch
    {
        ItemEnhanceLevelError_LessMaterial or ItemEnhanceAwakeError_LessMaterial or ItemEnhanceAwakeError_LessGarbage => "VO_102_SHOP_03",
        ItemEnhanceLevelError_LessMoney or ItemEnhanceAwakeError_LessMoney => "VO_102_SHOP_04",
        _ => null,
    };
}
