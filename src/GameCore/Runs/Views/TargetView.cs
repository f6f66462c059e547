using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Asks whom of the party a thing or a skill is for.</summary>
static class TargetView
{
    public static KorvoSelectPartyTargetMenuParameter Of(Run run, Question question)
    {
        var view = new KorvoSelectPartyTargetMenuParameter();
        for (int place = 0; place < run.Party.Members.Count; place++)
        {
            var member = run.Party.Members[place];
            if (!question.Choices.Contains(member.Id)) continue;
            (view.partyXID[place], view.partyIndex[place], view.selectFlag[place]) = ((uint)member.Id, member.Species.Key(), 1);
            member.Species.Name.Write(view.partyName, place);
        }
        if (question.About.Act == Act.Skill) view.useSkillIndex = run.Party.Find(question.Who)!.ChosenSkills.ElementAt(question.About.What).Key();
        else if ((run.Bag.Find(question.About.What) ?? run.Floor.ItemAt(run.Actor.At)) is { } item)
            (view.useItemXID, view.useItemFlag) = ((uint)item.Id, item.Flags(run));
        return view;
    }
}
