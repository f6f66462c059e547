/*
 * Opens the detail window for items from different sources: owned ones, ones known from the
 * tables, a friend's and a title. Equip puts three items into the new player, and Open refreshes
 * the warehouse so that Owned can find them by id. See then takes one item at a time through
 * opening, looking, reading, the check of the lock and closing.
 */
using Quorlane.Client;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows all details of an item over another screen.</summary>
sealed class ItemDetailScene : PlayerScene
{
    const int Sword = 4001, Potion = 4002, Crystal = 4003;

    /// <summary>
    /// The effect text of the item seen last. The step "read" in See writes it, so a check of it
    /// must stand right after the See it belongs to.
    /// </summary>
    string text = "";

    private protected override void Equip()
    {
        NewPlayer.Items.Add(new() { Id = Sword, Code = "FIGHTER_ARMS_01_00", Level = 3, AwakeTerrain = "forest", AwakeSkill = "seal_edge_3" });
        NewPlayer.Items.Add(new() { Id = Potion, Code = "POTION_HEAL_1" });
        NewPlayer.Items.Add(new() { Id = Crystal, Code = "CRYSTAL_OF_CALM", Count = 10 });
    }

    protected override void Open()
    {
        base.Open();
        // The items were added to the player directly, and GetItemWarehouse is filled from there
        // only by this refresh.
        GameData.Instance.RefreshWarehouse();
        Show("""<layout anchor="fill"><use layout="ground/Backdrop"/></layout>""");
    }

    public ItemDetailScene()
    {
        See("an awakened sword", () => Owned(Sword), canBeLocked: true);
        See("a potion", () => Owned(Potion), canBeLocked: false);
        See("a crystal", () => Owned(Crystal), canBeLocked: true);
        See("a material", () => Known("ELEMENT_AMBER"), canBeLocked: false);
        Check("it tells where it comes from", () => text.Contains('\n'));
        See("a weapon against animals", () => Known("COOK_ARMS_02_00"), canBeLocked: false);
        See("a wanted person", () => Known("POSTER_PIKO"), canBeLocked: false);
        See("a friend's sword", Foreign, canBeLocked: false);
        See("a title", Title, canBeLocked: false);
    }

    /// <summary>
    /// The item is made by a function because it needs game data that is there when the step runs,
    /// not when the scene is constructed.
    /// </summary>
    void See(string name, Func<Item> item, bool canBeLocked)
    {
        Do($"look at {name}", () => { GroundItemDetailCraft.Open(new() { Param = new object?[] { item() } }); });
        // The window exists before its picture does, so the wait is for the sprite.
        Until("it is open", () => Detail?.baseCommon_.itemOnePictureImage_.Sprite != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look(name);
        Do("read", () => text = Detail!.itemEffectText_.Text);
        Check("whether it can be locked", () => Detail!.Lock.Object.ActiveInTree == canBeLocked);
        Do("close it", () => Detail!.OnButtonBack());
        // The window must be gone before the next See, or Detail would find the old one and its
        // picture would end the wait too early.
        Until("it is closed", () => Detail == null && !ScreenLocker.IsLocked);
    }

    static GroundItemDetailCraft? Detail => Scenes.FindComponent<GroundItemDetailCraft>();
    /// <summary>
    /// Made from the table entry alone, so it is not owned and cannot be locked.
    /// </summary>
    static Item Known(string code) => Item.FromIndex((int)GameCore.Data.MasterTables.Shared.Key<dg.item.Index>(code));

    /// <summary>
    /// Borrows the equipment of the first party member and reads it into a separate PartyStatus,
    /// which makes it a foreign item. Slot 0 must hold something.
    /// </summary>
    static Item Foreign()
    {
        var friend = new PartyStatus();
        friend.readFromKorvoItemSelectMarkers(GameData.Instance.GetItemEquipArray(GameData.Instance.GetPartyWarehouse()[0].GetUniqueId()));
        return friend.GetItemObjectArray()[0]!;
    }

    static Item Title()
    {
        var title = new Item();
        title.ReadBaseParameterByXTitleIndex(2, 0);
        return title;
    }

    static Item Owned(int id) => GameData.Instance.GetItemWarehouse().GetItem((uint)id)!;
}
