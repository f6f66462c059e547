using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using static Quorlane.Records.Const.ResultCode;

namespace Quorlane.Client.Items;

/// <summary>The base class of the screens where a piece of equipment is improved, one for each way to improve it.</summary>
public abstract class GearFrame : FrameBase
{
    protected const string ItemListPath = "menu/GroundItemList";

    string ownPath = "";

    /// <summary>The item to improve; null if the player no longer has it, for example because he has sold it.</summary>
    [NotAuthored] protected Item? item_ { get; private set; }
    [NotAuthored] protected IReadOnlyList<Item>? itemList_ { get; private set; }

    public ItemDetailBaseCommon baseCommon_ { get; set; } = null!;
    public ItemDetailBaseSwitchItemButton baseSwitchItemButton_ { get; set; } = null!;
    /// <summary>The buttons that lead to other items and to the materials.</summary>
    public SceneObject Aside { get; set; } = null!;
    /// <summary>The panel with the texts about the item. It slides away while the animation of an improvement is played.</summary>
    public SceneObject targetPane_ { get; set; } = null!;
    public ItemDetailBaseParamAttr baseParamAttr_ { get; set; } = null!;
    public ItemDetailBaseParamValue baseParamValue_ { get; set; } = null!;
    public SceneObject SkillExplanationPos { get; set; } = null!;

    /// <summary>The price of the next improvement, and the button that starts it. Hidden while the game praises the player for the last one.</summary>
    public SceneObject Way { get; set; } = null!;
    public Label successEffect_ { get; set; } = null!;
    public ItemDetailBaseSelectMaterial baseSelectMaterial_ { get; set; } = null!;
    public Button decideButton_ { get; set; } = null!;

    protected static GameData Data => GameData.Instance;

    /// <summary>The name of the voice that welcomes the player; null for none.</summary>
    protected abstract string? Welcome { get; }
    /// <summary>The name of the sound effect for the animation of an improvement.</summary>
    protected abstract string Sound { get; }
    /// <summary>The question that the player must confirm before the item is improved.</summary>
    protected abstract string Question { get; }
    /// <summary>The text that praises the player after each improvement of the item.</summary>
    protected abstract string Praise { get; }

    /// <summary>Whether the button is enabled even if the player lacks something. A tap then tells him what he lacks.</summary>
    private protected virtual bool IsButtonAlwaysEnabled => true;

    /// <summary>Returns the next improvement of the item. Only carries it out if <c>carriesOut</c> is true.</summary>
    private protected abstract GearGrowth NextStep(Item item, bool carriesOut);

    /// <summary>Updates the parts that only this screen has. Called whenever the next improvement is shown.</summary>
    private protected virtual void ShowNext(Item item, GearGrowth next) { }

    /// <summary>Called after the animation of an improvement. Lets the player improve the same item further, or leaves the screen.</summary>
    private protected abstract Routine ContinueAfterImprovement(Item itemBefore, Item item);

    public override void OnStartFrame(FrameOption opt)
    {
        ownPath = opt.LocalPath;
        // The first value is the item, and the second one the list from which the player has chosen it.
        var param = opt.Param as object?[] ?? [];
        Data.RefreshWarehouse();
        var warehouse = Data.GetItemWarehouse();
        var givenItem = param.FirstOrDefault() as Item;
        item_ = givenItem == null ? null : warehouse.GetItem(givenItem.XId)?.Copy();
        var givenList = param.ElementAtOrDefault(1) as IReadOnlyList<Item>;
        // Leave out items that the player no longer has.
        itemList_ = givenList?.Where(item => warehouse.GetItem(item.XId) != null).ToList();
        opt.Background = FrameBackgroundType.Craft;
        opt.Particle = FrameParticleType.Fire;
        if (item_ != null) baseSwitchItemButton_.Setup(item_, itemList_, OnSwitchItem);
    }

    public override void OnChangeState(FrameOption opt)
    {
        opt.HeaderItems = [HeaderItem.Gold, HeaderItem.Garakuta];
        if (item_ == null) return;
        Setup(item_);
        if (!opt.IsBack && Welcome is { } welcome) SoundSystem.Instance.GroundPlayVoice(welcome);
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        if (item_ == null) GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true });
        await Wait.NextFrame;
    }

    public void OnMaterialButton() => GroundMain.Instance?.OnOpenSozaiWindow();
    public void OnDecideSelectMaterial() => Improve(item_!).AsPromise();

    protected override void OnCreate() => baseParamValue_.MakeWindow(SkillExplanationPos);

    protected void Setup(Item item)
    {
        var next = NextStep(item, carriesOut: false);
        Show(item, valuesAfterNextStep: next.Values);
        // Way contains the price of the next improvement, and the button that starts it.
        Way.Active = true;
        successEffect_.Object.Active = false;
        baseSelectMaterial_.Setup(next.Materials, next.Counts, next.Money, next.Junk);
        decideButton_.Interactable = IsButtonAlwaysEnabled || next.Result == NoError;
        ShowNext(item, next);
    }

    protected static async Routine ShowNotice(string text) => await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, text);

    private protected virtual Routine Celebrate(Production show) => baseCommon_.PlayCraftAnimation(show, Object);

    /// <param name="valuesAfterNextStep">The values that the item would have after the next improvement; null to show only its current values.</param>
    void Show(Item item, int[]? valuesAfterNextStep)
    {
        baseCommon_.SetCommon(item);
        baseParamAttr_.ValueSet(item);
        if (valuesAfterNextStep == null) baseParamValue_.ValueSet(item);
        else baseParamValue_.ValueSet(item, valuesAfterNextStep);
    }

    void ShowCurrentValues(Item item) => Show(item, valuesAfterNextStep: null);

    async Routine Improve(Item item)
    {
        var itemBefore = item.Copy();
        bool isImproved = await GearGrowth.AskAndCarryOut(Question, preview: () => NextStep(item, carriesOut: false),
            carryOut: () => NextStep(item, carriesOut: true));
        if (!isImproved) return;
        // Aside contains the buttons that lead to other items and to the materials. Hide them during the animation.
        Aside.Active = false;
        await Production.Play(targetPane_, Sound, scenes: HideItemAndCelebrate, showResult: () => ShowSuccess(item));
        Aside.Active = true;
        successEffect_.Object.Active = false;
        await ContinueAfterImprovement(itemBefore, item);

        async Routine HideItemAndCelebrate(Production show)
        {
            baseCommon_.Object.Active = false;
            await Celebrate(show);
        }
    }

    void ShowSuccess(Item item)
    {
        item.ReadBaseParameterByXid((int)item.XId);
        // Show the picture and the name of the item (baseCommon_) again. The animation has replaced them.
        baseCommon_.Object.Active = true;
        ShowCurrentValues(item);
        // Hide the price and the button for the next improvement (Way). A text about the success takes their place.
        Way.Active = false;
        successEffect_.Object.Active = true;
        successEffect_.Text = Praise;
        bool isFirstVoice = Fate.Dice().Next(2) == 0;
        SoundSystem.Instance.GroundPlayVoice(isFirstVoice ? ShopVoices.Praise : ShopVoices.OtherPraise);
    }

    /// <summary>Shows another item of the list. The back key then leads to the list, and not to the item before.</summary>
    void OnSwitchItem(Item item)
    {
        // The hub does not open an address that is open already. So add the time, which makes the address a new one.
        GroundMain.SetFrame($"{ownPath}?t={GameData.GetNow().Millisecond}", new() { Param = new object?[] { item, itemList_ } });
        GroundMain.ClearHistorySince(ItemListPath);
    }
}
