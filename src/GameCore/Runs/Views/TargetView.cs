using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the menu in which the player chooses a member for an item or a skill.</summary>
static class TargetView
{
    const byte Possible = 1, Selected = 2;

    /// <param name="isLeaderJustChosen">Whether the player has just chosen a new leader, who now uses the item or the skill.</param>
    public static KorvoSelectPartyTargetMenuParameter Of(Run run, Question question, bool isLeaderJustChosen)
    {
        var view = new KorvoSelectPartyTargetMenuParameter();
        ShowUsedPower(run, question, view);
        var selected = FindMemberToPreselect(run, question, KnownPowerOf(run, question), isLeaderJustChosen);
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

    /// <summary>Returns the member to preselect: the one who needs the item or the skill most; among equals, the one who uses it.</summary>
    static Being? FindMemberToPreselect(Run run, Question question, Power? knownPower, bool isLeaderJustChosen)
    {
        var choices = run.Party.Members.Where(member => question.Choices.Contains(member.Id));
        // MaxBy returns the first of equal members, so put the one who uses the item or the skill first.
        return choices.OrderByDescending(member => member.Id == question.Who).MaxBy(PriorityOf);

        int PriorityOf(Being member)
        {
            int need = Math.Max(0, knownPower?.NeedOf(member) ?? 0);
            bool wasJustMadeLeader = isLeaderJustChosen && member.Id == question.Who;
            // If the new leader needs the item or skill at all, suggest him first. The player has probably made him the leader for this.
            return wasJustMadeLeader && need > 0 ? int.MaxValue : need;
        }
    }

    /// <summary>Tells the client which skill or item the player uses.</summary>
    static void ShowUsedPower(Run run, Question question, KorvoSelectPartyTargetMenuParameter view)
    {
        if (FindUsedSkill(run, question) is { } skill) view.useSkillIndex = skill.Key();
        else if (FindUsedItem(run, question) is { } item)
        {
            view.useItemXID = (uint)item.Id;
            view.useItemFlag = item.Flags(run);
        }
    }

    /// <summary>Returns the skill or the type of the item in use; null for an unidentified item, to reveal nothing about it.</summary>
    static Power? KnownPowerOf(Run run, Question question)
    {
        if (FindUsedSkill(run, question) is { } skill) return skill;
        var item = FindUsedItem(run, question);
        bool isIdentified = item != null && run.Guises.IsIdentified(item.Type);
        return isIdentified ? item!.Type : null;
    }

    static Skill? FindUsedSkill(Run run, Question question)
    {
        if (question.Command.Act != Act.Skill) return null;
        int skillIndex = question.Command.Subject;
        return run.Party.Find(question.Who)!.ChosenSkills.ElementAt(skillIndex);
    }

    /// <summary>Returns the item that the player uses, from the bag or from the floor. Must not be called for skills.</summary>
    static Item? FindUsedItem(Run run, Question question)
    {
        int itemId = question.Command.Subject;
        return run.Bag.Find(itemId) ?? run.Floor.ItemAt(run.Actor.At);
    }
}
