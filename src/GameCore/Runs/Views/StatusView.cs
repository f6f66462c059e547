using Quorlane.GameCore.Rules;
using static Quorlane.GameCore.Runs.Known;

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

    public static KorvoCreatureAttrParameterInDungeon Of(Run run, Being member, Lender lender)
    {
        // Values come in two parts: the character's own, and what equipment and statuses make of them.
        short Own(Stat stat) => Short(member.Species.Value(stat, member.Level));
        short More(Stat stat) => Short(member[stat] - Own(stat));
        var view = new KorvoCreatureAttrParameterInDungeon
        {
            XID = (uint)member.Id, index = member.Species.Key(), level = Short(member.Level), maxLevel = Being.BestLevel, experience = member.Experience,
            nowHp = Short(member.Hp), maxHpP = Own(Stat.Hp), maxHpS = More(Stat.Hp),
            nowSp = Short(member.Sp), nowBelly = Short(member.Belly), maxBelly = Being.MostBelly,
            pAttackP = Own(Stat.Attack), pAttackS = More(Stat.Attack), defenseP = Own(Stat.Defense), defenseS = More(Stat.Defense),
            sAttackP = Own(Stat.Magic), sAttackS = More(Stat.Magic), xDefenseP = Own(Stat.Spirit), xDefenseS = More(Stat.Spirit),
            speedP = Own(Stat.Agility), speedS = More(Stat.Agility), luckP = Own(Stat.Luck), luckS = More(Stat.Luck),
            deadFlag = (byte)(member.IsAlive ? 0 : 1), sukettoFlag = (byte)(run.Party.IsHelper(member) ? 1 : 0),
        };
        (view.experienceOnCurrentLevel[0], view.experienceOnCurrentLevel[1]) = (Being.ExperienceAt(member.Level), Being.ExperienceAt(member.Level + 1));
        member.Species.Name.Write(view.name);
        if (run.Party.IsHelper(member)) lender.Name.Write(view.sukettoName);
        Fill(view.activeSkillIndex, member.ChosenSkills);
        Fill(view.passiveSkillIndex, member.Skills.Where(skill => skill.When != Occasion.Chosen));
        int place = 0;
        // The record has a byte for each, so that only statuses with small numbers fit.
        foreach (uint key in member.Statuses.Select(borne => borne.Status.Key()).Where(key => key <= byte.MaxValue).Take(view.badStatus.Length))
            view.badStatus[place++] = (byte)key;
        return view;
    }

    static void Fill(uint[] keys, IEnumerable<Skill> skills)
    {
        int place = 0;
        foreach (var skill in skills.Take(keys.Length)) keys[place++] = skill.Key();
    }
}
