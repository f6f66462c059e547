/*
 * Runs the sort and filter functions on a few known items and on the roster, and checks how sort
 * options are saved and read back. Saved options live in two places: as instances in
 * SavedSortSettings and as text in KeyValueStore. SavedSortSettings is static, so it is cleared
 * before and after each test; otherwise one test's choices would reach the next. The sorting tests
 * begin with Option, which sets a known order, and then apply the change that the case describes.
 */
using Quorlane.Client;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Engine;
using Quorlane.GameCore;
using static Quorlane.Client.Ui.Sorting.SortOption;

namespace Quorlane.Tests;

/// <summary>Tests how lists are sorted and filtered, and how the device remembers the player's choices.</summary>
public sealed class SortingTests : GameDataTest
{
    const string Key = "SortOption.ItemStrengthBase";

    public SortingTests() => SavedSortSettings.Clear();

    public override void Dispose()
    {
        SavedSortSettings.Clear();
        base.Dispose();
    }

    /// <summary>
    /// The change runs last, so a case can override the ascending order and the key set here. What
    /// it leaves alone stays the same for all cases.
    /// </summary>
    static SortOption Option(Mode mode, Action<SortOption> change)
    {
        var option = GetSortOptionByMode(mode);
        option.SortOrder = SortOrder.Asc;
        option.CharacterSortKey = CharacterSortKey.Timestamp;
        change(option);
        return option;
    }

    /// <summary>
    /// An empty equipment filter with its "all" flag off still lets weapons, armor and rings
    /// through, but drops the potion and the stone. By falling level that leaves armor 7, gun 5,
    /// sword 2 and the ring, which has no level set. With a class chosen as well as potions, the
    /// armor and the ring drop out too.
    /// </summary>
    public static TheoryData<string, Action<SortOption>> ItemOrders => new()
    {
        { "sword armor gun ring potion stone", _ => { } },
        { "stone potion ring gun armor sword", opt => opt.SortOrder = SortOrder.Desc },
        { "armor gun sword ring", opt =>
        {
            opt.ItemSortKey = ItemSortKey.Level;
            opt.SortOrder = SortOrder.Desc;
            opt.HasAllEquipFileter = false;
            opt.EquipFilter = [];
        } },
        { "gun", opt =>
        {
            opt.ItemSortKey = ItemSortKey.Awake;
            opt.HasAllTzFileter = false;
            opt.TzFilter = [dg.terrain.Index.FOREST];
            opt.HasAllEquipFileter = false;
            opt.EquipFilter = [];
        } },
        { "sword potion", opt =>
        {
            opt.HasAllClassFileter = false;
            opt.ClassFilter = [dg.xclass.Index.FIGHTER];
            opt.HasAllEquipFileter = false;
            opt.EquipFilter = [EquipFilterType.POTION];
        } },
        { "sword armor potion stone", opt => { opt.HasAllRarityFileter = false; opt.RarityFilter = [2]; } },
    };

    [Theory]
    [MemberData(nameof(ItemOrders))]
    public void Items_come_as_the_player_wants_them(string expected, Action<SortOption> change)
    {
        string[] names = ["sword", "armor", "gun", "ring", "potion", "stone"];
        OwnedItem[] owned =
        [
            new() { Code = "FIGHTER_ARMS_02_00", Level = 2 }, new() { Code = "ARMOR_02_00", Level = 7, Limit = 10 },
            new() { Code = "GUNNER_ARMS_01_00", Level = 5, AwakeTerrain = "forest", AwakeSkill = "seal_edge_2" }, new() { Code = "RING_COUNTER_1" },
            new() { Code = "POTION_HEAL_1" }, new() { Code = "STONE_PEBBLE" },
        ];
        var items = new List<Item>();
        for (int i = 0; i < owned.Length; i++)
        {
            owned[i].Id = 3000 + i;
            EntryPoints.Core.Player.Items.Add(owned[i]);
            // Inserting at the front hands the items over in reverse, stone first, so the expected
            // order cannot come from leaving the list as it was.
            items.Insert(0, new());
            items[0].ReadBaseParameterByXid(owned[i].Id);
        }
        var option = Option(Mode.ItemSelect, opt => opt.ItemSortKey = ItemSortKey.Timestamp);
        change(option);
        Assert.Equal(expected, string.Join(' ', Sorting.SortAndFilterItem(items, option).Select(item => names[item.XId - 3000])));
    }

    [Fact]
    public void Characters_come_as_the_player_wants_them()
    {
        var people = Roster;
        Assert.Equal(people.OrderBy(who => who.GetUniqueId()), Sort(_ => { }));
        // Reversing the whole ascending order also turns the ties around: among equal hit points,
        // the higher SortNameNumber comes first.
        Assert.Equal(people.OrderBy(who => who.GetMaxHp()).ThenBy(who => who.SortNameNumber).Reverse(),
            Sort(opt => { opt.CharacterSortKey = CharacterSortKey.Hp; opt.SortOrder = SortOrder.Desc; }));
        // Sorting by this key must leave the roster in the order it came in.
        Assert.Equal(people, Sort(opt => opt.CharacterSortKey = CharacterSortKey.Count));
        Assert.Equal([people[0].classIndex], Sort(opt => { opt.HasAllClassFileter = false; opt.ClassFilter = [people[0].classIndex]; })
            .Select(who => who.classIndex).Distinct());

        List<Client.PartyStatus> Sort(Action<SortOption> change) =>
            Sorting.SortAndFilterCharacter(people, Option(Mode.CharacterSelect, change), null);
    }

    [Fact]
    public void The_device_remembers_an_order_for_each_list()
    {
        var first = GetSortOptionByMode(Mode.ItemStrengthBase);
        // As long as nothing is saved, each call builds a new option, so changing one does not
        // affect the next caller.
        Assert.NotSame(first, GetSortOptionByMode(Mode.ItemStrengthBase));
        Assert.Equal((ItemSortKey.Level, SortOrder.Desc, 8, dg.terrain.Index.NONE), (first.ItemSortKey, first.SortOrder, first.TzFilter!.Count, first.TzFilter[^1]));
        first.ItemSortKey = ItemSortKey.Attack;
        first.RarityFilter = [3];
        SaveSortOption(Mode.ItemStrengthBase, first);
        Assert.Same(first, GetSortOptionByMode(Mode.ItemStrengthBase));
        Assert.Equal(ItemSortKey.Category, GetSortOptionByMode(Mode.ItemEquip).ItemSortKey);

        // This drops only the instances in memory. The next call must rebuild the option from the
        // stored text, and then keep it.
        SavedSortSettings.Clear();
        var again = GetSortOptionByMode(Mode.ItemStrengthBase);
        Assert.Equal((ItemSortKey.Attack, 3), (again.ItemSortKey, again.RarityFilter!.Single()));
        Assert.Same(again, GetSortOptionByMode(Mode.ItemStrengthBase));

        // The instance in memory is not cleared here, yet the default returns: a remembered option
        // counts only while its text is in the store.
        KeyValueStore.Shared.Clear();
        Assert.Equal(ItemSortKey.Level, GetSortOptionByMode(Mode.ItemStrengthBase).ItemSortKey);
    }

    /// <summary>
    /// Both texts lead to the default and stay in the store untouched. The one with version 0 is
    /// passed over silently, while text that is not JSON reports one error.
    /// </summary>
    [Theory]
    [InlineData("{\"Version\":0,\"ItemSortKey\":6}")]
    [InlineData("what")]
    public void What_is_stored_and_cannot_be_used_stays_and_changes_nothing(string stored)
    {
        KeyValueStore.Shared.Set(Key, stored);
        Assert.Equal(ItemSortKey.Level, GetSortOptionByMode(Mode.ItemStrengthBase).ItemSortKey);
        Assert.Equal(stored, KeyValueStore.Shared.GetString(Key));
        Assert.Equal(stored == "what" ? 1 : 0, TakeErrors().Length);
    }
}
