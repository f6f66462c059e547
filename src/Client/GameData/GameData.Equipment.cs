using Quorlane.Client.Sound;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>Returns what a character wears: a weapon, armour and a ring, in this order.</summary>
    public KorvoItemSelectMarker[] GetItemEquipArray(int uniqueId)
    {
        var items = ABS_UTIL.NewArray<KorvoItemSelectMarker>(Const.GameData.ItemEquipMax);
        Send(MsgV8.ReadPartyItemEquip, callSite: 175, items, uniqueId);
        return items;
    }

    /// <summary>Puts an item on a character.</summary>
    /// <param name="updateflag">Whether to read the player's roster again afterwards.</param>
    public bool SetItemEquip(int itemXid, int uniqueId, bool updateflag) => ChangeEquip(itemXid, uniqueId, method: 0, updateflag, "SE_MO_EQUIP");

    /// <summary>Takes off what a character wears in a slot.</summary>
    /// <param name="method">The slot to clear, one of <see cref="ItemEquipMethod"/>.</param>
    /// <param name="updateflag">Whether to read the player's roster again afterwards.</param>
    public bool RemoveItemEquip(int uniqueId, int method, bool updateflag) =>
        ChangeEquip(itemXid: 0, uniqueId, method, updateflag, "SE_MO_EQUIP_REMOVE");

    public bool SetItemEquipCore(int itemXid, int uniqueId, int method) => 0 == Send(MsgV8.ModifyItemEquip, callSite: 176,
        new KorvoItemEquipParameter { itemXID = (uint)itemXid, partyXID = (uint)uniqueId, method = method });

    /// <summary>Returns the ids of the items that the character could wear in a slot instead of the current one.</summary>
    /// <param name="method">The slot, one of <see cref="ItemEquipMethod"/>.</param>
    public uint[] GetItemEquipEnableList(int uniqueId, int method) => Array.ConvertAll(
        ReadList<KorvoItemEquipEnableListParameter>(MsgV8.ReadItemEquipEnableList, callSite: 3234, Const.GameData.ItemWarehouseMax, uniqueId, method),
        item => item.itemXID);

    /// <summary>Returns the values that a character would have with an item; null if the character cannot wear the item.</summary>
    public KorvoCreatureAttrParameterOnGround? CheckItemEquip(int itemXid, int uniqueId, int method)
    {
        var question = new KorvoItemEquipParameter { itemXID = (uint)itemXid, partyXID = (uint)uniqueId, method = method };
        var valuesWithItem = new KorvoCreatureAttrParameterOnGround();
        int result = Send(MsgV8.CheckItemEquip, callSite: 93405, new object[] { question, valuesWithItem });
        return result == 0 ? valuesWithItem : null;
    }

    /// <summary>Reads the player's roster again, and returns the character that wears the item; null if none does.</summary>
    public PartyStatus? GetPartyStatusFromItemXid(dg.item.category.Index itemCategory, int itemXid)
    {
        UpdatePartyWarehouse(true);
        if (itemXid < 0 || itemCategory is < dg.item.category.Index.ARMS or > dg.item.category.Index.RING) return null;
        int slot = itemCategory - dg.item.category.Index.ARMS;
        return partyWarehouse_.Find(status => status.GetItemObjectArray()[slot]?.XId == (uint)itemXid);
    }

    bool ChangeEquip(int itemXid, int uniqueId, int method, bool readsRoster, string sound)
    {
        bool isChanged = SetItemEquipCore(itemXid, uniqueId, method);
        if (readsRoster) UpdatePartyWarehouse(true);
        SoundSystem.Instance.PlaySe(sound);
        return isChanged;
    }
}
