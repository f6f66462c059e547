using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

// This part of the class changes the whole party at once.
public sealed partial class GroundCharcterPartyEdit
{
    public void OnClickTogeterOrganization() => DialogPartyBulkEdit.OpenMembers(partyList_).Done(choice =>
    {
        if (choice == DialogPartyBulkEdit.RemoveMembers) SetRemovePartyCharacterAll();
        if (choice == DialogPartyBulkEdit.StrongestMembers) OnClickMemberOmakaseSet();
    });

    public void OnClickTogeterEquipment() => DialogPartyBulkEdit.OpenEquipment(partyList_).Done(choice =>
    {
        if (choice == DialogPartyBulkEdit.RemoveEquipment) CurPartyItemRemove();
        if (choice == DialogPartyBulkEdit.RemoveAllEquipment) PartyWarehouseRemoveAll();
        if (choice == DialogPartyBulkEdit.StrongestEquipment) SetOmakaseEqipeItem();
    });

    /// <summary>Asks the player, and then lets the game choose the strongest members and their equipment.</summary>
    public void OnClockAllOmakaseSet() => CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(TEAM_EDIT__DIALOG_OMAKASE_ALL)).Done(answer =>
    {
        if (answer == 0) Run(ChooseStrongest(TEAM_EDIT__DIALOG_OMAKASE_ALL_COMPLETE, withEquipment: true));
    });

    void OnClickMemberOmakaseSet() => Run(ChooseStrongest(TEAM_EDIT__DIALOG_BULK_MEMBER_COMPLETE, withEquipment: false));

    async Routine ChooseStrongest(MESSAGE_MD_COMMON notice, bool withEquipment)
    {
        // First bring home the characters whose stay in hospital is over, so that the game can choose them too.
        await HospitalLeave.DischargeRecovered();
        var partyBefore = partyList_.Copy();
        int chosenParty = Data.currentPrisetNo;
        var result = Data.SetupPartyUnitRecommended(chosenParty, dungeonIndex_);
        if (result != Const.ResultCode.NoError)
        {
            Data.ShowDialogMessageWindowForResultCode(result);
            return;
        }
        bool hasFailedToEquip = withEquipment && Data.SetupEquipItemRecommended(chosenParty, dungeonIndex_) != 0;
        // After a failure, the player has already been told the reason.
        ShowAndSave(partyBefore, hasFailedToEquip ? null : notice, "SE_MO_EQUIP", noticeIfUnchanged: TEAM_EDIT__DIALOG_STRONGEST_ALREADY);
    }

    void SetOmakaseEqipeItem()
    {
        var partyBefore = partyList_.Copy();
        if (Data.SetupEquipItemRecommended(Data.currentPrisetNo, dungeonIndex_) != 0) return;
        ShowAndSave(partyBefore, TEAM_EDIT__DIALOG_BULK_EQUIP_COMPLETE, "SE_MO_EQUIP", noticeIfUnchanged: TEAM_EDIT__DIALOG_STRONGEST_ALREADY);
    }

    void SetRemovePartyCharacterAll()
    {
        var partyBefore = partyList_.Copy();
        for (int slot = 0; slot < PartyUnit.MAX_MEMBER; slot++) Unit.SetRemovePartyCharacter(slot);
        ShowAndSave(partyBefore, TEAM_EDIT__DIALOG_BULK_MEMBER_COMPLETE, "SE_MO_EQUIP_REMOVE");
    }

    /// <summary>Shows the changed party, saves it, and then shows a notice.</summary>
    /// <param name="notice">The text that tells the player what was done; null for no notice.</param>
    /// <param name="noticeIfUnchanged">The text that replaces the notice if the party is the same as before.</param>
    void ShowAndSave(PartyList partyBefore, MESSAGE_MD_COMMON? notice, string sound, MESSAGE_MD_COMMON? noticeIfUnchanged = null)
    {
        mustReloadFigures = true;
        SoundSystem.Instance.PlaySe(sound);
        Refresh();
        bool isUnchanged = MemberAndItemIdsOf(partyBefore).SequenceEqual(MemberAndItemIdsOf(partyList_));
        // Replace the notice if the party is unchanged. If the caller wants no notice at all, there is nothing to replace.
        bool replacesNotice = isUnchanged && notice != null && noticeIfUnchanged != null;
        Run(SaveAndNotify(partyBefore, replacesNotice ? noticeIfUnchanged : notice));
    }

    /// <summary>Returns the ids of the members and of their equipment. If two parties return the same ids, they are equal.</summary>
    static IEnumerable<int> MemberAndItemIdsOf(PartyList party) => party.SelectMany(member => (int[])[member.GetUniqueId(), .. member.GetItemXidArray()]);

    async Routine SaveAndNotify(PartyList partyBefore, MESSAGE_MD_COMMON? notice)
    {
        await UiaData.Instance.SaveFinishedChanges();
        UiaData.Instance.SendLogDeckChange(Data.currentPrisetNo, partyBefore, partyList_);
        if (notice is { } text) ShowNotice(text);
    }
}
