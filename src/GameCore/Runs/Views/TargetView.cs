using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the menu in which the player chooses a member for an item or a skill. At first, the member who needs it most is selected.</summary>
static class TargetView
{
    const byte Possible = 1, Selected = 2;

    /// <param name="isLeaderNew">
    /// Whether the player has just chosen a new leader, who now uses the item or the skill. If the new leader needs its effect himself, the menu opens with him
    /// as the selected target.
    /// </param>
    public static KorvoSelectPartyTargetMenuParameter Of(Run run, Question question, bool isLeaderNew)
    {
        var view = new KorvoSelectPartyTargetMenuParameter();
        var power = ShowPower(run, question, view);
        var selected = FindNeediest(run, question, power, isLeaderNew);
        for (int place = 0; place < run.Party.Members.Count; place++)
        {
            var member = run.Party.Members[place];
            if (!question.Choices.Contains(member.Id)) continue;
            view.partyXID[place] = (uint)member.Id;
            view.partyIndex[place] = member.Species.Key();
            view.selectFlag[place] = member == selected ? Selected : Possible;
            member.Species.Name.Write(view.partyName, place);
        }
        return view;
    }

    /// <summary>Returns the member who needs the item or the skill most. If others need it just as much as the member who uses it, returns the user.</summary>
    static Being? FindNeediest(Run run, Question question, Power? power, bool isLeaderNew)
    {
        var choices = run.Party.Members.Where(member => question.Choices.Contains(member.Id));
        // If several members need the item or the skill equally, the one who uses it is selected. MaxBy returns the first of equal ones, so put him first.
        return choices.OrderByDescending(member => member.Id == question.Who).MaxBy(NeedOf);

        int NeedOf(Being member)
        {
            int need = Math.Max(0, power?.NeedOf(member) ?? 0);
            // A member who has just become the leader is selected whenever he needs the item or the skill himself, even if others need it more.
            bool isNewLeader = isLeaderNew && member.Id == question.Who;
            return need > 0 && isNewLeader ? int.MaxValue : need;
        }
    }

    /// <summary>
    /// Fills in the skill or the item that the player uses, and returns it. Returns null for an unidentified item, because the member that the menu selects at
    /// first would reveal what the item does.
    /// </summary>
    static Power? ShowPower(Run run, Question question, KorvoSelectPartyTargetMenuParameter view)
    {
        // The command for which the player chooses a target uses either a skill or an item, which is its subject.
        if (question.Command.Act == Act.Skill)
        {
            int skillIndex = question.Command.Subject;
            var skill = run.Party.Find(question.Who)!.ChosenSkills.ElementAt(skillIndex);
            view.useSkillIndex = skill.Key();
            return skill;
        }
        int itemId = question.Command.Subject;
        var item = run.Bag.Find(itemId) ?? run.Floor.ItemAt(run.Actor.At);
        if (item == null) return null;
        view.useItemXID = (uint)item.Id;
        view.useItemFlag = item.Flags(run);
        return run.Guises.Knows(item.Type) ? item.Type : null;
    }
}
