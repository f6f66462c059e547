/*
 * Feeds items, the warehouse and the bags with made-up answers of the game core, and checks what
 * the client derives from them. The constructor makes kind and number equal, so Read(31) yields an
 * item of kind 31 without any table. Tests of the warehouse and the bags add further answers
 * before they update from the core or write to it.
 */
using Quorlane.Client;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

public sealed class ItemModelTests : ModelTest
{
    const int Potion = 33, Recipe = 42;

    /// <summary>Lets the game core answer with items whose kind has the same number as the item.</summary>
    public ItemModelTests() => Tell(MsgV8.ReadItemDataInfoLite, index =>
        new KorvoItemDataInfoLite { index = (uint)index, kind = (byte)index, levelEnable = 1 });

    static Item Read(int index)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex(index);
        return item;
    }

    /// <summary>
    /// Ranges of kinds, with both ends included and a space between ranges, and the property that
    /// must hold for exactly these kinds.
    /// </summary>
    public static TheoryData<string, Func<Item, bool>> Kinds => new()
    {
        { "0-30", item => item.IsWeapon },
        { "31-31", item => item.IsArmor },
        { "1-32", item => item.IsEquipmentItem },
        { "33-50", item => item.IsGeneralColor },
        { "33-40", item => item.IsConsumableKind },
        { "41-49", item => item.IsOtherKind },
        { "44-50", item => item.IsGimmick },
        { "37-37", item => item.IsElement },
        { "41-41", item => item.IsWanted },
        { "42-42", item => item.IsCrystal },
        { "33-40 42-49", item => item.IsNoRarity },
        { "0-31 33-50", item => item.IsShowLevel() },
    };

    [Theory]
    [MemberData(nameof(Kinds))]
    public void Kinds_belong_together(string kinds, Func<Item, bool> belongs)
    {
        var ranges = kinds.Split(' ').Select(range => Array.ConvertAll(range.Split('-'), int.Parse));
        // Whole lists are compared, so one kind too many fails just like a missing one. "33-40
        // 42-49" becomes 33 to 40 and 42 to 49, out of the kinds 0 to 50. The ranges must be
        // written in rising order.
        Assert.Equal(ranges.SelectMany(ends => Enumerable.Range(ends[0], ends[1] - ends[0] + 1)), Enumerable.Range(0, 51).Where(kind => belongs(Read(kind))));
    }

    [Theory]
    [InlineData(0, 5, false)]
    [InlineData(5, 5, false)]
    [InlineData(6, 6, true)]
    public void Items_can_be_enhanced_to_a_limit(short stored, int shown, bool broken)
    {
        var item = new Item();
        item.ReadBaseParameter(new() { index = 1, maxLevel = stored });
        // A stored limit of 0 is shown as the usual 5. Only 6 lies above that, and so counts as a
        // broken limit.
        Assert.Equal((shown, broken), (item.MaxLevel, item.IsLimitBreak));
    }

    [Theory]
    [InlineData(Recipe, "\uF712ルビー", "ルビー")]
    [InlineData(Recipe, "\uF800ルビー", "\uF800ルビー")]
    [InlineData(Potion, "ルビー", "")]
    public void Each_crystal_has_a_name_of_its_own(byte kind, string name, string expected)
    {
        var marker = new KorvoItemSelectMarker { index = kind, kind = kind };
        name.CopyTo(marker.name);
        var item = new Item();
        item.ReadBaseParameter(marker);
        // Of the two leading characters tried here, U+F712 is cut off, while U+F800 stays part of
        // the name. The potion gets no name, although its marker carries one.
        Assert.Equal(expected, item.Name);
    }

    [Fact]
    public void An_item_that_is_not_there_changes_nothing()
    {
        var item = Read(1);
        item.Count = 4;
        // Nothing answers for the xid 77, and the empty marker below describes no item. Both reads
        // must leave the item as it was.
        item.ReadBaseParameterByXid(77);
        item.ReadBaseParameter(new());
        Assert.Equal((1, 4, 0u), ((int)item.Id, item.Count, item.XId));
    }

    [Fact]
    public void Titles_stand_in_the_place_of_items()
    {
        var title = new Item();
        title.ReadBaseParameterByXTitleIndex(31, 6);
        Assert.Equal((31u, 6, 0u), (title.UniqueId, title.SortId, title.XId));
        // As an item, 31 would be armour that shows its level. For a title the number must not be
        // taken as a kind.
        Assert.True(title.IsXTitle() && title.IsHomeItem && !title.LevelEnable && !title.IsShowLevel());
    }

    [Fact]
    public void The_warehouse_counts_items_of_a_kind_and_what_characters_wear()
    {
        // Three potions of one piece each, a crystal with a count of 12, and one weapon.
        TellAll<KorvoItemSelectMarker>(MsgV8.ReadItemWarehouseAll,
            Owned(1, Potion, 1), Owned(2, Potion, 1), Owned(3, Recipe, 12), Owned(4, 1, 1), Owned(5, Potion, 1));
        // Worn items come from a second list. The one with TempEquipFlag and the entry without an
        // XID must not reach the warehouse.
        TellAll<KorvoItemEquipXIDParameter>(MsgV8.ReadItemEquipXIDList,
            new() { XID = 6, ownerXID = 50, itemflag = ItemFlag.Blessed }, new() { XID = 7, ownerXID = 50, itemflag = ItemFlag.TempEquipFlag }, new());
        Tell(MsgV8.ReadItemAttr, xid => new KorvoItemAttrParameter { XID = (uint)xid, index = 1, kind = 1 });
        var warehouse = new ItemWarehouse();
        warehouse.UpdateFromNative();
        // The second update must replace the first result and not add to it.
        warehouse.UpdateFromNative();
        // Each potion shows 3, the number of its kind. The weapons 4 and 6 show 2, because the
        // worn one counts too. The crystal keeps its own count of 12.
        Assert.Equal("1:3 2:3 3:12 4:2 5:3 6:2", string.Join(' ', warehouse.Select(item => $"{item.XId}:{item.Count}")));
        Assert.Equal((50u, (uint)ItemFlag.Blessed), (warehouse.GetItem(6)!.OwnerXid, warehouse.GetItem(6)!.EquipFlags));
        Assert.Null(warehouse.GetItem(7));

        static KorvoItemSelectMarker Owned(uint xid, int kind, short count) => new() { xid = xid, index = (uint)kind, kind = (byte)kind, count = count };
    }

    [Fact]
    public void Bags_are_kept_by_the_core()
    {
        // Takes the place of the core's storage, with the number of the bag as the key.
        var kept = new Dictionary<int, KorvoItemBagSetElementParameter?[]>();
        Answers[MsgV8.WriteItemBagSet] = (in GameCore.Message message) =>
        {
            kept[message.Argument0] = message.ReadList<KorvoItemBagSetElementParameter>();
            return 0;
        };
        Answers[MsgV8.ReadItemBagSet] = (in GameCore.Message message) => message.AnswerList(kept[message.Argument0]) + kept[message.Argument0].Length;

        var bag = new ItemBagSet { Index = 3 };
        bag.AddItem(8, 1, 0);
        bag.AddItem(9, 2, 1);
        bag.AddItem(8, 1, 0);
        // 8 was packed twice. Removing it takes out only the first entry, so it is still contained
        // and now comes after 9. 10 was never packed, so its removal reports false.
        Assert.Equal((true, true, false), (bag.RemoveItem(8), bag.ContainsItem(8), bag.RemoveItem(10)));
        bag.UpdateBagSetToNative();
        // A second object with the same Index can know only what was written to the core.
        var other = new ItemBagSet { Index = 3 };
        other.UpdateBagSetFromNative();
        Assert.Equal([(9u, 2u, (byte)1), (8u, 1u, (byte)0)], other.Select(item => (item.XId, item.Index, item.NoUse)));

        // An empty bag has to be written and read like a full one, or the other object would keep
        // its two old items.
        bag.Clear();
        bag.UpdateBagSetToNative();
        other.UpdateBagSetFromNative();
        Assert.Empty(other);
    }
}
