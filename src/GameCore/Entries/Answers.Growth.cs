using Quorlane.GameCore.Growth;
using Quorlane.GameCore.Journeys;

namespace Quorlane.GameCore;

// Answers messages about fusing characters, and about breaking items into materials.
sealed partial class Answers
{
    KorvoSynthPartyResult fusion = new();

    public int CheckSynthParty(in Message message) => Fuse(message, isCheck: true);
    public int ExecuteSynthParty(in Message message) => Fuse(message, isCheck: false);

    /// <summary>Returns the result of the last fusion. If the fusion was only checked, the result is a forecast.</summary>
    public int ReadSynthPartyResult(in Message message) => message.Answer(fusion);

    public int CheckSynthPartyLite(in Message message) => (int)new Fusion(Player, (int)message.Read<KorvoSynthPartyParameter>().sourceXID, []).Limit;

    int Fuse(in Message message, bool isCheck)
    {
        var wish = message.Read<KorvoSynthPartyParameter>();
        var change = new Fusion(Player, (int)wish.sourceXID, wish.feedXID, Boosts.Of(0, core.Clock.Date, DungeonBoost.EffectIndex.BOOST_MERGE_DAISEIKOU));
        fusion = new() { needVellin = change.Price.Money, rankErrorFlag = (byte)(change.WastesRanks ? 1 : 0) };
        fusion.result = (uint)(isCheck ? change.Check() : change.Execute());
        if (StateOf(change.Before) is not { } from) return (int)fusion.result;
        if (StateOf(change.After) is not { } to) return (int)fusion.result;
        to.experienceOnCurrentLevel.CopyTo(fusion.experienceOnToLevel, 0);
        fusion.fromLevel = from.level;
        fusion.fromExp = from.experience;
        fusion.fromSynthRank = from.synthRank;
        fusion.fromSp = from.nowSp;
        fusion.toLevel = to.level;
        fusion.toExp = to.experience;
        fusion.toSynthRank = to.synthRank;
        fusion.toSp = to.nowSp;
        fusion.fromHp = from.HpP + from.HpS;
        fusion.fromPAttack = from.pAttackP + from.pAttackS;
        fusion.fromDefense = from.defenseP + from.defenseS;
        fusion.toHp = to.HpP + to.HpS;
        fusion.toPAttack = to.pAttackP + to.pAttackS;
        fusion.toDefense = to.defenseP + to.defenseS;
        fusion.fromSAttack = from.sAttackP + from.sAttackS;
        fusion.fromXDefense = from.xDefenseP + from.xDefenseS;
        fusion.toSAttack = to.sAttackP + to.sAttackS;
        fusion.toXDefense = to.xDefenseP + to.xDefenseS;
        fusion.fromSpeed = from.speedP + from.speedS;
        fusion.fromLuck = from.luckP + from.luckS;
        fusion.toSpeed = to.speedP + to.speedS;
        fusion.toLuck = to.luckP + to.luckS;
        fusion.getRankSkill = to.synthRank > from.synthRank ? (int)to.rankSkillIndex : 0;
        fusion.hitMode = change.WasLucky ? 1 : 0;
        fusion.completeFlag = (byte)(change.IsComplete ? 1 : 0);
        return (int)fusion.result;
    }

    public int ForecastItemBreak(in Message message)
    {
        var change = new Breaking(Player, message.P0);
        var result = change.Check();
        if (result != Const.ResultCode.NoError) return (int)result;
        var answer = new KorvoItemBreakForecastResult { orgXID = (uint)message.P0, vellinCount = change.Money, garbageCount = change.Junk };
        FillMaterials(change.Materials, answer.bonusItemIndex, answer.bonusItemCount);
        return message.Answer(answer);
    }

    public int ExecuteItemBreak(in Message message)
    {
        var change = new Breaking(Player, message.P0);
        var result = change.Execute();
        if (result != Const.ResultCode.NoError) return (int)result;
        var answer = new KorvoItemBreakResult
        {
            orgXID = (uint)message.P0, vellinCount = change.Money, garbageCount = change.Junk, bonusItemSetCount = (short)change.Materials.Length,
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
