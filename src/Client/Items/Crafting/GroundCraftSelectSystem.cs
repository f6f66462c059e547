using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>All recipes that the player knows, with what each takes.</summary>
public sealed class GroundCraftSelectSystem : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    public PoolBehaviour craftImageWindowPool_ { get; set; } = null!;
    public ScrollListBehaviour listController_ { get; set; } = null!;

    protected override GameOption.UiUnlock UnlockFor(FrameOption opt) => GameOption.UiUnlock.CraftArms;

    public override void OnStartFrame(FrameOption opt)
    {
        (opt.Caption, opt.InfoButtonEntry) = (new XString.ID(GAME_MENU_CRAFT_CREATE_NEW_CAPTION).Get(), "talkhelp_strength_craft");
        (opt.HeaderItems, opt.Background, opt.Particle) = ([HeaderItem.Gold, HeaderItem.Garakuta], FrameBackgroundType.Craft, FrameParticleType.Fire);
        listController_.SetItems(GameData.Instance.GetSynthItemRecipeIndexListAll(ignoreUnlock: false));
    }

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = craftImageWindowPool_.Create(listController_.ScrollView.Content, true);
        row.Get<CraftImageWindowParam>()!.Show((KorvoSynthItemIndexParameter)item.Data!);
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => craftImageWindowPool_.Release(item.Obj!);
}

/// <summary>One recipe among others. A tap makes a piece of it.</summary>
public sealed class CraftImageWindowParam : Component
{
    KorvoSynthItemIndexParameter recipe = new();

    public ItemThumbnail itemThumbnail_ { get; set; } = null!;
    public Label itemNameText_ { get; set; } = null!;
    public ItemDetailBaseSelectMaterial Price { get; set; } = null!;
    public Button Create { get; set; } = null!;

    public void Show(KorvoSynthItemIndexParameter shown)
    {
        recipe = shown;
        var row = GameData.Instance.GetSynthItemRecipeDataInfo((xd.SynthItemRecipe.Index)recipe.index);
        itemThumbnail_.Item = Item.FromIndex((int)row.dstIndex);
        itemNameText_.Text = itemThumbnail_.Item.Name;
        Create.Interactable = Price.Setup(row.materialIndex, row.materialCount, (int)row.vellinCount, (int)row.garbageCount);
    }

    public void OnSelectSystemButtonClick() => new CraftOrder(recipe, 1).Ask();
}
