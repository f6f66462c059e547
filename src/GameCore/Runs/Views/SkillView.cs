using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>The skills of who is to act, and which of them can be used now.</summary>
static class SkillView
{
    public static KorvoSkillShotMenuParameter Of(Run run)
    {
        var view = new KorvoSkillShotMenuParameter { XID = (uint)run.Actor.Id };
        int place = 0;
        foreach (var skill in run.Actor.ChosenSkills.Take(KorvoSkillShotMenuParameter.LC))
        {
            view.skillIndex[place] = skill.Key();
            view.shotEnable[place] = (byte)(run.Check(new(Act.Skill, place)) == Refusal.None ? 1 : 0);
            skill.Name.Write(view.skillName, place++);
        }
        return view;
    }

    /// <summary>Uses the skill that the client names, if it is one of those.</summary>
    public static Command? CommandFor(Run run, uint key)
    {
        int place = run.Actor.ChosenSkills.TakeWhile(skill => skill.Key() != key).Count();
        return place < run.Actor.ChosenSkills.Count() ? new(Act.Skill, place) : null;
    }
}
