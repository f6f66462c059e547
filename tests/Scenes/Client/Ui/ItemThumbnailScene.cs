/*
 * Shows one item icon for each state that ItemThumbnail can be given here, and opens the details
 * of some items. Equip puts three items into the new player, and Open loads them again by id
 * through Owned, while Kind makes items from the master table by their code. Add names the icons,
 * and the steps of the constructor find them by these names.
 */
using Quorlane.Client;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows item icons with everything that they can tell. A tap on an icon opens the item's details.</summary>
sealed class ItemThumbnailScene : PlayerScene
{
    /// <summary>
    /// The first id of the player's own items. The armor and the gun follow with 3001 and 3002.
    /// </summary>
    const int Sword = 3000;

    /// <summary>
    /// These items must be in the player's data before the icons are made, since Owned reads them
    /// from there by id.
    /// </summary>
    private protected override void Equip()
    {
        NewPlayer.Items.Add(new() { Id = Sword, Code = "FIGHTER_ARMS_02_00", Level = 4 });
        NewPlayer.Items.Add(new() { Id = Sword + 1, Code = "ARMOR_02_00", Level = 7, Limit = 10, IsLocked = true });
        NewPlayer.Items.Add(new() { Id = Sword + 2, Code = "GUNNER_ARMS_01_00", Level = 5, AwakeTerrain = "forest", AwakeSkill = "seal_edge_2" });
    }

    protected override void Open()
    {
        base.Open();
        ShowGrid("[M:IC45]持ち物");
        // The first member of the party serves as the owner of the worn and the absent item.
        var akari = GameData.Instance.GetPartyWarehouse()[0];
        Add("Sword", Owned(Sword), icon => icon.ShowDetailOnClick = true);
        Add("Armor", Owned(Sword + 1));
        Add("Gun", Owned(Sword + 2));
        Add("Worn", Owned(Sword), icon => icon.Owner = akari);
        Add("Ring", Kind("RING_COUNTER_1"));
        Add("Potion", Kind("POTION_HEAL_1", 12), icon => icon.ShowNumber = true);
        Add("Reward", Kind("ELEMENT_GEAR", 3), icon => { icon.ShowNumber = true; icon.ShowNumberYellow = true; });
        // Five are held and two of them chosen, so the icon has to deal with both numbers.
        Add("Chosen", Kind("FOOD_RICE_1", 5, chosen: 2), icon => { icon.ShowNumber = true; icon.Selected = true; });
        Add("Crystal", Kind("CRYSTAL_OF_AIM", 21));
        Add("Poster", Kind("POSTER_PIKO", 3), icon => icon.ShowNumber = true);
        Add("Cursor", Kind("SCROLL_MAP"), icon => icon.Active = true);
        Add("Disabled", Owned(Sword), icon => icon.Disable = true);
        Add("Away", Owned(Sword), icon => { icon.Owner = akari; icon.Disable = true; icon.Reason = "おでかけ中"; });
        Add("Price", Kind("WAND_FIRE", price: 1200), icon => icon.ShowPrice = true);
        Add("SoldOut", Kind("POTION_HEAL_1"), icon => icon.ShowOnAlert = true);
        Add("Recipe", Kind("FIGHTER_ARMS_03_00"), icon => icon.IsRecipe = true);
        Add("Polluted", Kind("ARMOR_01_00"), icon => icon.Status = ItemThumbnail.Stat.Osen);
        Add("Stored", Kind("STONE_PEBBLE"), icon => icon.ShowSouko = true);
        Add("Forbidden", Kind("STONE_PEBBLE"), icon => icon.ShowNoCarry = true);
        Add("Kept", Kind("POTION_HEAL_1"), icon => icon.ShowAILock = true);
        Add("Chained", Kind("ARMOR_01_00"), icon => icon.ShowUnreleasableImage = true);
        Add("Named", Kind("POTION_HEAL_1"), icon => icon.ShowName = true);
        Add("Covered", Kind("POTION_HEAL_1"), icon => icon.ShowOnName = true);
        // An item without any parameters tests the icon of an empty place.
        Add("Empty", new());
        Add("Unknown", Unknown());
    }

    public ItemThumbnailScene()
    {
        // Only this icon has ShowDetailOnClick. The details of the others are opened by a direct
        // call further down.
        Tap("Sword");
        Until("its detail is open", () => Scenes.FindComponent<GroundItemDetailCraft>() != null);
        Wait(0.2f);
        Look("detail");
        Tap("BackButton");
        Check("it has closed", () => Scenes.FindComponent<GroundItemDetailCraft>() == null);
        foreach (string name in (string[])["Gun", "Ring", "Poster", "Crystal"])
        {
            Do($"look at {name}", () => GroundItemDetailCraft.Open(new() { Param = new object?[] { Find(name).Get<ItemThumbnail>()!.Item, null } }));
            // The details exist before the screen is free again. The back key is pressed later, so
            // the wait covers the lock as well.
            Until("its detail is open", () => Scenes.FindComponent<GroundItemDetailCraft>() != null && !ScreenLocker.IsLocked);
            Wait(0.2f);
            Look($"detail of {name}");
            Do("close it", Player.PressBack);
        }
    }

    void Add(string name, Item item, Action<ItemThumbnail>? change = null)
    {
        var icon = new SceneObject(name, Canvas.Find("Grid")!).Add<ItemThumbnail>();
        // The settings come before the item, so the icon already knows what to show when the item
        // is assigned.
        change?.Invoke(icon);
        icon.Item = item;
    }

    static Item Owned(int id)
    {
        var item = new Item();
        item.ReadBaseParameterByXid(id);
        return item;
    }

    /// <summary>
    /// The code is turned into an index of the master table and must exist there. Count, selection
    /// and price are set after loading, on top of the base values.
    /// </summary>
    static Item Kind(string code, int count = 1, int chosen = 0, int price = 0)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex((int)GameCore.Data.MasterTables.Shared.Key<dg.item.Index>(code));
        item.Count = count;
        item.Select = chosen;
        item.Price = price;
        return item;
    }

    static Item Unknown()
    {
        // Starts from a valid potion, so the remaining parameters are usable, and then overwrites
        // it with values that belong to no real item.
        var item = Kind("POTION_HEAL_1");
        item.SetDebugInfo("？", 0, 1, 1, "", "Item_Nobody_knows", 0);
        return item;
    }
}
