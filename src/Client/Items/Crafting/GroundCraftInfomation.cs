using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The screen that shows the product of a recipe, and its price.</summary>
public sealed class GroundCraftInfomation : FrameBase
{
    KorvoSynthItemIndexParameter recipe = new();
    Item product = new();

    public ItemDetailBaseCommon baseCommon_ { get; set; } = null!;
    public ItemDetailBaseParamAttr baseParamAttr_ { get; set; } = null!;
    public ItemDetailBaseParamValue baseParamValue_ { get; set; } = null!;
    public SceneObject SkillExplanationPos { get; set; } = null!;
    public Label ItemExplanation { get; set; } = null!;
    public ItemDetailBaseSelectMaterial Price { get; set; } = null!;
    public SceneObject CompareButton { get; set; } = null!;
    public AppButton craftButton_ { get; set; } = null!;

    static GameData Data => GameData.Instance;

    protected override bool IsThere(FrameOption opt) => opt.Param is KorvoSynthItemIndexParameter;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(CRAFT_TOP__CAPTION_NEW_CREATE).Get();
        opt.InfoButtonEntry = "talkhelp_strength_craft";
        opt.HeaderItems = [HeaderItem.Gold, HeaderItem.Garakuta];
        opt.Background = FrameBackgroundType.Craft;
        opt.Particle = FrameParticleType.Fire;
        recipe = (KorvoSynthItemIndexParameter)opt.Param!;
        var row = Data.GetSynthItemRecipeDataInfo((xd.SynthItemRecipe.Index)recipe.index);
        product = Item.FromIndex((int)row.dstIndex);
        ShowProduct();
        string? whatIsMissing = Price.Setup(row.materialIndex, row.materialCount, money: (int)row.vellinCount, junk: (int)row.garbageCount);
        craftButton_.Refusal = whatIsMissing;
    }

    public void OnMaterialButton() => GroundMain.Instance?.OnOpenSozaiWindow();
    public void OnClickCraftTargetSelect() => GroundMain.Instance?.OnOpenItemListCraftOneMode(dg.item.Index.NONE, product.Category);
    public void OnClickCraftCreate() => new CraftOrder(recipe, 1).Ask();

    protected override void OnCreate() => baseParamValue_.MakeWindow(SkillExplanationPos);

    void ShowProduct()
    {
        // Show the picture and the name, then the level and the terrain, and then the attack and the other values.
        baseCommon_.SetCommon(product);
        baseParamAttr_.ValueSet(product);
        baseParamValue_.Object.Active = product.IsEquipmentItem;
        CompareButton.Active = product.IsEquipmentItem;
        if (ItemToCompare is { } chosen)
        {
            baseParamValue_.CompareSet(product, chosen);
            ItemExplanation.Text = Words.Of(CRAFT_CREATE__TEXT_COMPARED, ("name", chosen.Name));
        }
        else
        {
            baseParamValue_.ValueSet(product);
            ItemExplanation.Text = product.Desc;
        }
    }

    /// <summary>The player's item to compare with the product, of the same category of equipment; null if there is none.</summary>
    Item? ItemToCompare
    {
        get
        {
            var chosen = Data.GetItemWarehouse().GetItem(Data.craftTargetItem_?.XId ?? 0);
            if (chosen == null || !chosen.IsEquipmentItem) return null;
            return chosen.Category == product.Category ? chosen : null;
        }
    }
}
