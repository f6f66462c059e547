using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the skill menu of the member whose turn it is, and marks the skills that he can use now.</summary>
static class SkillView
{
    public static KorvoSkillShotMenuParameter Of(Run run)
    {
        var view = new KorvoSkillShotMenuParameter { XID = (uint)run.Actor.Id };
        const int MaxSkills = KorvoSkillShotMenuParameter.LC;
        int place = 0;
        foreach (var skill in run.Actor.ChosenSkills.Take(MaxSkills))
        {
            view.skillIndex[place] = skill.Key();
            view.shotEnable[place] = (byte)(run.Check(new(Act.Skill, place)) == Refusal.None ? 1 : 0);
            skill.Name.Write(view.skillName, place);
            place++;
        }
        return view;
    }

    /// <summary>Returns the command for a skill; null if the member does not have the skill.</summary>
    public static Command? CommandFor(Run run, uint key)
    {
        int place = run.Actor.ChosenSkills.TakeWhile(skill => skill.Key() != key).Count();
        return place < run.Actor.ChosenSkills.Count() ? new(Act.Skill, place) : null;
    }
}
