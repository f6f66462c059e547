namespace Quorlane.Client;

public sealed partial class PartyStatus
{
    /// <summary>The index of the slot for the weapon.</summary>
    const int Weapon = 0;
    /// <summary>The index of the slot for the ring. The armour has the slot 1.</summary>
    const int Ring = 2;
    /// <summary>The number of equipment slots.</summary>
    const int EquipMax = Const.GameData.ItemEquipMax;

    /// <summary>The value of XId for items that belong to other players.</summary>
    const uint Foreign = uint.MaxValue;

    int[] itemEquipXidArray_ = new int[EquipMax];
    Item?[] itemEquipObjectArray_ = new Item?[EquipMax];

    public int[] GetItemXidArray() => itemEquipXidArray_;
    public Item?[] GetItemObjectArray() => itemEquipObjectArray_;

    // The symbols of the 3D models for the weapon and the shield; 0 for none.
    public uint ItemEquipWeaponSymbol { get; set; }
    public uint ItemEquipShieldSymbol { get; set; }

    public bool IsEnableEquipAccessoryFlag { get; set; }

    /// <summary>Reads the equipment of one of the player's characters.</summary>
    /// <param name="ignoresAwakening">Whether to ignore the terrain that an item got when it was awakened, and use the usual one of its kind.</param>
    void ReadEquipment(bool ignoresAwakening = false)
    {
        ClearEquipment();
        var equippedItems = GameData.Instance.GetItemEquipArray(uniqueId_);
        for (int i = 0; i < EquipMax; i++)
        {
            itemEquipXidArray_[i] = (int)equippedItems[i].xid;
            if (itemEquipXidArray_[i] < 1) continue;
            var item = new Item();
            itemEquipObjectArray_[i] = item;
            item.ReadBaseParameter(equippedItems[i]);
            if (i == Weapon) ReadWeaponSymbols(item);
            // Skip the comparison of terrains, because rings have none.
            if (i == Ring) continue;
            // An awakened item has a terrain of its own: TerrainIndex. It can differ from the usual terrain of its kind.
            var terrain = ignoresAwakening ? (dg.terrain.Index)GameData.Instance.ReadItemDataInfo(item.Id).Terrain : item.TerrainIndex;
            MarkIfTerrainFitsCharacter(item, terrain);
        }
    }

    /// <summary>Fills the equipment slots with the items of another player's character.</summary>
    public void readFromKorvoItemSelectMarkers(KorvoItemSelectMarker[] items)
    {
        ClearEquipment();
        for (int i = 0; i < items.Length; i++)
        {
            itemEquipXidArray_[i] = (int)items[i].xid;
            var item = new Item();
            itemEquipObjectArray_[i] = item;
            bool isSlotEmpty = items[i].index == 0;
            if (isSlotEmpty) continue;
            item.ReadBaseParameter(items[i]);
            // Replace the real id of the other player's item, because one of this player's own items could have the same id.
            item.XId = Foreign;
            if (i == Weapon) ReadWeaponSymbols(item);
            MarkIfTerrainFitsCharacter(item, item.TerrainIndex);
        }
    }

    /// <summary>Updates the marks of the pieces of equipment that belong to the same terrain as the character.</summary>
    public void UpdateMatchItem()
    {
        foreach (var item in itemEquipObjectArray_)
            if (item != null) MarkIfTerrainFitsCharacter(item, item.TerrainIndex);
    }

    void ClearEquipment()
    {
        Array.Clear(itemEquipObjectArray_);
        ItemEquipWeaponSymbol = 0;
        ItemEquipShieldSymbol = 0;
        IsBestMatchEquip = false;
    }

    void ReadWeaponSymbols(Item item)
    {
        var row = GameData.Instance.ReadItemDataInfo(item.Id);
        ItemEquipWeaponSymbol = row.GfxEquipSymbol;
        ItemEquipShieldSymbol = row.GfxShieldSymbol;
    }

    void MarkIfTerrainFitsCharacter(Item item, dg.terrain.Index terrain)
    {
        item.IsBestMatchEquip = item.KindIndex != dg.item.kind.Index.NONE && terrain == Terrain;
        IsBestMatchEquip |= item.IsBestMatchEquip;
    }
}
