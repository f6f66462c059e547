/*
 * Checks what an Item tells the screens after it was read from the master data, from an item the
 * player owns, or as a title. Small helpers build the Item, and Tell turns it into one line of
 * text that is easy to compare. The later tests change the player's own items first and then call
 * ReadAgain or RefreshWarehouse, because an Item or the warehouse shows such a change only after
 * reading.
 */
using Quorlane.Client;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.Tests;

/// <summary>Tests items as the screens show them.</summary>
public sealed class ItemTests : GameDataTest
{
    static uint Key(Type index, string code) => MasterTables.Shared.Key(index, code)!.Value;

    /// <summary>
    /// Reads the kind alone, with no owned item behind it, so the level stays at 1/5.
    /// </summary>
    static Item Kind(string code)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex((int)Key(typeof(dg.item.Index), code));
        return item;
    }

    /// <summary>
    /// The item must be added before it is read by its id, because an id that nobody owns leaves
    /// the Item as it was.
    /// </summary>
    static Item Own(OwnedItem owned)
    {
        EntryPoints.Core.Player.Items.Add(owned);
        var item = new Item();
        item.ReadBaseParameterByXid(owned.Id);
        return item;
    }

    static Item Title()
    {
        var item = new Item();
        item.ReadBaseParameterByXTitleIndex(2, 7);
        return item;
    }

    /// <summary>
    /// Gives name, icon, rarity, level/limit and then the traits that are true, in the order of the
    /// table. Moving a row in the table therefore changes the expected texts.
    /// </summary>
    static string Tell(Item item)
    {
        (string Name, bool IsTrue)[] traits =
        [
            ("weapon", item.IsWeapon), ("armor", item.IsArmor), ("equipment", item.IsEquipmentItem), ("levels", item.IsShowLevel()),
            ("broken", item.IsLimitBreak), ("consumable", item.IsConsumable), ("home", item.IsHomeItem), ("gimmick", item.IsGimmick),
            ("title", item.IsXTitle()), ("starless", item.IsNoRarity), ("locked", item.Lock), ("awake", item.UpperLevel > 0),
            ("strong", item.PhysicsAttack > 0), ("skilled", item.DefaultSkillIndexArray[0] != 0),
        ];
        string described = string.Join(' ', traits.Where(trait => trait.IsTrue).Select(trait => trait.Name));
        return $"{item.Name} {item.IconImage} {item.Rarity} {item.Level}/{item.MaxLevel} {described}";
    }

    /// <summary>
    /// Holds functions instead of items, because xUnit reads this list before it creates the test
    /// object, while Own needs the player of the running test. A new Item has an empty name and
    /// icon, hence the two leading spaces in the first text. The armour with level 6 and limit 10
    /// gives "6/10" and counts as broken.
    /// </summary>
    public static TheoryData<Func<Item>, string> Looks => new()
    {
        { () => new Item(), "  1 1/5 weapon levels" },
        { () => Kind("FIGHTER_ARMS_02_00"), "真鍮の大剣 Item_Sword_iron 2 1/5 weapon equipment levels strong" },
        { () => Kind("RING_COUNTER_1"), "お返しの指輪 Item_Ring_gold 3 1/5 equipment skilled" },
        { () => Kind("POTION_HEAL_1"), "いやしの薬 Item_Potion_Heal 1 1/5 consumable starless" },
        { () => Kind("ELEMENT_GEAR"), "真鍮の歯車 Ui_Item_Gear 1 1/5 consumable home starless" },
        { () => Kind("TRAP_SPIKE"), "とげ床 Item_Trap_Spike 0 1/5 gimmick starless" },
        { Title, "点灯夫 Item_Title 1 2/5 weapon home title" },
        {
            () => Own(new() { Id = 3000, Code = "ARMOR_01_00", Level = 6, Limit = 10, IsLocked = true }),
            "丈夫な制服 Item_Armor_bronze 1 6/10 armor equipment levels broken locked"
        },
        {
            () => Own(new() { Id = 3000, Code = "FIGHTER_ARMS_01_00", AwakeTerrain = "city", AwakeSkill = "seal_edge_2" }),
            "学生剣 Item_Sword_bronze 1 1/5 weapon equipment levels awake strong"
        },
    };

    [Theory]
    [MemberData(nameof(Looks))]
    public void Each_kind_of_item_shows_what_it_is(Func<Item> read, string expected) => Assert.Equal(expected, Tell(read()));

    [Fact]
    public void An_item_that_nobody_owns_changes_nothing()
    {
        // Starts from a filled Item, so that a failed read that cleared it would be noticed.
        var item = Kind("FIGHTER_ARMS_02_00");
        string before = Tell(item);
        item.ReadBaseParameterByXid(77);
        item.ReadBaseParameter(new());
        Assert.Equal(before, Tell(item));
    }

    [Fact]
    public void An_item_that_is_read_again_keeps_what_only_the_warehouse_knows()
    {
        var potions = Own(new() { Id = 3000, Code = "POTION_HEAL_1" });
        potions.Count = 5;
        potions.OwnerXid = 7;
        // The lock changes on the player's item, while Count and OwnerXid were set on the Item
        // alone. ReadAgain must fetch the first and keep the other two.
        EntryPoints.Core.Player.Items.Find(3000)!.IsLocked = true;
        potions.ReadAgain();
        Assert.Equal((5, 7u, true), (potions.Count, potions.OwnerXid, potions.Lock));
    }

    [Fact]
    public void Gear_shows_what_it_is_worth_and_its_skill_also_while_it_is_worn()
    {
        // Takes the gear in the first character's first slot and changes the player's own object.
        // The warehouse must still list it although it is worn.
        var sword = EntryPoints.Core.Player.Items.Find(Roster[0].GetItemXidArray()[0])!;
        sword.AwakeTerrain = "city";
        sword.AwakeSkill = "seal_edge_2";
        Data.RefreshWarehouse();
        var worn = Data.GetItemWarehouse().GetItem((uint)sword.Id)!;
        Assert.Equal((dg.skill.Index)Key(typeof(dg.skill.Index), "seal_edge_2"), worn.AwakeSkillIndex);
        Assert.True(worn.Price > 0);
    }

    /// <summary>If the player has several equal items, their number includes those that characters wear.</summary>
    [Fact]
    public void The_warehouse_counts_what_is_alike()
    {
        // One such sword is already worn, so this makes two. They stay separate entries, and each
        // shows the total of 2.
        EntryPoints.Core.Player.Items.Add(new() { Id = 3000, Code = "FIGHTER_ARMS_01_00" });
        Data.RefreshWarehouse();
        var swords = Data.GetItemWarehouse().Where(item => item.Id == (dg.item.Index)Key(typeof(dg.item.Index), "FIGHTER_ARMS_01_00")).ToArray();
        Assert.Equal([2, 2], swords.Select(item => item.Count));
        // The free sword comes first with owner 0, then the worn one with its wearer's id.
        Assert.Equal([0u, (uint)Roster.First(member => member.Name.StartsWith("アカリ")).GetUniqueId()], swords.Select(item => item.OwnerXid));
        Assert.True(swords[0].BookNum > 0 && swords[0].SortNameId > 0);
        Assert.Null(Data.GetItemWarehouse().GetItem(77));
    }
}
