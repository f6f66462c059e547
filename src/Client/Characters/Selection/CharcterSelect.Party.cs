using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Hub.CharacterSelectMode;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters;

// This part of the class chooses a character for a place in the party.
public partial class CharcterSelect
{
    PartyUnit? partyUnit_;

    void StartUpPartyEditMode(FrameOption opt)
    {
        if (characterSelectMode_ != SelectTypePartyEdit) return;
        partyUnit_ = Data.GetPartyUnit(opt.GetIntParam("PrisetId", 0))!;
        int memberId = Math.Clamp(opt.GetIntParam("MemberId", 0), 0, PartyUnit.MAX_MEMBER - 1);
        var members = partyUnit_.GetMemberPartyList(true);
        members.AllSetMatchDungeon(dungeonIndex_);
        choosingStatus_ = members[memberId];
        StatusHeader.Init(partyUnit_, memberId, choosingStatus_, dungeonIndex_, ShowPicks);
    }

    /// <summary>Shows the character that the player had chosen before he left the screen, if it can still take the place.</summary>
    void ShowCandidate(int id)
    {
        if (Data.GetPartyWarehouse().Find(who => who.GetUniqueId() == id) is { } who && RuleForParty(who) is { Reason: CharacterThumbnail.DisableStateType.None, Tap: { } show }) show();
    }

    /// <summary>
    /// Returns what a tap on a character does. The party cannot have the same character twice, not even in its awakened form. Members can swap their
    /// places, but cannot move to an empty one.
    /// </summary>
    TapRule RuleForParty(PartyStatus who)
    {
        if (who.GetCompositType() != COMPOSIT_TYPE_NORMAL) return TapRule.Refuse(MESSAGE_MD_COMMON.CHARCTER_SELECT_BASE_BORAD__REFUSED_MATERIAL);
        var members = partyUnit_!.GetMemberPartyList(false);
        int place = members.FindIndex(member => member.GetUniqueId() == who.GetUniqueId());
        if (place >= 0 && !choosingStatus_.IsCharacterEnable()) return CharacterThumbnail.DisableStateType.Organization;
        bool hasTwin = members.Any(member => member.IsCharacterEnable() && member.GetUniqueId() != who.GetUniqueId() && IsSameForm(member, who));
        if (hasTwin && !IsSameForm(choosingStatus_, who)) return TapRule.Refuse(MESSAGE_MD_COMMON.CHARCTER_SELECT_BASE_BORAD__REFUSED_TWIN);
        return TapRule.To(() => StatusHeader.SetParameter(who, place));
    }

    static bool IsSameForm(PartyStatus one, PartyStatus other) => one.DegenerateCreatureIndex == other.DegenerateCreatureIndex;
}
