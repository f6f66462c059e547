using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Hub.CharacterSelectMode;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters;

// This part of the class chooses a character for a slot of the party.
public partial class CharcterSelect
{
    PartyUnit? partyUnit_;

    void ReadSlotToFill(FrameOption opt)
    {
        // PrisetId is the party, and MemberId is the slot that gets another character.
        partyUnit_ = Data.GetPartyUnit(opt.GetIntParam("PrisetId", 0))!;
        int memberId = Math.Clamp(opt.GetIntParam("MemberId", 0), 0, PartyUnit.MAX_MEMBER - 1);
        var members = partyUnit_.GetMemberPartyList(updateStatus: true);
        // Mark the members that have the same terrain as the dungeon.
        members.AllSetMatchDungeon(dungeonIndex_);
        targetCharacter = members[memberId];
        StatusHeader.Init(partyUnit_, memberId, targetCharacter, dungeonIndex_, whenChanged: ShowChoice);
    }

    /// <summary>Shows the character that the player had chosen before he left the screen, if it can still take the slot.</summary>
    void RestoreChosenMember(int id)
    {
        var character = Data.GetPartyWarehouse().Find(owned => owned.GetUniqueId() == id);
        if (character == null) return;
        var rule = RuleForParty(character);
        if (rule.Reason == CharacterThumbnail.DisableStateType.None) rule.Tap?.Invoke();
    }

    /// <summary>Returns what a tap on a character does. Members can swap their slots, but cannot move to an empty one.</summary>
    TapRule RuleForParty(PartyStatus character)
    {
        bool isMaterial = character.GetCompositType() != COMPOSIT_TYPE_NORMAL;
        if (isMaterial) return TapRule.Refuse(MESSAGE_MD_COMMON.CHARCTER_SELECT_BASE_BORAD__REFUSED_MATERIAL);
        var members = partyUnit_!.GetMemberPartyList(updateStatus: false);
        int currentSlot = members.FindIndex(member => member.GetUniqueId() == character.GetUniqueId());
        bool isMember = currentSlot >= 0;
        // targetCharacter is the member who has the slot so far. The chosen character will take this slot.
        var memberToReplace = targetCharacter;
        bool isSlotEmpty = !memberToReplace.IsCharacterEnable();
        // "Organization" means that the character is already in the party.
        if (isMember && isSlotEmpty) return TapRule.Disable(CharacterThumbnail.DisableStateType.Organization);
        var otherMembers = members.Where(member => member.IsCharacterEnable() && member.GetUniqueId() != character.GetUniqueId());
        bool hasTwin = otherMembers.Any(member => IsSamePerson(member, character));
        bool replacesTwin = IsSamePerson(memberToReplace, character);
        // The party cannot have the same person twice, not even in two forms.
        if (hasTwin && !replacesTwin) return TapRule.Refuse(MESSAGE_MD_COMMON.CHARCTER_SELECT_BASE_BORAD__REFUSED_TWIN);
        // Show the character as the choice. When the player confirms it, a member from another slot swaps places with memberToReplace.
        return TapRule.To(() => StatusHeader.SetParameter(character, changeMemberId: currentSlot));
    }

    static bool IsSamePerson(PartyStatus one, PartyStatus other) => one.DegenerateCreatureIndex == other.DegenerateCreatureIndex;
}
