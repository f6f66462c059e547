using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>Everything about one member.</summary>
static class StatusView
{
    public static KorvoStatusMenuParameter Menu(Being member)
    {
        var view = new KorvoStatusMenuParameter { creatureXID = (uint)member.Id };
        for (int place = 0; place < Math.Min(member.Gear.Count, KorvoStatusMenuParameter.IX); place++)
        {
            view.equipItemXID[place] = (uint)member.Gear[place].Id;
            member.Gear[place].Type.Name.Write(view.equipItemName, place);
        }
        return view;
    }

    /// <param name="view">What is the same in a run as at home.</param>
    public static KorvoCreatureAttrParameterInDungeon Complete(KorvoCreatureAttrParameterInDungeon view, Run run, Being member, Lender lender)
    {
        // Values come in two parts: the character's own, and what equipment and statuses make of them.
        short Own(Stat stat) => Short(member.Species.Value(stat, member.Level));
        short More(Stat stat) => Short(member[stat] - Own(stat));
        (view.XID, view.index, view.level, view.maxLevel) = ((uint)member.Id, member.Species.Key(), Short(member.Level), Short(member.MaxLevel));
        (view.nowHp, view.nowSp, view.nowBelly, view.maxBelly) = (Short(member.Hp), Short(member.Sp), Short(member.Belly), Being.MaxBelly);
        (view.maxHpP, view.maxHpS) = (Own(Stat.Hp), More(Stat.Hp));
        (view.pAttackP, view.pAttackS, view.defenseP, view.defenseS) = (Own(Stat.Attack), More(Stat.Attack), Own(Stat.Defense), More(Stat.Defense));
        (view.sAttackP, view.sAttackS, view.xDefenseP, view.xDefenseS) = (Own(Stat.Magic), More(Stat.Magic), Own(Stat.Spirit), More(Stat.Spirit));
        (view.speedP, view.speedS, view.luckP, view.luckS) = (Own(Stat.Agility), More(Stat.Agility), Own(Stat.Luck), More(Stat.Luck));
        (view.deadFlag, view.sukettoFlag) = ((byte)(member.IsAlive ? 0 : 1), (byte)(run.Party.IsHelper(member) ? 1 : 0));
        view.experience = member.Experience;
        (view.experienceOnCurrentLevel[0], view.experienceOnCurrentLevel[1]) = (Being.ExperienceAt(member.Level),
            Being.ExperienceAt(member.Level + 1));
        member.Species.Name.Write(view.name);
        Array.Clear(view.activeSkillIndex);
        member.ChosenSkills.Fill(view.activeSkillIndex);
        if (run.Party.IsHelper(member)) lender.Name.Write(view.sukettoName);
        int place = 0;
        foreach (var borne in member.Statuses.Take(view.badStatus.Length)) view.badStatus[place++] = (byte)borne.Status.Key();
        return view;
    }
}
