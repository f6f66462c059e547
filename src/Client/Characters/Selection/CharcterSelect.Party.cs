using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Hub.CharacterSelectMode;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters;

// Filling a place of a party.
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

    /// <summary>Somebody who was to stand there before the player went on.</summary>
    void ShowCandidate(int id)
    {
        if (Data.GetPartyWarehouse().Find(who => who.GetUniqueId() == id) is { } who && RuleForParty(who) is { Reason: CharacterThumbnail.DisableStateType.None, Tap: { } show }) show();
    }

    /// <summary>Nobody goes twice, nor beside another of their kind. Members can change places, but not move to a free one.</summary>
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
