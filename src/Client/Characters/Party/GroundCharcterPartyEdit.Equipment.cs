using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

// This part of the class changes the equipment of the members.
public sealed partial class GroundCharcterPartyEdit
{
    /// <summary>The id of the character whose equipment the player is choosing; -1 before the first choice.</summary>
    int wearerId = -1;

    /// <summary>The last save of changed equipment, for which the screen waits when it opens again; null before the first change.</summary>
    Promise? lastEquipmentSave;

    /// <summary>Opens the item list for an equipment slot. If the character is away, the player is told this instead.</summary>
    /// <param name="type">The equipment slot: 0 for the weapon, 1 for the armour, 2 for the ring.</param>
    public void OpenItemSelectWindow(int type, int uniqueId)
    {
        var whereabouts = Data.GetPartyStatusFromUniqueId(uniqueId)?.GetPlayingStatus();
        if (whereabouts != PartyUnitPlayingStatus.OnGround)
        {
            GroundDispatchUtil.TellAbsence(whereabouts, TEAM_EDIT__WARNING_MEMBER_BUSY);
            return;
        }
        wearerId = uniqueId;
        // In the path of a screen, "?" and "&" both separate parameters.
        GroundMain.SetFrame($"menu/GroundItemList?mode=equip_party&target={type}?uniqueid={uniqueId}");
    }

    /// <summary>Puts the item on the character, and saves the game. The game core finds the slot by the kind of the item.</summary>
    void Equip(Item item, int characterId)
    {
        bool hasCharacter = characterId >= 1;
        if (!hasCharacter) return;
        var partyBefore = partyList_.Copy();
        int itemId = (int)item.XId;
        if (!Data.SetItemEquip(itemId, characterId, updateflag: true))
        {
            ShowWarning(TEAM_EDIT__WARNING_CANNOT_WEAR);
            return;
        }
        Refresh();
        lastEquipmentSave = UiaData.Instance.SaveGameDataJSONtoServer();
        // currentPrisetNo is the party that the player has chosen.
        UiaData.Instance.SendLogDeckChange(Data.currentPrisetNo, partyBefore, partyList_);
    }

    void CurPartyItemRemove()
    {
        if (Unit.PlayingStatus != PartyUnitPlayingStatus.OnGround) ShowNotice(TEAM_EDIT__DIALOG_WARNING_ABSENCE);
        else TakeOff(partyList_.Where(member => member.IsCharacterEnable()));
    }

    /// <summary>Takes off the equipment of all characters. Characters who are away keep theirs.</summary>
    void PartyWarehouseRemoveAll() => TakeOff(Data.GetPartyWarehouse());

    void TakeOff(IEnumerable<PartyStatus> members)
    {
        var partyBefore = partyList_.Copy();
        bool hasChanged = false;
        foreach (var member in members)
            if (TakeOffAllOf(member.GetUniqueId())) hasChanged = true;
        if (!hasChanged)
        {
            ShowNotice(TEAM_EDIT__DIALOG_BULK_EQUIP_NOTHING);
            return;
        }
        Data.UpdatePartyWarehouse(detail: true);
        // Tell the player if the removed items have made the warehouse too full, because no party can enter a dungeon then.
        var notice = Data.IsOverSizeItemWarehouse() ? TEAM_EDIT__DIALOG_BULK_EQUIP_REMOVED_OVER : TEAM_EDIT__DIALOG_BULK_EQUIP_REMOVED;
        ShowAndSave(partyBefore, notice, "SE_MO_EQUIP_REMOVE");
    }

    /// <summary>Takes off the equipment of one character.</summary>
    /// <returns>False if there was nothing to take off, or the game core has refused it.</returns>
    static bool TakeOffAllOf(int uniqueId)
    {
        const int NoItem = 0;
        bool hasChanged = false;
        foreach (var (slot, worn) in Data.GetItemEquipArray(uniqueId).Index())
        {
            bool isEmpty = worn.xid == 0;
            if (!isEmpty && Data.SetItemEquipCore(NoItem, uniqueId, slot)) hasChanged = true;
        }
        return hasChanged;
    }
}
