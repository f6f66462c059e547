using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.Const.ResultCode;

namespace Quorlane.Client.Items;

/// <summary>One step that improves a piece of equipment, with its price and its result. The step is either planned or already done.</summary>
/// <param name="Log">Writes the step to the play log. Its arguments are the player's money and junk points before the step.</param>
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
        int junkPointsBefore = Data.GetGarakutaPoint();
        var finishedStep = carryOut();
        if (await finishedStep.IsRefused()) return false;
        finishedStep.Log(moneyBefore, junkPointsBefore);
        // Let the header of the hub read the player's money again.
        Data._ResetTopLeftParameter();
        Data.RefreshWarehouse();
        SoundSystem.Instance.GroundPlayVoice(ShopVoices.WorkBegins);
        await UiaData.Instance.SaveFinishedChanges();
        return true;
    }

    /// <summary>Raises the item by one level. If carriesOut is false, only returns what this would cost and change.</summary>
    public static GearGrowth OneLevel(Item item, bool carriesOut)
    {
        int id = (int)item.XId;
        var change = carriesOut ? Data.ExecuteItemEnhanceLevel(id) : Data.CheckItemEnhanceLevel(id);
        return new((Const.ResultCode)change.result, change.materialIndex, change.materialCount, Money: change.vellinCount, Log: WriteToPlayLog)
        {
            Level = change.newItemLevel,
            MaxLevel = item.MaxLevel,
            // newPAttack and newDefense count for physical attacks, newSAttack and newXDefense for skills.
            Values = [change.newPAttack, change.newSAttack, change.newDefense, change.newXDefense],
        };

        void WriteToPlayLog(int moneyBefore, int junkPointsBefore) =>
            UiaData.Instance.SendLogItemGrow(change, item.Id, moneyBefore, junkPointsBefore);
    }

    /// <summary>Raises the item by as many levels as the player can pay for, or only returns what this would cost and change.</summary>
    public static GearGrowth AllLevels(Item item, bool carriesOut)
    {
        int id = (int)item.XId;
        var change = carriesOut ? Data.ExecuteItemEnhanceLevelEx(id) : Data.CheckItemEnhanceLevelEx(id);
        return new((Const.ResultCode)change.result, change.needMaterialIndex, change.needMaterialCount, Money: change.needVellinCount, Log: WriteToPlayLog)
        {
            Level = change.newItemLevel,
            MaxLevel = item.MaxLevel,
            // newPAttack and newDefense count for physical attacks, newSAttack and newXDefense for skills.
            Values = [change.newPAttack, change.newSAttack, change.newDefense, change.newXDefense],
        };

        void WriteToPlayLog(int moneyBefore, int junkPointsBefore) =>
            UiaData.Instance.SendLogItemGrow(change, item.Id, moneyBefore, junkPointsBefore);
    }

    /// <summary>Uses up a crystal to raise the maximum level of the item, or only returns what this would cost and change.</summary>
    public static GearGrowth HigherLimit(Item item, Item crystal, bool carriesOut)
    {
        int id = (int)item.XId;
        int crystalId = (int)crystal.XId;
        var change = carriesOut ? Data.ExecuteItemEnhanceMaxLevel(id, crystalId) : Data.CheckItemEnhanceMaxLevel(id, crystalId);
        return new((Const.ResultCode)change.result, change.materialIndex, change.materialCount, Money: change.vellinCount, Log: WriteToPlayLog)
        {
            Level = item.Level,
            MaxLevel = change.newItemMaxLevel,
        };

        void WriteToPlayLog(int moneyBefore, int junkPointsBefore) =>
            UiaData.Instance.SendLogItemLimitBreak(change, item.Id, moneyBefore, junkPointsBefore, crystal.Id);
    }

    /// <summary>Awakens the item for this terrain, or only returns what would change. If it is awake already, raises its extra skill instead.</summary>
    public static GearGrowth Awakening(Item item, dg.terrain.Index terrain, bool carriesOut)
    {
        int id = (int)item.XId;
        var change = carriesOut ? Data.ExecuteAwakeItemInfo(id, terrain) : Data.GetCheckAwakeItemInfo(id, terrain);
        return new((Const.ResultCode)change.result, change.materialIndex, change.materialCount, Money: change.vellinCount, Log: WriteToPlayLog)
        {
            Junk = change.garbageCount,
            // newPAttack and newDefense count for physical attacks, newSAttack and newXDefense for skills.
            Values = [change.newPAttack, change.newSAttack, change.newDefense, change.newXDefense],
            // The "upper skill" is the extra skill of an awakened item.
            SkillLevel = change.newUpperLevel,
            Skill = (dg.skill.Index)change.newUpperSkill,
            // tzResult tells for each terrain whether the item can get the awakening that belongs to this terrain.
            Terrains = change.tzResult,
        };

        void WriteToPlayLog(int moneyBefore, int junkPointsBefore) =>
            UiaData.Instance.SendLogAwakeItem(item.Id, item.XId, change, moneyBefore, junkPointsBefore);
    }

    /// <summary>Returns what <see cref="Awakening"/> would do, without changing the item.</summary>
    public static GearGrowth PreviewAwakening(Item item, dg.terrain.Index terrain) => Awakening(item, terrain, carriesOut: false);

    /// <summary>Returns whether the game core has refused to improve the item. If so, also tells the player why.</summary>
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
