using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Asks whom of the party a thing or a skill is for, and suggests who needs it most, or whoever has it in hand, at once if he was picked for it.</summary>
static class TargetView
{
    const byte Possible = 1, Neediest = 2;

    public static KorvoSelectPartyTargetMenuParameter Of(Run run, Question question, bool isPicked)
    {
        var view = new KorvoSelectPartyTargetMenuParameter();
        Power? power = null;
        if (question.About.Act == Act.Skill)
        {
            var skill = run.Party.Find(question.Who)!.ChosenSkills.ElementAt(question.About.What);
            (power, view.useSkillIndex) = (skill, skill.Key());
        }
        else if ((run.Bag.Find(question.About.What) ?? run.Floor.ItemAt(run.Actor.At)) is { } item)
        {
            (view.useItemXID, view.useItemFlag) = ((uint)item.Id, item.Flags(run));
            // What nobody knows yet gives nothing away.
            if (run.Guises.Knows(item.Type)) power = item.Type;
        }
        var neediest = run.Party.Members.Where(member => question.Choices.Contains(member.Id)).OrderByDescending(member => member.Id == question.Who)
            .MaxBy(member => power?.LackOf(member) is > 0 and var lack ? isPicked && member.Id == question.Who ? int.MaxValue : lack : 0);
        for (int place = 0; place < run.Party.Members.Count; place++)
        {
            var member = run.Party.Members[place];
            if (!question.Choices.Contains(member.Id)) continue;
            (view.partyXID[place], view.partyIndex[place], view.selectFlag[place]) = ((uint)member.Id, member.Species.Key(), member == neediest ? Neediest : Possible);
            member.Species.Name.Write(view.partyName, place);
        }
        return view;
    }
}
