using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

public sealed partial class GroundCharcterPartyEdit
{
    /// <summary>Whose equipment the player is choosing.</summary>
    int targetEquipmentUniqueId_ = -1;

    /// <summary>The screen waits for this when the player comes back with an item.</summary>
    Promise? equipSave;

    /// <param name="type">The place: weapon, armour or ring.</param>
    public void OpenItemSelectWindow(int type, int uniqueId)
    {
        if (Data.GetPartyStatusFromUniqueId(uniqueId)?.GetPlayingStatus() is not PartyUnitPlayingStatus.OnGround and var where)
        {
            GroundDispatchUtil.TellAbsence(where, TEAM_EDIT__WARNING_MEMBER_BUSY);
            return;
        }
        targetEquipmentUniqueId_ = uniqueId;
        GroundMain.SetFrame($"menu/GroundItemList?mode=equip_party&target={type}?uniqueid={uniqueId}");
    }

    /// <summary>The game core knows the place of each kind of item.</summary>
    void Equip(Item item, int uniqueId)
    {
        if (uniqueId < 1) return;
        var before = partyList_.Copy();
        if (!Data.SetItemEquip((int)item.XId, uniqueId, updateflag: true))
        {
            Warn(TEAM_EDIT__WARNING_CANNOT_WEAR);
            return;
        }
        Refresh();
        equipSave = UiaData.Instance.SaveGameDataJSONtoServer();
        UiaData.Instance.SendLogDeckChange(Data.currentPrisetNo, before, partyList_);
    }

    void CurPartyItemRemove()
    {
        if (Unit.PlayingStatus != PartyUnitPlayingStatus.OnGround) Tell(TEAM_EDIT__DIALOG_WARNING_ABSENCE);
        else TakeOff(partyList_.Where(member => member.IsCharacterEnable()));
    }

    /// <summary>Those who are out keep theirs.</summary>
    void PartyWarehouseRemoveAll() => TakeOff(Data.GetPartyWarehouse());

    void TakeOff(IEnumerable<PartyStatus> members)
    {
        var before = partyList_.Copy();
        bool isDone = false;
        foreach (int member in members.Select(member => member.GetUniqueId()))
            foreach (var (place, worn) in Data.GetItemEquipArray(member).Index()) isDone |= worn.xid != 0 && Data.SetItemEquipCore(0, member, place);
        if (!isDone)
        {
            Tell(TEAM_EDIT__DIALOG_BULK_EQUIP_NOTHING);
            return;
        }
        Data.UpdatePartyWarehouse(true);
        // Nobody can set out then.
        Finish(before, Data.IsOverSizeItemWarehouse() ? TEAM_EDIT__DIALOG_BULK_EQUIP_REMOVED_OVER : TEAM_EDIT__DIALOG_BULK_EQUIP_REMOVED, "SE_MO_EQUIP_REMOVE");
    }
}
