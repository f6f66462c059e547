using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.Const.ResultCode;

namespace Quorlane.Client.Items;

/// <summary>One step that improves a piece of equipment, planned or done, with its price and its result.</summary>
/// <param name="Log">Writes the step to the play log. Takes the money and the junk points from before the step.</param>
sealed record GearGrowth(Const.ResultCode Result, uint[] Materials, uint[] Counts, int Money, Action<int, int> Log)
{
    public int Junk { get; init; }
    /// <summary>The level of the item after this step.</summary>
    public int Level { get; init; }
    public int MaxLevel { get; init; }
    /// <summary>The new physical attack, skill attack, physical defence and skill defence; null if they do not change.</summary>
    public int[]? Values { get; init; }
    /// <summary>The level that the item's awakening skill has after this step.</summary>
    public int SkillLevel { get; init; }
    public dg.skill.Index Skill { get; init; }
    /// <summary>Tells for each <c>dg.terrain.Index</c> whether the item can awaken for this terrain: 0 for no, any other value for yes.</summary>
    public byte[] Terrains { get; init; } = [];

    public bool CanAwakenTo(dg.terrain.Index terrain) => Terrains[(int)terrain] != 0;

    static GameData Data => GameData.Instance;

    /// <summary>Asks the player, carries out the step and saves the game. If the game core refuses the step, tells him why.</summary>
    /// <param name="preview">Returns what the step would do.</param>
    /// <param name="carryOut">Carries out the step, and returns what it has done.</param>
    /// <returns>Whether the step was carried out.</returns>
    public static async Routine<bool> AskAndCarryOut(string question, Func<GearGrowth> preview, Func<GearGrowth> carryOut)
    {
        var plannedStep = preview();
        if (await plannedStep.IsRefused()) return false;
        int answer = await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, question);
        if (answer != CommonDialog.PositiveButton) return false;
        int moneyBefore = Data.GetMoneyForLog();
        int junkBefore = Data.GetGarakutaPoint();
        var finishedStep = carryOut();
        if (await finishedStep.IsRefused()) return false;
        finishedStep.Log(moneyBefore, junkBefore);
        // Let the header of the hub read the player's money again.
        Data._ResetTopLeftParameter();
        Data.RefreshWarehouse();
        SoundSystem.Instance.GroundPlayVoice(ShopVoices.WorkBegins);
        await UiaData.Instance.SaveFinishedChanges();
        return true;
    }

    // The following methods return what a step would do. If carriesOut is true, they also carry out the step.

    public static GearGrowth OneLevel(Item item, bool carriesOut)
    {
        var change = carriesOut ? Data.ExecuteItemEnhanceLevel((int)item.XId) : Data.CheckItemEnhanceLevel((int)item.XId);
        return new((Const.ResultCode)change.result, change.materialIndex, change.materialCount, Money: change.vellinCount,
            Log: (moneyBefore, junkBefore) => UiaData.Instance.SendLogItemGrow(change, item.Id, moneyBefore, junkBefore))
        {
            // newPAttack and newDefense count for physical attacks, newSAttack and newXDefense for skills.
            Level = change.newItemLevel, MaxLevel = item.MaxLevel, Values = [change.newPAttack, change.newSAttack, change.newDefense, change.newXDefense],
        };
    }

    /// <summary>Raises the item by as many levels as the player can pay for.</summary>
    public static GearGrowth AllLevels(Item item, bool carriesOut)
    {
        // The functions with Ex raise the item by as many levels as the player can pay for.
        var change = carriesOut ? Data.ExecuteItemEnhanceLevelEx((int)item.XId) : Data.CheckItemEnhanceLevelEx((int)item.XId);
        return new((Const.ResultCode)change.result, change.needMaterialIndex, change.needMaterialCount, Money: change.needVellinCount,
            Log: (moneyBefore, junkBefore) => UiaData.Instance.SendLogItemGrow(change, item.Id, moneyBefore, junkBefore))
        {
            // newPAttack and newDefense count for physical attacks, newSAttack and newXDefense for skills.
            Level = change.newItemLevel, MaxLevel = item.MaxLevel, Values = [change.newPAttack, change.newSAttack, change.newDefense, change.newXDefense],
        };
    }

    public static GearGrowth HigherLimit(Item item, Item crystal, bool carriesOut)
    {
        var change = carriesOut ? Data.ExecuteItemEnhanceMaxLevel((int)item.XId, (int)crystal.XId) : Data.CheckItemEnhanceMaxLevel((int)item.XId, (int)crystal.XId);
        return new((Const.ResultCode)change.result, change.materialIndex, change.materialCount, Money: change.vellinCount,
            Log: (moneyBefore, junkBefore) => UiaData.Instance.SendLogItemLimitBreak(change, item.Id, moneyBefore, junkBefore, crystal.Id))
        {
            Level = item.Level, MaxLevel = change.newItemMaxLevel,
        };
    }

    /// <summary>Awakens the item for this terrain. If it is already awakened, raises the level of its new skill.</summary>
    public static GearGrowth Awakening(Item item, dg.terrain.Index terrain, bool carriesOut)
    {
        var change = carriesOut ? Data.ExecuteAwakeItemInfo((int)item.XId, terrain) : Data.GetCheckAwakeItemInfo((int)item.XId, terrain);
        return new((Const.ResultCode)change.result, change.materialIndex, change.materialCount, Money: change.vellinCount,
            Log: (moneyBefore, junkBefore) => UiaData.Instance.SendLogAwakeItem(item.Id, item.XId, change, moneyBefore, junkBefore))
        {
            Junk = change.garbageCount,
            // newPAttack and newDefense count for physical attacks, newSAttack and newXDefense for skills.
            Values = [change.newPAttack, change.newSAttack, change.newDefense, change.newXDefense],
            // The "upper skill" is the one that the item gets when it awakens. "tz" stands for the terrain.
            SkillLevel = change.newUpperLevel, Skill = (dg.skill.Index)change.newUpperSkill,
            Terrains = change.tzResult,
        };
    }

    /// <summary>Returns what <see cref="Awakening"/> would do, without changing the item.</summary>
    public static GearGrowth PreviewAwakening(Item item, dg.terrain.Index terrain) => Awakening(item, terrain, carriesOut: false);

    /// <summary>Returns whether the game core has refused the step. If so, also tells the player why.</summary>
    async Routine<bool> IsRefused()
    {
        if (Result == NoError) return false;
        if (ComplaintOf(Result) is { } complaint) SoundSystem.Instance.GroundPlayVoice(complaint);
        await GameData.ShowRefusal(Result);
        return true;
    }

    static string? ComplaintOf(Const.ResultCode code) => code switch
    {
        ItemEnhanceLevelError_LessMaterial or ItemEnhanceAwakeError_LessMaterial or ItemEnhanceAwakeError_LessGarbage => ShopVoices.TooFewMaterials,
        ItemEnhanceLevelError_LessMoney or ItemEnhanceAwakeError_LessMoney => ShopVoices.TooLittleMoney,
        _ => null,
    };
}
