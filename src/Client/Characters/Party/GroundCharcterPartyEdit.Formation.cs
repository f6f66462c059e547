using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

// Changes to the whole party at once.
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

    /// <summary>Leaves members and equipment to the game.</summary>
    public void OnClockAllOmakaseSet() => CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(TEAM_EDIT__DIALOG_OMAKASE_ALL)).Done(answer =>
    {
        if (answer != 0) return;
        var before = partyList_.Copy();
        Data.SetupPartyUnitRecommended(Data.currentPrisetNo, dungeonIndex_);
        // The members have changed even if they cannot be equipped; the player then hears why.
        bool isEquipped = Data.SetupEquipItemRecommended(Data.currentPrisetNo, dungeonIndex_) == 0;
        SoundSystem.Instance.PlaySe("SE_MO_EQUIP");
        Finish(before, isEquipped ? TEAM_EDIT__DIALOG_OMAKASE_ALL_COMPLETE : null, TEAM_EDIT__DIALOG_NOBODY_LEFT);
    });

    void OnClickMemberOmakaseSet()
    {
        var before = partyList_.Copy();
        Data.SetupPartyUnitRecommended(Data.currentPrisetNo, dungeonIndex_);
        SoundSystem.Instance.PlaySe("SE_MO_EQUIP");
        Finish(before, TEAM_EDIT__DIALOG_BULK_MEMBER_COMPLETE, TEAM_EDIT__DIALOG_NOBODY_LEFT);
    }

    void SetOmakaseEqipeItem()
    {
        var before = partyList_.Copy();
        if (Data.SetupEquipItemRecommended(Data.currentPrisetNo, dungeonIndex_) != 0) return;
        SoundSystem.Instance.PlaySe("SE_MO_EQUIP");
        Finish(before, TEAM_EDIT__DIALOG_BULK_EQUIP_COMPLETE);
    }

    void SetRemovePartyCharacterAll()
    {
        var before = partyList_.Copy();
        for (int place = 0; place < PartyUnit.MAX_MEMBER; place++) Unit.SetRemovePartyCharacter(place);
        SoundSystem.Instance.PlaySe("SE_MO_EQUIP_REMOVE");
        Finish(before, TEAM_EDIT__DIALOG_BULK_MEMBER_COMPLETE);
    }

    /// <summary>Shows and keeps what has become of the party, and then says that it is done.</summary>
    /// <param name="whenEmpty">Takes the notice's place if nobody could be chosen.</param>
    void Finish(PartyList before, MESSAGE_MD_COMMON? notice, MESSAGE_MD_COMMON? whenEmpty = null)
    {
        modelUpDate_ = true;
        Refresh();
        Run(KeepAndTell(before, Unit.GetMenberCount() == 0 ? whenEmpty ?? notice : notice));
    }

    async Routine KeepAndTell(PartyList before, MESSAGE_MD_COMMON? notice)
    {
        await UiaData.Instance.KeepWhatIsDone();
        UiaData.Instance.SendLogDeckChange(Data.currentPrisetNo, before, partyList_);
        if (notice is { } text) Tell(text);
    }
}
