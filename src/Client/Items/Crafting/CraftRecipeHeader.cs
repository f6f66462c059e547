using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>Shows the chosen recipe above the list of recipes: its product, its price, and the button that makes the product.</summary>
public sealed class CraftRecipeHeader : Component
{
    KorvoSynthItemIndexParameter recipe = new();
    xd.SynthItemRecipe.DataInfo recipeData = new();
    int quantity_ = 1, quantity_max_ = 1;

    public ItemThumbnail itemThumbnail_ { get; set; } = null!;
    public Label itemNameText_ { get; set; } = null!;
    public Label itemExplanation_ { get; set; } = null!;
    public SceneObject equipmentWindow_ { get; set; } = null!;
    public Label attackText_ { get; set; } = null!;
    public Label spPoweText_ { get; set; } = null!;
    public Label defenceText_ { get; set; } = null!;
    public Label haveItemText_ { get; set; } = null!;
    public ItemDetailBaseSelectMaterial Price { get; set; } = null!;

    /// <summary>The part where the player chooses how many items to make at once. It is only visible for consumables.</summary>
    public SceneObject expendablesWindow_ { get; set; } = null!;
    public Slider itemQuantityBar_ { get; set; } = null!;
    public Button addButton_ { get; set; } = null!;
    public Button subButton_ { get; set; } = null!;
    public Label curItemNumText_ { get; set; } = null!;

    public AppButton excuteButton_ { get; set; } = null!;
    /// <summary>The parts that show a recipe. Hidden if there is no recipe.</summary>
    public SceneObject Content { get; set; } = null!;
    /// <summary>The text that is visible while there is no recipe to show.</summary>
    public SceneObject NoRecipeText_ { get; set; } = null!;

    static GameData Data => GameData.Instance;

    public void SetNoRecipeText()
    {
        Content.Active = false;
        NoRecipeText_.Active = true;
    }

    public void SetRecipeParameter(KorvoSynthItemIndexParameter chosen)
    {
        recipe = chosen;
        recipeData = Data.GetSynthItemRecipeDataInfo((xd.SynthItemRecipe.Index)chosen.index);
        Content.Active = true;
        NoRecipeText_.Active = false;
        var product = Item.FromIndex((int)recipeData.dstIndex);
        ShowProduct(product);
        quantity_max_ = MaxQuantityOf(product);
        itemQuantityBar_.Least = 1;
        itemQuantityBar_.Most = quantity_max_;
        quantity_ = 1;
        itemQuantityBar_.Value = 1;
        itemQuantityBar_.Interactable = quantity_max_ > 1;
        ShowQuantity();
    }

    int MaxQuantityOf(Item product)
    {
        if (!product.IsConsumable) return 1;
        int possibleQuantity = Math.Min(CountPayable(), CountFreePlaces());
        return Math.Clamp(possibleQuantity, 1, CraftOrder.MaxCount);
    }

    void ShowProduct(Item product)
    {
        itemThumbnail_.Item = product;
        itemNameText_.Text = product.Name;
        itemExplanation_.Text = product.Desc;
        equipmentWindow_.Active = !product.IsConsumable;
        expendablesWindow_.Active = product.IsConsumable;
        attackText_.Text = $"{product.PhysicsAttack}";
        spPoweText_.Text = $"{product.SkillAttack}";
        defenceText_.Text = $"{product.Defence}";
        int ownedCount = Data.GetItemWarehouse().Count(item => item.Id == product.Id);
        haveItemText_.Text = Words.Of(CRAFT_CREATE__TEXT_OWNED, ("n0", ownedCount));
    }

    public void OnChangeValue(float value)
    {
        quantity_ = (int)value;
        ShowQuantity();
    }

    public void OnAddValue(int step) => itemQuantityBar_.Value += step;

    public void OnClickSozaiButton() => GroundMain.Instance?.OnOpenSozaiWindow();

    public void OnClickCreateButton() => new CraftOrder(recipe, quantity_).Ask();

    /// <summary>Returns for how many items the player has enough money, junk points and materials.</summary>
    int CountPayable()
    {
        int byMoney = CountFor(Data.GetMoney(), recipeData.vellinCount);
        int byJunk = CountFor(Data.GetGarakutaPoint(), recipeData.garbageCount);
        int payable = Math.Min(byMoney, byJunk);
        foreach (var (material, price) in recipeData.materialIndex.Zip(recipeData.materialCount))
        {
            if (price == 0) continue;
            int owned = Data.GetHomeItemNum((dg.item.Index)material);
            payable = Math.Min(payable, CountFor(owned, price));
        }
        return payable;

        static int CountFor(int owned, uint price) => price == 0 ? CraftOrder.MaxCount : (int)(owned / price);
    }

    /// <summary>Returns how many more items fit into the warehouse.</summary>
    static int CountFreePlaces()
    {
        var room = Data.GetItemWarehouseUsefulSize();
        return room.nowsize - room.incount[0];
    }

    void ShowQuantity()
    {
        curItemNumText_.Text = $"{quantity_}/{quantity_max_}";
        subButton_.Interactable = quantity_ > 1;
        addButton_.Interactable = quantity_ < quantity_max_;
        var materialCounts = recipeData.materialCount.Select(count => count * (uint)quantity_);
        int money = (int)recipeData.vellinCount * quantity_;
        int junk = (int)recipeData.garbageCount * quantity_;
        string? whatIsMissing = Price.Setup(recipeData.materialIndex, materialCounts, money, junk);
        excuteButton_.Refusal = whatIsMissing;
    }
}
