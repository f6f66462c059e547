using Kind = Quorlane.Records.dg.item.kind.Index;

namespace Quorlane.Client.Dungeon;

/// <summary>Creates the items that lists show, from the record of the bag that the game core sends.</summary>
static class BagItems
{
    /// <summary>The value of <see cref="Item.SortId"/> that marks the item under the leader's feet.</summary>
    public const int Underfoot = -1;

    /// <summary>Returns the items of the bag, without the empty slots at its end.</summary>
    public static IEnumerable<Item> ItemsOf(KorvoDoreoMenuParameter bag)
    {
        const int MaxSlots = KorvoDoreoMenuParameter.IC;
        int size = Math.Min((int)bag.BagUsefulSize, MaxSlots);
        for (int slot = 0; slot < size && bag.itemXID[slot] != 0; slot++)
        {
            var item = CreateItem(bag.itemXID[slot], bag.itemIndex[slot], KorvoV8.GetStringByKorvoCharArray(bag.itemName, slot));
            item.Count = bag.itemCount[slot];
            item.Price = bag.itemPrice[slot];
            item.DungeonFlags = bag.itemFlag[slot];
            if (bag.itemSortKey[slot] > 0) item.SortId = bag.itemSortKey[slot];
            yield return item;
        }
    }

    public static Item? UnderfootOf(KorvoDoreoMenuParameter bag)
    {
        if (bag.footItemXID == 0) return null;
        var item = CreateItem(bag.footItemXID, bag.footItemIndex, GameData.KorvoCharToString(bag.footItemName));
        item.Count = bag.footItemCount;
        item.Price = bag.footItemPrice;
        item.DungeonFlags = bag.footItemFlag;
        item.SortId = Underfoot;
        return item;
    }

    /// <summary>Returns the item that the player improves by merging other items into it. He chooses these other items from the bag.</summary>
    public static Item BaseItemOf(KorvoDoreoMenuParameter choice)
    {
        var item = CreateItem(choice.useItemXID, choice.useItemIndex, GameData.KorvoCharToString(choice.useItemName));
        item.Count = choice.useItemCount;
        item.Price = choice.useItemPrice;
        item.DungeonFlags = choice.useItemFlag;
        return item;
    }

    public static bool Passes(this DungeonItemList2Manager.FilterMode filter, Item item) => filter switch
    {
        DungeonItemList2Manager.FilterMode.Potion => item.KindIndex is Kind.POTION or Kind.FOOD or Kind.MEAT,
        DungeonItemList2Manager.FilterMode.Wand => item.KindIndex is Kind.WAND or Kind.SCROLL or Kind.STONE,
        DungeonItemList2Manager.FilterMode.Other =>
            item.KindIndex is not (Kind.POTION or Kind.FOOD or Kind.MEAT or Kind.WAND or Kind.SCROLL or Kind.STONE),
        DungeonItemList2Manager.FilterMode.Shop => item.Price > 0,
        _ => true,
    };

    /// <summary>Returns an item with the given name, because items that are not identified have other names than in the tables.</summary>
    static Item CreateItem(uint xid, uint index, string name)
    {
        var item = new Item();
        item.UpdateFromNative((dg.item.Index)index);
        item.XId = xid;
        item.Name = name;
        return item;
    }
}
