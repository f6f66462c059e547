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
        if (answer == 0) Run(ChooseStrongest(TEAM_EDIT__DIALOG_OMAKASE_ALL_COMPLETE, withEquipment: true));
    });

    void OnClickMemberOmakaseSet() => Run(ChooseStrongest(TEAM_EDIT__DIALOG_BULK_MEMBER_COMPLETE, withEquipment: false));

    async Routine ChooseStrongest(MESSAGE_MD_COMMON notice, bool withEquipment)
    {
        // Whoever has got well while the player looked can go, too.
        await HospitalLeave.LetGo();
        var before = partyList_.Copy();
        if (Data.SetupPartyUnitRecommended(Data.currentPrisetNo, dungeonIndex_) is var refusal and not Const.ResultCode.NoError)
        {
            Data.ShowDialogMessageWindowForResultCode(refusal);
            return;
        }
        // The members have changed even if they cannot be equipped; the player then hears why.
        bool isDone = !withEquipment || Data.SetupEquipItemRecommended(Data.currentPrisetNo, dungeonIndex_) == 0;
        Finish(before, isDone ? notice : null, "SE_MO_EQUIP", TEAM_EDIT__DIALOG_STRONGEST_ALREADY);
    }

    void SetOmakaseEqipeItem()
    {
        var before = partyList_.Copy();
        if (Data.SetupEquipItemRecommended(Data.currentPrisetNo, dungeonIndex_) != 0) return;
        Finish(before, TEAM_EDIT__DIALOG_BULK_EQUIP_COMPLETE, "SE_MO_EQUIP", TEAM_EDIT__DIALOG_STRONGEST_ALREADY);
    }

    void SetRemovePartyCharacterAll()
    {
        var before = partyList_.Copy();
        for (int place = 0; place < PartyUnit.MAX_MEMBER; place++) Unit.SetRemovePartyCharacter(place);
        Finish(before, TEAM_EDIT__DIALOG_BULK_MEMBER_COMPLETE, "SE_MO_EQUIP_REMOVE");
    }

    /// <summary>Shows and keeps what has become of the party, and then says that it is done.</summary>
    /// <param name="whenSame">Takes the notice's place if the party is as it was.</param>
    void Finish(PartyList before, MESSAGE_MD_COMMON? notice, string sound, MESSAGE_MD_COMMON? whenSame = null)
    {
        modelUpDate_ = true;
        SoundSystem.Instance.PlaySe(sound);
        Refresh();
        bool isSame = LineUp(before).SequenceEqual(LineUp(partyList_));
        Run(KeepAndTell(before, notice != null && isSame ? whenSame ?? notice : notice));
    }

    /// <summary>Who stands where, and with what.</summary>
    static IEnumerable<int> LineUp(PartyList party) => party.SelectMany(member => (int[])[member.GetUniqueId(), .. member.GetItemXidArray()]);

    async Routine KeepAndTell(PartyList before, MESSAGE_MD_COMMON? notice)
    {
        await UiaData.Instance.KeepWhatIsDone();
        UiaData.Instance.SendLogDeckChange(Data.currentPrisetNo, before, partyList_);
        if (notice is { } text) Tell(text);
    }
}
