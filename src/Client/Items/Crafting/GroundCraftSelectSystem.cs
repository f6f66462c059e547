using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Ui.Sorting.SortOption;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The screen that lists all recipes that the player knows, with their prices. There is a tab for each kind of product.</summary>
public sealed class GroundCraftSelectSystem : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    /// <summary>The tabs of the screen. The parameter "mode" in the path of the screen tells which tab opens first.</summary>
    public enum OpenMode { WEAPON, ARMOR, DECORATION, EXPENDABLES }

    static readonly (Func<List<KorvoSynthItemIndexParameter>> Read, SortDialog.Option Order)[] kinds =
    [
        (() => Data.GetSynthItemRecipeIndexListArms(dg.xclass.Index.NONE), new(Mode.ItemCraft_Arms, ItemMode.EquipItem)),
        (() => Data.GetSynthItemRecipeIndexListArmor(), new(Mode.ItemCraft_Armor, ItemMode.EquipItem)),
        (() => Data.GetSynthItemRecipeIndexListRing(), new(Mode.ItemCraft_Ring, ItemMode.EquipItem)),
        (() => Data.GetSynthItemRecipeIndexListExpendables(), new(Mode.ItemCraft_Expendables, ItemMode.ConsumeItem)),
    ];

    OpenMode openMode_;

    public PoolBehaviour craftImageWindowPool_ { get; set; } = null!;
    public ScrollListBehaviour listController_ { get; set; } = null!;
    public CommonTab tabObject_ { get; set; } = null!;
    public SortHeader SortHeader { get; set; } = null!;
    public Label recipeNumText_ { get; set; } = null!;

    static GameData Data => GameData.Instance;

    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.CraftArms;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(GAME_MENU_CRAFT_CREATE_NEW_CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_strength_craft";
        opt.HeaderItems = [HeaderItem.Gold, HeaderItem.Garakuta];
        opt.Background = FrameBackgroundType.Craft;
        opt.Particle = FrameParticleType.Fire;
        bool isKnownTab = Enum.TryParse(opt.GetStringParam("mode", ""), out OpenMode requestedTab) && Enum.IsDefined(requestedTab);
        openMode_ = isKnownTab ? requestedTab : OpenMode.WEAPON;
        tabObject_.SetTabNumber((int)openMode_);
        ShowRecipes();
    }

    public override void OnSaveState(FrameOption opt) => opt.UriParam["mode"] = $"{openMode_}";

    public void OnTab(int tab)
    {
        openMode_ = (OpenMode)tab;
        listController_.ResetScrollBar(true);
        ShowRecipes();
    }

    public void OnSortButtonClick() => SortHeader.Ask(kinds[(int)openMode_].Order).Done(option =>
    {
        if (option.Ok) ShowRecipes();
    });

    public void OnMaterials() => GroundMain.Instance?.OnOpenSozaiWindow();

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = craftImageWindowPool_.Create(listController_.ScrollView.Content, true);
        var recipe = (KorvoSynthItemIndexParameter)item.Data!;
        row.Get<CraftImageWindowParam>()!.Show(recipe);
        if (recipe.newIconFlag != 0) Data.ClearSynthItemRecileNewIconFlag(recipe.index);
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => craftImageWindowPool_.Release(item.Obj!);

    /// <summary>Lists the recipes of the open tab: the rarest products first, and then in the order that the player has chosen.</summary>
    void ShowRecipes()
    {
        var (readRecipes, sortDialog) = kinds[(int)openMode_];
        var chosenOrder = SortHeader.ReadOption(sortDialog.Mode);
        var recipesByProduct = readRecipes().ToDictionary(recipe => (dg.item.Index)recipe.index);
        var allProducts = recipesByProduct.Keys.Select(index => Item.FromIndex((int)index));
        var products = Sorting.SortAndFilterItem(allProducts, chosenOrder);
        // Show the rarest products first. Products of the same rarity stay in the order that the player has chosen.
        var rarestFirst = products.OrderByDescending(product => product.Rarity);
        listController_.SetItems(rarestFirst.Select(product => recipesByProduct[product.Id]));
        listController_.WhyEmpty = Words.Of(recipesByProduct.Count > 0 ? SORT_DIALOG__TEXT_ALL_HIDDEN : CRAFT_SELECT_SYSTEM__TEXT_NO_RECIPE);
        SortHeader.Redraw(chosenOrder);
        recipeNumText_.Text = Words.Of(CRAFT_SELECT_SYSTEM__TEXT_RECIPE_NUMBER, ("n0", products.Count));
    }
}

/// <summary>A row for one recipe. A tap shows more about its product, and a button makes one item.</summary>
public sealed class CraftImageWindowParam : Component
{
    KorvoSynthItemIndexParameter recipe = new();

    public ItemThumbnail itemThumbnail_ { get; set; } = null!;
    public Label itemNameText_ { get; set; } = null!;
    /// <summary>What the product does, or its values if it is a weapon or an armour.</summary>
    public Label explanationText_ { get; set; } = null!;
    public ItemDetailBaseSelectMaterial Price { get; set; } = null!;
    public AppButton Create { get; set; } = null!;
    public SceneObject newCap_ { get; set; } = null!;

    public void Show(KorvoSynthItemIndexParameter shown)
    {
        recipe = shown;
        var row = GameData.Instance.GetSynthItemRecipeDataInfo((xd.SynthItemRecipe.Index)recipe.index);
        var product = Item.FromIndex((int)row.dstIndex);
        itemThumbnail_.Item = product;
        itemNameText_.Text = product.Name;
        bool hasValues = !product.IsConsumable && product.KindIndex != dg.item.kind.Index.RING;
        explanationText_.Text = hasValues ? ValuesTextOf(product) : product.Desc;
        // Show the price. If the player cannot pay it, a tap on the button "Create" only tells him what is missing.
        string? whatIsMissing = Price.Setup(row.materialIndex, row.materialCount, money: (int)row.vellinCount, junk: (int)row.garbageCount);
        AppButton createButton = Create;
        createButton.Refusal = whatIsMissing;
        newCap_.Active = recipe.newIconFlag != 0;
    }

    static string ValuesTextOf(Item product) =>
        Words.Of(CRAFT_SELECT_SYSTEM__TEXT_VALUES, ("attack", product.PhysicsAttack), ("skill", product.SkillAttack), ("defence", product.Defence));

    public void OnRecipeButtonClick() => GroundMain.Instance?.OnOpenItemDetailFromCraftWindow(recipe);
    public void OnSelectSystemButtonClick() => new CraftOrder(recipe, 1).Ask();
}
