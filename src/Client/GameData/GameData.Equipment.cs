using Quorlane.Client.Sound;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>What a character wears: a weapon, armour and a ring.</summary>
    public KorvoItemSelectMarker[] GetItemEquipArray(int uniqueId)
    {
        var items = ABS_UTIL.NewArray<KorvoItemSelectMarker>(Const.GameData.ItemEquipMax);
        Send(MsgV8.ReadPartyItemEquip, 175, items, uniqueId);
        return items;
    }

    /// <param name="updateflag">Reads the whole roster again.</param>
    public bool SetItemEquip(int itemXid, int uniqueId, bool updateflag) => ChangeEquip(itemXid, uniqueId, 0, updateflag, "SE_MO_EQUIP");

    /// <param name="method">The place that is cleared, one of <see cref="ItemEquipMethod"/>.</param>
    /// <param name="updateflag">Reads the whole roster again.</param>
    public bool RemoveItemEquip(int uniqueId, int method, bool updateflag) => ChangeEquip(0, uniqueId, method, updateflag, "SE_MO_EQUIP_REMOVE");

    public bool SetItemEquipCore(int itemXid, int uniqueId, int method) => 0 == Send(MsgV8.ModifyItemEquip, 176,
        new KorvoItemEquipParameter { itemXID = (uint)itemXid, partyXID = (uint)uniqueId, method = method });

    /// <summary>What a character could wear at a place instead of what is there.</summary>
    /// <param name="method">One of <see cref="ItemEquipMethod"/>.</param>
    public uint[] GetItemEquipEnableList(int uniqueId, int method) => Array.ConvertAll(
        ReadList<KorvoItemEquipEnableListParameter>(MsgV8.ReadItemEquipEnableList, 3234, Const.GameData.ItemWarehouseMax, uniqueId, method), item => item.itemXID);

    /// <returns>The character as it would be with the item; none when it cannot wear it.</returns>
    public KorvoCreatureAttrParameterOnGround? CheckItemEquip(int itemXid, int uniqueId, int method)
    {
        var wish = new KorvoItemEquipParameter { itemXID = (uint)itemXid, partyXID = (uint)uniqueId, method = method };
        var then = new KorvoCreatureAttrParameterOnGround();
        return Send(MsgV8.CheckItemEquip, 93405, new object[] { wish, then }) == 0 ? then : null;
    }

    /// <summary>Who wears the item. The roster is read again for it.</summary>
    public PartyStatus? GetPartyStatusFromItemXid(dg.item.category.Index itemCategory, int itemXid)
    {
        UpdatePartyWarehouse(true);
        if (itemXid < 0 || itemCategory is < dg.item.category.Index.ARMS or > dg.item.category.Index.RING) return null;
        int place = itemCategory - dg.item.category.Index.ARMS;
        return partyWarehouse_.Find(status => status.GetItemObjectArray()[place]?.XId == (uint)itemXid);
    }

    bool ChangeEquip(int itemXid, int uniqueId, int method, bool update, string sound)
    {
        bool done = SetItemEquipCore(itemXid, uniqueId, method);
        if (update) UpdatePartyWarehouse(true);
        SoundSystem.Instance.PlaySe(sound);
        return done;
    }
}
