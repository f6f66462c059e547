using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The menu where the player chooses a class, and then sees the weapons that can be made for it.</summary>
public sealed class CraftTopMenu : FrameBase
{
    readonly Dictionary<dg.xclass.Index, CraftTopMenuButtonImpl> buttonDict_ = [];

    /// <summary>The template for a button, which is copied for each class.</summary>
    public CraftTopMenuButtonImpl craftTopMenuClassButtonTemplates_ { get; set; } = null!;
    public Label confCaption_ { get; set; } = null!;

    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.CraftArms;

    public override void OnInitializeFrame(FrameOption opt)
    {
        var data = GameData.Instance;
        foreach (var index in data.GetShownClassIndexList())
        {
            var button = craftTopMenuClassButtonTemplates_.Object.Copy(craftTopMenuClassButtonTemplates_.Object.Parent!).Get<CraftTopMenuButtonImpl>()!;
            button.classIcon_.Sprite = IconManager.GetClassIcon(index);
            button.className_.Text = data.GetClassName(index);
            button.Object.Active = true;
            UIUtility.SetEventListener(button.Get<AppButton>()!.Click, () => GroundMain.SetFrame($"menu/GroundItemList?mode=recipe&type=weapon&index={(int)index}"));
            buttonDict_[index] = button;
        }
    }

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(CRAFT_TOP__CAPTION).Get();
        opt.Subcaption = new XString.ID(CRAFT_TOP__CAPTION_SECOND).Get();
        opt.InfoButtonEntry = "talkhelp_strength_craft";
        opt.Background = FrameBackgroundType.Craft;
        opt.Particle = FrameParticleType.Fire;
        confCaption_.Text = Words.Of(CRAFT_SELECT_CLASS_WEAPON__TEXT_INFO);
        if (!opt.IsBack) SoundSystem.Instance.GroundPlayVoice(ShopVoices.RecipesOpened);
        // Mark the classes for which the player has new recipes.
        var news = GameData.Instance.ReadSynthItemRecipeAttentionNumber();
        foreach (var (index, button) in buttonDict_)
        {
            button.newBatch_.Active = news.newIconWeaponClassCount[(int)index] > 0;
            button.ShowRecipes(GameData.Instance.GetSynthItemRecipeIndexListArms(index).Count);
        }
    }

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("CRAFT_TOP_MENU_WEAPON_START");
}

/// <summary>The button of a class, with its number of recipes. Without recipes it is pale, but can still be tapped.</summary>
public sealed class CraftTopMenuButtonImpl : Component
{
    const float PaleOpacity = 0.75f;

    public Image classIcon_ { get; set; } = null!;
    public Label className_ { get; set; } = null!;
    public SceneObject newBatch_ { get; set; } = null!;
    public Label Recipes { get; set; } = null!;

    public void ShowRecipes(int count)
    {
        Recipes.Text = Words.Of(count > 0 ? CRAFT_SELECT_CLASS_WEAPON__TEXT_RECIPES : CRAFT_SELECT_CLASS_WEAPON__TEXT_NO_RECIPES, ("n", count));
        Get<AlphaGroup>()!.Alpha = count > 0 ? 1 : PaleOpacity;
    }
}
