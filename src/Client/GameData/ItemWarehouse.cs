using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

/// <summary>All items that the player owns, including those that characters wear.</summary>
public sealed class ItemWarehouse : ItemPack
{
    const int EquippedMax = 2440;

    /// <summary>How many items of each kind this list contains.</summary>
    readonly Dictionary<dg.item.Index, int> itemCountDict = [];

    public Item? GetItem(uint xid) => Find(item => item.XId == xid);

    public void UpdateFromNative()
    {
        Clear();
        itemCountDict.Clear();
        // Each callSite is a number that only tells the game core which code has sent the message.
        foreach (var marker in GameData.ReadList<KorvoItemSelectMarker>(MsgV8.ReadItemWarehouseAll, callSite: 208, Const.GameData.ItemWarehouseMax))
        {
            var item = new Item();
            item.ReadBaseParameter(marker);
            AddCounted(item);
        }
        AddEquippedItems();
        // Set the Count of each item to the number of items of its kind. The Count of a crystal is its level, so leave it as it is.
        foreach (var item in this)
            if (!item.IsCrystal) item.Count = itemCountDict[item.Id];
    }

    /// <summary>Adds the equipped items, because the game core's list of the warehouse does not contain them.</summary>
    void AddEquippedItems()
    {
        // The callSite is a number that only tells the game core which code has sent the message.
        foreach (var worn in GameData.ReadList<KorvoItemEquipXIDParameter>(MsgV8.ReadItemEquipXIDList, callSite: 2323, EquippedMax))
        {
            bool isTemporary = (worn.itemflag & ItemFlag.TempEquipFlag) != 0;
            if (worn.XID == 0 || isTemporary) continue;
            var item = new Item();
            item.ReadBaseParameterLiteByXid((int)worn.XID);
            item.EquipFlags = worn.itemflag;
            item.OwnerXid = worn.ownerXID;
            AddCounted(item);
        }
    }

    void AddCounted(Item item)
    {
        Add(item);
        itemCountDict[item.Id] = itemCountDict.GetValueOrDefault(item.Id) + 1;
    }
}
