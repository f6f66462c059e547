using Quorlane.Client.Items;

namespace Quorlane.Client.Hub;

// Methods that open the hub's screens for items. Menus and other screens call them.
public sealed partial class GroundMain
{
    public void OnOpenItemList() => SetFrame("menu/GroundItemList?mode=default");
    public void OnOpenItemBagList() => OnOpenItemListBagMode(GameData.Instance.currentBagNo);
    public void OnOpenItemListBagMode(int bag_no) => SetFrame($"menu/GroundItemList?mode=bag&bag_no={bag_no}");
    public void OnOpenItemSell() => SetFrame("menu/GroundItemList?mode=sell");
    public void OnOpenItemMenu() => SetFrame("menu/GroundItemTopMenu");
    public void OnOpenSozaiWindow() => SetFrame("menu/SozaiWindowList");

    /// <param name="category">The category of the items that the list offers, such as weapons; 0 for all.</param>
    public void OnOpenItemListCraftOneMode(dg.item.Index target, int category = 0) => SetFrame($"menu/GroundItemList?mode=craft_one&item_idx={(uint)target}&category={category}");
    public void OnOpenItemListCraftMultiMode(dg.item.Index target) => SetFrame($"menu/GroundItemList?mode=craft&item_idx={(uint)target}");
    public void OnOpenEquipmentStrWindow() => SetFrame("menu/GroundItemList?mode=craft_strengthening");
    public void OnOpenEquipmentAwakeWindow() => SetFrame("menu/GroundItemList?mode=craft_awake");
    public void OnOpenEquipmentSkillWindow() => SetFrame("menu/GroundItemList?mode=craft_skill");
    public void OnOpenEquipmentLimitBreakWindow() => SetFrame("menu/GroundItemList?mode=craft_limitbreak");

    public void OnItemCreateArms() => SetFrame("menu/CraftTopMenu?mode=arms");
    public void OnItemCreateArmor() => SetFrame("menu/GroundItemList?mode=recipe&type=armor");
    public void OnItemCreateRing() => SetFrame("menu/GroundItemList?mode=recipe&type=jewelry");
    public void OnItemCreateExpendables() => SetFrame("menu/GroundItemList?mode=recipe&type=expendables");
    public void OnOpenItemCraftMenuTop() => SetFrame("menu/CraftCreate");
    public void OnOpenItemStrMenuTop() => SetFrame("menu/CraftStrTop");

    public void OnOpenItemDetail(Item item, List<Item> itemList) => SetFrame("menu/ItemDetaiAndlCraft?Mode=detail", With(item, itemList));
    public void OnOpenItemDetail(dg.item.Index itemIndex) => OnOpenItemDetail(Item.FromIndex((int)itemIndex), []);

    public void OnOpenItemDetailCraft(CraftOrder order) => SetFrame("menu/ItemDetaiAndlCraft?Mode=craft", With(order));

    /// <summary>Opens the page of a recipe, which shows the new item and the materials that it needs.</summary>
    public void OnOpenItemDetailFromCraftWindow(KorvoSynthItemIndexParameter recipe) => SetFrame("menu/CraftInfomation", With(recipe));

    public void OnOpenItemDetailFromCraftStrengthening(Item item, List<Item> itemList) => SetFrame("menu/ItemDetailStr", With(item, itemList));
    public void OnOpenItemDetailFromCraftSkillDetail(Item item, List<Item> itemList) => SetFrame("menu/ItemDetailSkillStr", With(item, itemList));
    public void OnOpenItemDetailFromCraftAwakeDetail(Item item, List<Item> itemList) => SetFrame("menu/ItemDetailAwake", With(item, itemList));

    /// <summary>Opens the second step of awakening an item, the choice of the materials. The terrain is chosen already.</summary>
    public void OnOpenItemDetailFromCraftAwakeDetail(Item item, dg.terrain.Index terrain) =>
        SetFrame($"menu/ItemDetailAwake?Mode={(int)GroundItemDetailAwake.Mode.SelectMaterial}&Area={(int)terrain}", With(item, null));

    public void OnOpenCrafrAwakeMaterialSelectWindow(Item itemInstance) => SetFrame("menu/CraftAwakeElemWindow?OpenMode=craft_awake", With(itemInstance));

    static FrameOption With(object param) => new() { Param = param };
    static FrameOption With(params object?[] param) => new() { Param = param };
}
