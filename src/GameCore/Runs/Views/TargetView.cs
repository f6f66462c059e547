using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the menu in which the player chooses a member for an item or a skill. The one who needs it most is selected at first.</summary>
static class TargetView
{
    const byte Possible = 1, Selected = 2;

    /// <param name="isLeaderNew">The player has just made the user of the item the leader. If he needs the item too, he is selected.</param>
    public static KorvoSelectPartyTargetMenuParameter Of(Run run, Question question, bool isLeaderNew)
    {
        var view = new KorvoSelectPartyTargetMenuParameter();
        Power? power = null;
        if (question.About.Act == Act.Skill)
        {
            var skill = run.Party.Find(question.Who)!.ChosenSkills.ElementAt(question.About.What);
            power = skill;
            view.useSkillIndex = skill.Key();
        }
        else if ((run.Bag.Find(question.About.What) ?? run.Floor.ItemAt(run.Actor.At)) is { } item)
        {
            view.useItemXID = (uint)item.Id;
            view.useItemFlag = item.Flags(run);
            // The selection must not tell the player what an unknown item does.
            if (run.Guises.Knows(item.Type)) power = item.Type;
        }
        // Of members with the same need, the user himself comes first.
        var choices = run.Party.Members.Where(member => question.Choices.Contains(member.Id)).OrderByDescending(member => member.Id == question.Who);
        var selected = choices.MaxBy(NeedOf);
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

        int NeedOf(Being member)
        {
            int need = Math.Max(0, power?.LackOf(member) ?? 0);
            bool isNewLeader = isLeaderNew && member.Id == question.Who;
            return need > 0 && isNewLeader ? int.MaxValue : need;
        }
    }
}
