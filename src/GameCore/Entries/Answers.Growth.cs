using Quorlane.GameCore.Growth;
using Quorlane.GameCore.Journeys;

namespace Quorlane.GameCore;

// Answers messages about fusing characters, and about breaking items into materials.
sealed partial class Answers
{
    /// <summary>The result of the last fusion of characters, as the client reads it.</summary>
    KorvoSynthPartyResult fusionResult = new();

    public int CheckSynthParty(in Message message) => Fuse(message, isCheck: true);
    public int ExecuteSynthParty(in Message message) => Fuse(message, isCheck: false);

    /// <summary>Answers with the result of the last fusion. If the fusion was only checked, the result is a forecast.</summary>
    public int ReadSynthPartyResult(in Message message) => message.Answer(fusionResult);

    public int CheckSynthPartyLite(in Message message) => (int)new Fusion(Player, (int)message.Read<KorvoSynthPartyParameter>().sourceXID, []).Limit;

    int Fuse(in Message message, bool isCheck)
    {
        var request = message.Read<KorvoSynthPartyParameter>();
        // "Daiseikou" means a great success, in which the character learns more.
        int moreLuck = Boosts.PercentOf(area: 0, core.Clock.Date, DungeonBoost.EffectIndex.BOOST_MERGE_DAISEIKOU);
        var fusion = new Fusion(Player, learner: (int)request.sourceXID, teachers: request.feedXID, moreLuck);
        // Warn the player if the used-up characters give more ranks than this character can still gain.
        byte rankWarning = (byte)(fusion.WastesRanks ? 1 : 0);
        fusionResult = new() { needVellin = fusion.Price.Money, rankErrorFlag = rankWarning };
        fusionResult.result = (uint)(isCheck ? fusion.Check() : fusion.Execute());
        WriteGrowth(fusion);
        return (int)fusionResult.result;
    }

    void WriteGrowth(Fusion fusion)
    {
        // If the player does not have the learner, there are no values to show.
        if (StateOf(fusion.Before) is not { } before) return;
        if (StateOf(fusion.After) is not { } after) return;
        WriteValuesBefore(before, fusionResult);
        WriteValuesAfter(after, fusionResult);
        bool hasNewRank = after.synthRank > before.synthRank;
        fusionResult.getRankSkill = hasNewRank ? (int)after.rankSkillIndex : 0;
        // The client shows a "great success" if this is 1.
        fusionResult.hitMode = fusion.WasLucky ? 1 : 0;
        fusionResult.completeFlag = (byte)(fusion.IsComplete ? 1 : 0);
    }

    static void WriteValuesBefore(CharacterState before, KorvoSynthPartyResult result)
    {
        result.fromLevel = before.level;
        result.fromExp = before.experience;
        result.fromSynthRank = before.synthRank;
        result.fromSp = before.nowSp;
        // "Total" values include what gear and skills add.
        result.fromHp = before.TotalHp;
        result.fromPAttack = before.TotalAttack;
        result.fromDefense = before.TotalDefense;
        result.fromSAttack = before.TotalMagic;
        result.fromXDefense = before.TotalSpirit;
        result.fromSpeed = before.TotalSpeed;
        result.fromLuck = before.TotalLuck;
    }

    static void WriteValuesAfter(CharacterState after, KorvoSynthPartyResult result)
    {
        after.experienceOnCurrentLevel.CopyTo(result.experienceOnToLevel, 0);
        result.toLevel = after.level;
        result.toExp = after.experience;
        result.toSynthRank = after.synthRank;
        result.toSp = after.nowSp;
        // "Total" values include what gear and skills add.
        result.toHp = after.TotalHp;
        result.toPAttack = after.TotalAttack;
        result.toDefense = after.TotalDefense;
        result.toSAttack = after.TotalMagic;
        result.toXDefense = after.TotalSpirit;
        result.toSpeed = after.TotalSpeed;
        result.toLuck = after.TotalLuck;
    }

    public int ForecastItemBreak(in Message message)
    {
        var change = new Breaking(Player, id: message.Argument0);
        var result = change.Check();
        if (result != Const.ResultCode.NoError) return (int)result;
        var answer = new KorvoItemBreakForecastResult { orgXID = (uint)message.Argument0, vellinCount = change.Money, garbageCount = change.Junk };
        FillMaterials(change.Materials, answer.bonusItemIndex, answer.bonusItemCount);
        return message.Answer(answer);
    }

    public int ExecuteItemBreak(in Message message)
    {
        var change = new Breaking(Player, id: message.Argument0);
        var result = change.Execute();
        if (result != Const.ResultCode.NoError) return (int)result;
        var answer = new KorvoItemBreakResult
        {
            orgXID = (uint)message.Argument0, vellinCount = change.Money, garbageCount = change.Junk, bonusItemSetCount = (short)change.Materials.Length,
        };
        FillMaterials(change.Materials, answer.bonusItemIndex, answer.bonusItemCount);
        return message.Answer(answer);
    }

    /// <summary>Writes the keys and the counts of materials into two arrays of a record.</summary>
    static void FillMaterials<T>(IEnumerable<(string Code, int Count)> materials, uint[] keys, T[] counts) where T : System.Numerics.INumber<T>
    {
        foreach (var (i, material) in materials.Index())
        {
            keys[i] = Tables.Key<dg.item.Index>(material.Code);
            counts[i] = T.CreateSaturating(material.Count);
        }
    }
}
