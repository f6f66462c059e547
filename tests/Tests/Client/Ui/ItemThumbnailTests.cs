/*
 * Checks the marks and words on item icons and what a tap on such an icon does. `Find` builds an
 * item from a code, either from the master tables or as a piece that the player owns, and the icon
 * draws itself from it. The expected strings have the marks before the bar and the words after it.
 */
using Quorlane.Client;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.Tests;

public sealed class ItemThumbnailTests : ThumbnailTest
{
    /// <summary>
    /// Each case has the item's code, the expected reading and the settings of the icon. Level and
    /// lock can be switched off, and a chosen item shows its stock and the chosen number, "/12 2",
    /// in place of "x12".
    /// </summary>
    public static TheoryData<string, string, Action<ItemThumbnail>> Cases => new()
    {
        { "FIGHTER_ARMS_02_00", "Star_Normal_02 Kind_FIGHTER_ARMS | Lv 1/ 5", _ => { } },
        { "broken", "Star_LimitBreak_02 Lock | Lv 7/10", _ => { } },
        { "broken", "Star_LimitBreak_02 | ", icon => { icon.NotShowLock = true; icon.ShowLevel = false; } },
        { "awake", "Star_Awakening_01 Area_FOREST Kind_GUNNER_ARMS | Lv 5/ 5", _ => { } },
        { "RING_HP_1", "Star_Normal_02 | ", _ => { } },
        { "POTION_HEAL_1", " | x12", icon => icon.ShowNumber = true },
        { "POTION_HEAL_1", "Plate | /12 2", icon => { icon.ShowNumber = true; icon.Selected = true; } },
        { "POTION_HEAL_1", " | <color=#fecc45>x12</color>", icon => { icon.ShowNumber = true; icon.ShowNumberYellow = true; } },
        { "ELEMENT_GEAR", "Star_Normal_01 | ", _ => { } },
        { "", " | ", icon => icon.ShowCheckMark = true },
    };

    [Theory]
    [MemberData(nameof(Cases))]
    public void An_item_shows_its_marks_and_words(string code, string expected, Action<ItemThumbnail> change)
    {
        var icon = new SceneObject("Icon").Add<ItemThumbnail>();
        // The settings come before the item, so they are already in force when the item is set.
        change(icon);
        icon.Item = Find(code);
        Assert.Equal(expected, Read(icon));
    }

    /// <summary>If a screen has no other use for a tap on an item, the tap must show the item's details.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_tap_that_is_there_for_nothing_else_shows_what_it_is(bool isForMore)
    {
        bool isTaken = false;
        var icon = new SceneObject("Icon").Add<ItemThumbnail>();
        icon.Item = Find("POTION_HEAL_1");
        // A handler is added in one of the two cases. The details must open exactly when there is
        // none.
        if (isForMore) icon.OnClick.Add(() => isTaken = true);
        icon.Get<AppButton>()!.Click.Invoke();
        // The details do not appear within the click itself, so a few frames pass before the
        // search.
        Frames(3);
        Assert.Equal((isForMore, !isForMore), (isTaken, Scenes.FindComponent<GroundItemDetailCraft>() != null));
    }

    /// <summary>
    /// Makes an item for a code. "broken" and "awake" stand for owned pieces with a level, a lock
    /// or an awakened terrain, any other code is looked up in the master tables, and an empty code
    /// leaves the item blank.
    /// </summary>
    static Item Find(string code)
    {
        var item = new Item();
        OwnedItem? owned = code switch
        {
            "broken" => new() { Id = 3000, Code = "ARMOR_02_00", Level = 7, Limit = 10, IsLocked = true },
            "awake" => new() { Id = 3000, Code = "GUNNER_ARMS_01_00", Level = 5, AwakeTerrain = "forest", AwakeSkill = "seal_edge_2" },
            _ => null,
        };
        if (owned != null)
        {
            // The piece must be among the player's items first, because the next call finds it
            // there by its identifier.
            EntryPoints.Core.Player.Items.Add(owned);
            item.ReadBaseParameterByXid(owned.Id);
        }
        else if (code != "") item.ReadBaseParameterByIndex((int)MasterTables.Shared.Key<dg.item.Index>(code));
        // Consumables get a stock of 12 with 2 chosen, which the cases show as "x12" or "/12 2".
        if (item.IsConsumable)
        {
            item.Count = 12;
            item.Select = 2;
        }
        return item;
    }
}
