using Quorlane.Client.Hub;

namespace Quorlane.Client.Items;

// What the workshop asks for: something to enhance, a crystal for it, something to use up, or a recipe.
public partial class GroundItemListManager
{
    /// <summary>Narrows equipment down to weapons and rings ("arms"), or to "armor".</summary>
    string craft_filter_type = "";
    /// <summary>Only such items are asked for; 0 for any.</summary>
    dg.item.Index itemCraftFilter_;
    /// <summary>Only gear for this place is asked for; 0 for anything.</summary>
    int category;
    /// <summary>As many as the player likes, until they decide.</summary>
    bool picksSeveral;
    readonly List<Item> craftItems_ = [];

    /// <summary>They outlast the way to the detail, as another copy of the screen may come back.</summary>
    static int limitbreak_base_xid, limitbreak_crystal_xid;

    /// <summary>How far a crystal must have grown to be used for it; 0 while none is asked for.</summary>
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

    /// <summary>The limit is broken where the item is enhanced.</summary>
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

    /// <summary>The items that the workshop can do something with.</summary>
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

    /// <summary>A crystal that is no longer there is no longer chosen.</summary>
    void ShowLimitBreak()
    {
        if (!itemList_.Exists(item => item.XId == limitbreak_crystal_xid)) limitbreak_crystal_xid = 0;
        LimitBreakPanel.Show(limitbreak_base_xid, limitbreak_crystal_xid);
        limitbreakDecideButton_.Interactable = limitbreak_crystal_xid > 0;
    }

    /// <summary>There is always a recipe chosen, as long as there are any.</summary>
    void ChooseRecipe(Item? wanted)
    {
        recipeItem_ = itemList_.Find(item => item.Id == wanted?.Id) ?? itemList_.FirstOrDefault();
        if (recipeIndexList.Find(recipe => recipe.index == (int?)recipeItem_?.Id) is { } recipe) craftRecipeHeader_.SetRecipeParameter(recipe);
        else craftRecipeHeader_.SetNoRecipeText();
        RedrawAllItems();
    }
}
