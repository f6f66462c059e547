using Quorlane.GameCore.Growth;
using Quorlane.GameCore.Journeys;

namespace Quorlane.GameCore;

// Answers messages about fusing characters, and about breaking items into materials.
sealed partial class Answers
{
    KorvoSynthPartyResult fusion = new();

    public int CheckSynthParty(in Message message) => Fuse(message, isCheck: true);
    public int ExecuteSynthParty(in Message message) => Fuse(message, isCheck: false);

    /// <summary>Answers with the result of the last fusion. If the fusion was only checked, the result is a forecast.</summary>
    public int ReadSynthPartyResult(in Message message) => message.Answer(fusion);

    public int CheckSynthPartyLite(in Message message) => (int)new Fusion(Player, (int)message.Read<KorvoSynthPartyParameter>().sourceXID, []).Limit;

    int Fuse(in Message message, bool isCheck)
    {
        var request = message.Read<KorvoSynthPartyParameter>();
        // "Daiseikou" means a great success, in which the character learns more.
        int moreLuck = Boosts.PercentOf(area: 0, core.Clock.Date, DungeonBoost.EffectIndex.BOOST_MERGE_DAISEIKOU);
        var change = new Fusion(Player, learner: (int)request.sourceXID, teachers: request.feedXID, moreLuck);
        fusion = new() { needVellin = change.Price.Money, rankErrorFlag = (byte)(change.WastesRanks ? 1 : 0) };
        fusion.result = (uint)(isCheck ? change.Check() : change.Execute());
        if (StateOf(change.Before) is not { } before) return (int)fusion.result;
        if (StateOf(change.After) is not { } after) return (int)fusion.result;
        after.experienceOnCurrentLevel.CopyTo(fusion.experienceOnToLevel, 0);
        fusion.fromLevel = before.level;
        fusion.fromExp = before.experience;
        fusion.fromSynthRank = before.synthRank;
        fusion.fromSp = before.nowSp;
        fusion.toLevel = after.level;
        fusion.toExp = after.experience;
        fusion.toSynthRank = after.synthRank;
        fusion.toSp = after.nowSp;
        // The client's names end in P for the character's own values, and in S for what equipment and skills add to them.
        fusion.fromHp = before.HpP + before.HpS;
        fusion.fromPAttack = before.pAttackP + before.pAttackS;
        fusion.fromDefense = before.defenseP + before.defenseS;
        fusion.toHp = after.HpP + after.HpS;
        fusion.toPAttack = after.pAttackP + after.pAttackS;
        fusion.toDefense = after.defenseP + after.defenseS;
        fusion.fromSAttack = before.sAttackP + before.sAttackS;
        fusion.fromXDefense = before.xDefenseP + before.xDefenseS;
        fusion.toSAttack = after.sAttackP + after.sAttackS;
        fusion.toXDefense = after.xDefenseP + after.xDefenseS;
        fusion.fromSpeed = before.speedP + before.speedS;
        fusion.fromLuck = before.luckP + before.luckS;
        fusion.toSpeed = after.speedP + after.speedS;
        fusion.toLuck = after.luckP + after.luckS;
        fusion.getRankSkill = after.synthRank > before.synthRank ? (int)after.rankSkillIndex : 0;
        // The client shows a "great success" if this is 1.
        fusion.hitMode = change.WasLucky ? 1 : 0;
        fusion.completeFlag = (byte)(change.IsComplete ? 1 : 0);
        return (int)fusion.result;
    }

    public int ForecastItemBreak(in Message message)
    {
        var change = new Breaking(Player, id: message.P0);
        var result = change.Check();
        if (result != Const.ResultCode.NoError) return (int)result;
        var answer = new KorvoItemBreakForecastResult { orgXID = (uint)message.P0, vellinCount = change.Money, garbageCount = change.Junk };
        FillMaterials(change.Materials, answer.bonusItemIndex, answer.bonusItemCount);
        return message.Answer(answer);
    }

    public int ExecuteItemBreak(in Message message)
    {
        var change = new Breaking(Player, id: message.P0);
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
