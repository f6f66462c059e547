using Quorlane.Client.Hub;

namespace Quorlane.Client.Items;

// This part of the class lets the player choose equipment, crystals, other items and recipes for the workshop.
public partial class GroundItemListManager
{
    /// <summary>The kind of equipment that is listed: "arms" for weapons and rings, or "armor". Any other text lists all equipment.</summary>
    string craft_filter_type = "";
    /// <summary>The only item that is listed; 0 to list all items.</summary>
    dg.item.Index itemCraftFilter_;
    /// <summary>The only category that is listed, such as weapons; 0 to list all categories.</summary>
    int category;
    /// <summary>Whether the player can choose several items and then confirms them with a button. Otherwise the first tap decides.</summary>
    bool picksSeveral;
    readonly List<Item> craftItems_ = [];

    // The ids of the item whose limit is to be broken, and of the chosen crystal; 0 for none. They are static because another copy of this screen may
    // open when the player comes back from an item's detail window.
    static int limitbreak_base_xid, limitbreak_crystal_xid;

    /// <summary>The level that a crystal must have for this limit break; 0 if the player chooses no crystal.</summary>
    int CrystalLevel => viewMode == ViewMode.CraftLimitBreakCrystal ? Data.CheckItemEnhanceMaxLevel(limitbreak_base_xid, 0).newItemMaxLevel : 0;

    string recipeType = "";
    List<KorvoSynthItemIndexParameter> recipeIndexList = [];
    Item? recipeItem_;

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
        if (itemList_.Find(item => item.XId == limitbreak_crystal_xid) is not { } crystal) return;
        var item = new Item();
        item.ReadBaseParameterByXid(limitbreak_base_xid);
        GroundMain.SetFrame("menu/ItemDetailStr", new() { Param = new object[] { item, itemList_, crystal } });
    }

    void BeginCrafting(FrameOption opt)
    {
        craft_filter_type = opt.GetStringParam("type", "");
        itemCraftFilter_ = (dg.item.Index)opt.GetIntParam("item_idx", 0);
        category = opt.GetIntParam("category", 0);
        picksSeveral = opt.GetStringParam("mode", "") == "craft";
        craftItems_.Clear();
        if (purpose.Mode == ViewMode.CraftLimitBreakCrystal)
        {
            limitbreak_base_xid = opt.GetIntParam("xid", 0);
            if (!opt.IsBack) limitbreak_crystal_xid = 0;
        }
        if (purpose.Mode == ViewMode.Recipe) BeginRecipes(opt);
    }

    void BeginRecipes(FrameOption opt)
    {
        recipeType = craft_filter_type;
        var recipes = recipeType switch
        {
            "weapon" => Data.GetSynthItemRecipeIndexListArms((dg.xclass.Index)opt.GetIntParam("index", 0)),
            "jewelry" => Data.GetSynthItemRecipeIndexListRing(),
            "expendables" => Data.GetSynthItemRecipeIndexListExpendables(),
            _ => Data.GetSynthItemRecipeIndexListArmor(),
        };
        recipeIndexList = [.. recipes.OrderBy(recipe => recipe.rarity).ThenBy(recipe => recipe.index)];
        foreach (var recipe in recipeIndexList)
            if (recipe.index > 0) Data.ClearSynthItemRecileNewIconFlag(recipe.index);
    }

    /// <summary>Returns the items that the workshop can use for the present purpose.</summary>
    IEnumerable<Item> ReadCandidates() => viewMode switch
    {
        ViewMode.CraftStrengthening => Owned(Data.ReadItemEnhanceLevelEnhanceXIDList(1)).Where(IsOfType),
        ViewMode.CraftAwake => Owned(Data.ReadItemEnhanceLevelAwakeXIDList(1)),
        ViewMode.CraftSKill => Owned(Data.ReadItemEnhanceSkillLevelXIDList(1)),
        ViewMode.CraftLimitBreak => Owned(Data.ReadItemEnhanceMaxLevelXIDList(1)),
        ViewMode.CraftLimitBreakCrystal => Owned(Data.ReadItemEnhanceMaxLevelCrystalXIDList(limitbreak_base_xid).xid),
        _ => Data.GetItemWarehouse().Where(item => (itemCraftFilter_ == 0 || item.Id == itemCraftFilter_) && (category == 0 || item.Category == category)),
    };

    static IEnumerable<Item> Owned(List<KorvoItemEnhanceXID> list) => Owned(list.Select(item => item.itemXID));

    bool IsOfType(Item item) => craft_filter_type switch
    {
        "arms" => !item.IsArmor,
        "armor" => item.IsArmor,
        _ => true,
    };

    void ChooseForCraft(Item item)
    {
        var others = itemList_.FindAll(other => AbsenceOf(other) == null);
        switch (viewMode)
        {
            case ViewMode.CraftStrengthening:
                GroundMain.Instance!.OnOpenItemDetailFromCraftStrengthening(item, others);
                break;
            case ViewMode.CraftAwake:
                GroundMain.Instance!.OnOpenItemDetailFromCraftAwakeDetail(item, others);
                break;
            case ViewMode.CraftSKill:
                GroundMain.Instance!.OnOpenItemDetailFromCraftSkillDetail(item, others);
                break;
            case ViewMode.CraftLimitBreak:
                GroundMain.SetFrame($"menu/GroundItemList?mode=craft_limitbreak_crystal&xid={item.XId}");
                break;
            case ViewMode.CraftLimitBreakCrystal:
                limitbreak_crystal_xid = (int)item.XId;
                ShowLimitBreak();
                RedrawAllItems();
                break;
            case ViewMode.CraftOne when picksSeveral:
                if (craftItems_.RemoveAll(other => other.XId == item.XId) == 0) craftItems_.Add(item);
                RedrawAllItems();
                break;
            case ViewMode.CraftOne:
                Data.craftTargetItem_ = item;
                GroundMain.Back();
                break;
        }
    }

    /// <summary>Shows what the chosen crystal would change. If the crystal is not in the list any more, it is no longer chosen.</summary>
    void ShowLimitBreak()
    {
        if (!itemList_.Exists(item => item.XId == limitbreak_crystal_xid)) limitbreak_crystal_xid = 0;
        LimitBreakPanel.Show(limitbreak_base_xid, limitbreak_crystal_xid);
        limitbreakDecideButton_.Interactable = limitbreak_crystal_xid > 0;
    }

    /// <summary>Chooses a recipe and shows it above the list. If the wanted recipe is not in the list, the first one is chosen.</summary>
    void ChooseRecipe(Item? wanted)
    {
        recipeItem_ = itemList_.Find(item => item.Id == wanted?.Id) ?? itemList_.FirstOrDefault();
        if (recipeIndexList.Find(recipe => recipe.index == (int?)recipeItem_?.Id) is { } recipe) craftRecipeHeader_.SetRecipeParameter(recipe);
        else craftRecipeHeader_.SetNoRecipeText();
        RedrawAllItems();
    }
}
