using Quorlane.Client.Hub;

namespace Quorlane.Client.Items;

// This part of the class lets the player choose equipment, crystals, other items and recipes for the workshop.
public partial class GroundItemListManager
{
    /// <summary>The kind of equipment to list: "arms" for weapons and rings, or "armor". With any other text, all equipment is listed.</summary>
    string equipmentFilter = "";
    /// <summary>The index of the only kind of item to list; 0 to list all kinds.</summary>
    dg.item.Index onlyItem;
    /// <summary>The only category to list, such as weapons; 0 to list all categories.</summary>
    int onlyCategory;
    /// <summary>Whether the player can choose several items, and confirms them with a button.</summary>
    bool choosesSeveral;
    readonly List<Item> craftItems_ = [];

    /// <summary>The id of the item for the limit break; 0 for none. Static, so that a new list still knows it.</summary>
    static int limitBreakItemId;
    /// <summary>The id of the crystal chosen for the limit break; 0 for none. Static, so that a new list still knows it.</summary>
    static int crystalId;

    /// <summary>The lowest level that a crystal must have for this limit break; 0 if the list is not for choosing a crystal.</summary>
    int CrystalLevel => viewMode == ViewMode.CraftLimitBreakCrystal ? Data.CheckItemEnhanceMaxLevel(limitBreakItemId, 0).newItemMaxLevel : 0;

    string recipeType = "";
    List<KorvoSynthItemIndexParameter> knownRecipes = [];
    Item? chosenProduct;

    public ItemLimitBreakPanel LimitBreakPanel { get; set; } = null!;
    public SceneObject limitbreakFooter_ { get; set; } = null!;
    public Button limitbreakDecideButton_ { get; set; } = null!;
    public SceneObject craftFooter_ { get; set; } = null!;
    public CraftRecipeHeader craftRecipeHeader_ { get; set; } = null!;

    public void OnCraftDecide()
    {
        Data.craftItems_.Clear();
        Data.craftItems_.AddRange(craftItems_);
        GroundMain.Back();
    }

    public void OnCraftClear()
    {
        craftItems_.Clear();
        RedrawAllItems();
    }

    /// <summary>Opens the screen that breaks the limit of the item with the chosen crystal.</summary>
    public void OnLimitBreakDecide()
    {
        if (itemList_.Find(item => item.XId == crystalId) is not { } crystal) return;
        var item = new Item();
        item.ReadBaseParameterByXid(limitBreakItemId);
        GroundMain.SetFrame("menu/ItemDetailStr", new() { Param = new object[] { item, itemList_, crystal } });
    }

    /// <summary>Reads from the request which items or recipes the screen must list.</summary>
    void ReadWhatToList(FrameOption opt)
    {
        equipmentFilter = opt.GetStringParam("type", "");
        onlyItem = (dg.item.Index)opt.GetIntParam("item_idx", 0);
        onlyCategory = opt.GetIntParam("category", 0);
        // With "craft", the player can choose several items, and with "craft_one" a single one.
        choosesSeveral = opt.GetStringParam("mode", "") == "craft";
        craftItems_.Clear();
        if (purpose.Mode == ViewMode.CraftLimitBreakCrystal)
        {
            limitBreakItemId = opt.GetIntParam("xid", 0);
            // If the player comes back to the list, keep the crystal that he has chosen before.
            if (!opt.IsBack) crystalId = 0;
        }
        if (purpose.Mode == ViewMode.Recipe) BeginRecipes(opt);
    }

    void BeginRecipes(FrameOption opt)
    {
        recipeType = equipmentFilter;
        var recipes = recipeType switch
        {
            "weapon" => Data.GetSynthItemRecipeIndexListArms((dg.xclass.Index)opt.GetIntParam("index", 0)),
            "jewelry" => Data.GetSynthItemRecipeIndexListRing(),
            "expendables" => Data.GetSynthItemRecipeIndexListExpendables(),
            _ => Data.GetSynthItemRecipeIndexListArmor(),
        };
        knownRecipes = [.. recipes.OrderBy(recipe => recipe.rarity).ThenBy(recipe => recipe.index)];
        // The player sees the recipes now, so their icons lose the mark for new recipes the next time.
        foreach (var recipe in knownRecipes)
            if (recipe.index > 0) Data.ClearSynthItemRecileNewIconFlag(recipe.index);
    }

    /// <summary>Returns the items from which the player can choose for the current purpose of the list.</summary>
    IEnumerable<Item> ReadCandidates() => viewMode switch
    {
        ViewMode.CraftStrengthening => FindInWarehouse(Data.ReadItemEnhanceLevelEnhanceXIDList(1)).Where(IsOfType),
        ViewMode.CraftAwake => FindInWarehouse(Data.ReadItemEnhanceLevelAwakeXIDList(1)),
        ViewMode.CraftSKill => FindInWarehouse(Data.ReadItemEnhanceSkillLevelXIDList(1)),
        ViewMode.CraftLimitBreak => FindInWarehouse(Data.ReadItemEnhanceMaxLevelXIDList(1)),
        ViewMode.CraftLimitBreakCrystal => FindInWarehouse(Data.ReadItemEnhanceMaxLevelCrystalXIDList(limitBreakItemId).xid),
        _ => Data.GetItemWarehouse().Where(IsAskedFor),
    };

    static IEnumerable<Item> FindInWarehouse(List<KorvoItemEnhanceXID> list) => FindInWarehouse(list.Select(item => item.itemXID));

    /// <summary>Returns whether the item has the kind and the category that the request asks for.</summary>
    bool IsAskedFor(Item item)
    {
        bool isOtherItem = onlyItem != 0 && item.Id != onlyItem;
        bool isOtherCategory = onlyCategory != 0 && item.Category != onlyCategory;
        return !isOtherItem && !isOtherCategory;
    }

    bool IsOfType(Item item) => equipmentFilter switch
    {
        "arms" => !item.IsArmor,
        "armor" => item.IsArmor,
        _ => true,
    };

    void ChooseForCraft(Item item)
    {
        var itemsAtHome = itemList_.FindAll(other => WhereaboutsIfAway(other) == null);
        switch (viewMode)
        {
            case ViewMode.CraftStrengthening:
                GroundMain.Instance!.OnOpenItemDetailFromCraftStrengthening(item, itemsAtHome);
                break;
            case ViewMode.CraftAwake:
                GroundMain.Instance!.OnOpenItemDetailFromCraftAwakeDetail(item, itemsAtHome);
                break;
            case ViewMode.CraftSKill:
                GroundMain.Instance!.OnOpenItemDetailFromCraftSkillDetail(item, itemsAtHome);
                break;
            case ViewMode.CraftLimitBreak:
                GroundMain.SetFrame($"menu/GroundItemList?mode=craft_limitbreak_crystal&xid={item.XId}");
                break;
            case ViewMode.CraftLimitBreakCrystal:
                crystalId = (int)item.XId;
                ShowLimitBreak();
                RedrawAllItems();
                break;
            // In spite of its name, the mode CraftOne also lets the player choose several items, if the request asks for it.
            case ViewMode.CraftOne when choosesSeveral:
                ChooseOrRelease(item);
                break;
            case ViewMode.CraftOne:
                Data.craftTargetItem_ = item;
                GroundMain.Back();
                break;
        }
    }

    void ChooseOrRelease(Item item)
    {
        bool wasChosen = craftItems_.RemoveAll(other => other.XId == item.XId) > 0;
        if (!wasChosen) craftItems_.Add(item);
        RedrawAllItems();
    }

    /// <summary>Shows how far the chosen crystal would raise the item's maximum level.</summary>
    void ShowLimitBreak()
    {
        if (!itemList_.Exists(item => item.XId == crystalId)) crystalId = 0;
        LimitBreakPanel.Show(limitBreakItemId, crystalId);
        limitbreakDecideButton_.Interactable = crystalId > 0;
    }

    /// <summary>Chooses a recipe and shows it above the list. If the wanted recipe is not in the list, the first one is chosen.</summary>
    void ChooseRecipe(Item? wanted)
    {
        chosenProduct = itemList_.Find(item => item.Id == wanted?.Id) ?? itemList_.FirstOrDefault();
        var recipe = knownRecipes.Find(recipe => recipe.index == (int?)chosenProduct?.Id);
        if (recipe != null) craftRecipeHeader_.SetRecipeParameter(recipe);
        else craftRecipeHeader_.SetNoRecipeText();
        RedrawAllItems();
    }
}
