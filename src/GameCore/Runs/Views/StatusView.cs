using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills two records for the client: the status menu of a being, and the page with the values of a party member.</summary>
static class StatusView
{
    public static KorvoStatusMenuParameter Menu(Being member)
    {
        var view = new KorvoStatusMenuParameter { creatureXID = (uint)member.Id };
        // IX is the number of items for which the record has room.
        for (int place = 0; place < Math.Min(member.Gear.Count, KorvoStatusMenuParameter.IX); place++)
        {
            view.equipItemXID[place] = (uint)member.Gear[place].Id;
            member.Gear[place].Type.Name.Write(view.equipItemName, place);
        }
        return view;
    }

    /// <summary>Fills in the values that a member has in the run.</summary>
    /// <param name="view">A record in which the values that do not change during a run are filled in already.</param>
    public static KorvoCreatureAttrParameterInDungeon Complete(KorvoCreatureAttrParameterInDungeon view, Run run, Being member, HelperOwner helperOwner)
    {
        view.XID = (uint)member.Id;
        view.index = member.Species.Key();
        view.level = Short(member.Level);
        view.maxLevel = Short(member.MaxLevel);
        view.nowHp = Short(member.Hp);
        view.nowSp = Short(member.Sp);
        view.nowBelly = Short(member.Belly);
        view.maxBelly = Being.MaxBelly;
        ShowStats(view, member);
        view.deadFlag = (byte)(member.IsAlive ? 0 : 1);
        // "Suketto" means helper.
        view.sukettoFlag = (byte)(run.Party.IsHelper(member) ? 1 : 0);
        view.experience = member.Experience;
        view.experienceOnCurrentLevel[0] = Being.ExperienceAt(member.Level);
        view.experienceOnCurrentLevel[1] = Being.ExperienceAt(member.Level + 1);
        member.Species.Name.Write(view.name);
        Array.Clear(view.activeSkillIndex);
        member.ChosenSkills.Fill(view.activeSkillIndex);
        if (run.Party.IsHelper(member)) helperOwner.Name.Write(view.sukettoName);
        int place = 0;
        foreach (var borne in member.Statuses.Take(view.badStatus.Length))
        {
            view.badStatus[place] = (byte)borne.Status.Key();
            place++;
        }
        return view;
    }

    /// <summary>Fills in each value in two parts: the character's own, and what equipment, skills, statuses and the home terrain add to it.</summary>
    static void ShowStats(KorvoCreatureAttrParameterInDungeon view, Being member)
    {
        view.maxHpP = Own(Stat.Hp);
        view.maxHpS = Added(Stat.Hp);
        view.pAttackP = Own(Stat.Attack);
        view.pAttackS = Added(Stat.Attack);
        view.defenseP = Own(Stat.Defense);
        view.defenseS = Added(Stat.Defense);
        view.sAttackP = Own(Stat.Magic);
        view.sAttackS = Added(Stat.Magic);
        view.xDefenseP = Own(Stat.Spirit);
        view.xDefenseS = Added(Stat.Spirit);
        view.speedP = Own(Stat.Agility);
        view.speedS = Added(Stat.Agility);
        view.luckP = Own(Stat.Luck);
        view.luckS = Added(Stat.Luck);

        short Own(Stat stat) => Short(member.Species.Value(stat, member.Level));
        short Added(Stat stat) => Short(member[stat] - Own(stat));
    }
}
