/*
 * Shows bag slots in their different states and three currency thumbnails, then taps one of each.
 * Open builds the layout and fills it from the player's warehouse, using Add for each slot. The
 * constructor's steps then work on those objects by name, such as Place0 and Jewels. Tapping a
 * slot stores the item's name in a field, which a later step checks.
 */
using System.Numerics;
using Quorlane.Client;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows the slots of the bag during a run, and amounts of premium currency.</summary>
sealed class BagIconsScene : PlayerScene
{
    string tapped = "";

    protected override void Open()
    {
        base.Open();
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <image style="header"><text style="header-title" text="冒険のかばん"/></image>
              <image name="Bag" style="panel" anchor="top wide" margin="16 0" height="400" at="0 -112"/>
              <image style="panel" anchor="top wide" margin="16 0" height="220" at="0 -536">
                <row anchor="fill" spacing="32" along="center" across="center">
                  <use name="Jewels" layout="menu/VestrelThumbnail"/>
                  <use name="Reward" layout="menu/VestrelThumbnail"><component type="VestrelThumbnail" shownumberyellow="yes" showname="no"/></use>
                  <use name="None" layout="menu/VestrelThumbnail"><component type="VestrelThumbnail" showdisable="yes" shownumber="no"/></use>
                </row>
              </image>
            </layout>
            """);
        var items = GameData.Instance.GetItemWarehouse();
        var gear = items.Where(item => item.IsEquipmentItem).ToArray();
        // The next three slots need at least three pieces of equipment in the warehouse: one
        // plain, one selected and one lost.
        Add(0, gear[0], _ => { });
        Add(1, gear[1], row => row.SelectionNumber = 1);
        Add(2, gear[2], row => row.Lost = true);
        var potion = items.First(item => item.IsConsumable);
        Add(3, potion, row => { row.IsStack = true; row.Sum = 12; });
        // The same potion as before, as a stack of 12, now with a selection number as well.
        Add(4, potion, row => { row.IsStack = true; row.Sum = 12; row.SelectionNumber = 3; });
        // An item without any data shows how an empty slot looks.
        Add(5, new(), _ => { });
        foreach (var (name, count) in new[] { ("Jewels", 1500), ("Reward", 30), ("None", 0) })
            Canvas.Find(name)!.Get<VestrelThumbnail>()!.Set(count, "Item_Gem_gold");
    }

    public BagIconsScene()
    {
        Wait(0.2f);
        Tap("Place0/Button");
        Check("it tells which item was tapped", () => tapped != "");
        Tap("Jewels");
        Until("the detail is open", () => Scenes.FindComponent<GroundItemDetailCraft>() != null);
        Tap("BackButton");
    }

    /// <summary>
    /// Builds one slot at a numbered place. The row is changed before the icon is drawn from it, so
    /// the change must not rely on the icon.
    /// </summary>
    void Add(int place, Item item, Action<ScrollListItem> change)
    {
        // Five slots make a row, centred on x = 0. Place 4 lies at (264, -96); place 5 begins the
        // second row at (-264, -276), as whole division gives 5 / 5 = 1.
        var row = new ScrollListItem { Obj = item, Scale = Vector3.One, Position = new(-264 + place % 5 * 132, -96 - place / 5 * 180, 0) };
        change(row);
        var icon = Layouts.Create("menu/ItemIcon", Canvas.Find("Bag")!);
        icon.Name = $"Place{place}";
        // The callback keeps the tapped item's name, so an item with an empty name would look as
        // if it was not tapped.
        icon.Get<ItemIconManager>()!.RedrawDungeon(row, Canvas.Find("Bag")!, chosen => tapped = chosen.Name, false, false, false);
        icon.Find("ItemListName")!.Get<Label>()!.Text = item.Name;
    }
}
