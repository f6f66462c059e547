using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using static Quorlane.Records.Const.ResultCode;

namespace Quorlane.Client.Items;

/// <summary>
/// A piece of equipment grows here. The screen shows what the next step takes and brings, asks, carries it out, keeps it, and celebrates it. Screens
/// derive from it for each way to grow.
/// </summary>
public abstract class GearFrame : FrameBase
{
    protected const string List = "menu/GroundItemList";

    string path = "";

    /// <summary>None when it was sold or used up.</summary>
    [NotAuthored] protected Item? item_ { get; private set; }
    [NotAuthored] protected IReadOnlyList<Item>? itemList_ { get; private set; }

    public ItemDetailBaseCommon baseCommon_ { get; set; } = null!;
    public ItemDetailBaseSwitchItemButton baseSwitchItemButton_ { get; set; } = null!;
    /// <summary>The ways to other items and to the materials.</summary>
    public SceneObject Aside { get; set; } = null!;
    /// <summary>Gives way to the show.</summary>
    public SceneObject targetPane_ { get; set; } = null!;
    public ItemDetailBaseParamAttr baseParamAttr_ { get; set; } = null!;
    public ItemDetailBaseParamValue baseParamValue_ { get; set; } = null!;
    public SceneObject SkillExplanationPos { get; set; } = null!;

    /// <summary>The way to the next step. A word of praise takes its place after each.</summary>
    public SceneObject Way { get; set; } = null!;
    public Label successEffect_ { get; set; } = null!;
    public ItemDetailBaseSelectMaterial baseSelectMaterial_ { get; set; } = null!;
    public Button decideButton_ { get; set; } = null!;

    protected static GameData Data => GameData.Instance;

    /// <summary>The keeper's words for each state of the screen, if any.</summary>
    protected abstract string? Welcome { get; }
    protected abstract string Sound { get; }
    protected abstract string Question { get; }
    protected abstract string Praise { get; }

    /// <summary>Whoever lacks something may try, and hears from the keeper what it is.</summary>
    private protected virtual bool MayTryInVain => true;

    private protected abstract GearGrowth Read(Item item, bool isReal);

    /// <summary>Shows what is particular to this way to grow.</summary>
    private protected virtual void ShowNext(Item item, GearGrowth next) { }

    /// <summary>Goes on with the next step, or leaves when there is none.</summary>
    private protected abstract Routine Settle(Item before, Item item);

    public override void OnStartFrame(FrameOption opt)
    {
        path = opt.LocalPath;
        var param = opt.Param as object?[] ?? [];
        Data.RefreshWarehouse();
        item_ = param.FirstOrDefault() is Item { XId: var xid } ? Data.GetItemWarehouse().GetItem(xid)?.Copy() : null;
        // The player may have sold some of them on the way to the materials.
        itemList_ = (param.ElementAtOrDefault(1) as IReadOnlyList<Item>)?.Where(item => Data.GetItemWarehouse().GetItem(item.XId) != null).ToList();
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
    public void OnDecideSelectMaterial() => Grow(item_!).AsPromise();

    protected override void OnCreate() => baseParamValue_.MakeWindow(SkillExplanationPos);

    protected void Setup(Item item)
    {
        var next = Read(item, isReal: false);
        Show(item, next.Values);
        Way.Active = true;
        successEffect_.Object.Active = false;
        baseSelectMaterial_.Setup(next.Materials, next.Counts, next.Money, next.Junk);
        decideButton_.Interactable = MayTryInVain || next.Result == NoError;
        ShowNext(item, next);
    }

    protected static async Routine Tell(string text) => await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, text);

    private protected virtual Routine Celebrate(Production show) => baseCommon_.Forge(show, Object);

    void Show(Item item, int[]? values)
    {
        baseCommon_.SetCommon(item);
        baseParamAttr_.ValueSet(item);
        if (values == null) baseParamValue_.ValueSet(item);
        else baseParamValue_.ValueSet(item, values);
    }

    async Routine Grow(Item item)
    {
        var before = item.Copy();
        if (!await GearGrowth.CarryOut(Question, isReal => Read(item, isReal))) return;
        Aside.Active = false;
        await Production.Play(targetPane_, Sound, async show =>
        {
            baseCommon_.Object.Active = false;
            await Celebrate(show);
        }, () => ShowSuccess(item));
        Aside.Active = true;
        successEffect_.Object.Active = false;
        await Settle(before, item);
    }

    void ShowSuccess(Item item)
    {
        item.ReadBaseParameterByXid((int)item.XId);
        baseCommon_.Object.Active = true;
        Show(item, null);
        Way.Active = false;
        successEffect_.Object.Active = true;
        successEffect_.Text = Praise;
        SoundSystem.Instance.GroundPlayVoice(Fate.Dice().Next(2) == 0 ? "VO_102_SHOP_13" : "VO_102_SHOP_14");
    }

    /// <summary>The way back from another item of the list leads to the list.</summary>
    void OnSwitchItem(Item item)
    {
        GroundMain.SetFrame($"{path}?t={GameData.GetNow().Millisecond}", new() { Param = new object?[] { item, itemList_ } });
        GroundMain.ClearHistorySince(List);
    }
}
