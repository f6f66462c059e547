using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The page of an event in which players collect points, with its dungeons and a shop.</summary>
public sealed class GroundMapSpecialArea : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    const string IsExchange = "IsExchange";

    world.area.DataInfo area_ = new();
    bool isExchange_;

    /// <summary>Whether the requested area exists and has a special event. A link can contain any id.</summary>
    bool IsEvent => area_.Index != 0 && area_.IsSpecialEvent;

    public MapEventAreaItem Banner { get; set; } = null!;
    public EventPointPanel Points { get; set; } = null!;
    public CommonTab Tabs { get; set; } = null!;
    public SceneObject EventPanel { get; set; } = null!;
    public SceneObject ExchangePanel { get; set; } = null!;
    public PoolBehaviour ListItemPool { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;

    public override void OnStartFrame(FrameOption opt)
    {
        area_ = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)opt.GetIntParam("Area", 0));
        // The screen has two tabs: one for the event, and one for the shop, where players exchange points.
        isExchange_ = opt.GetIntParam(IsExchange, 0) == 1;
        opt.Particle = FrameParticleType.Ash;
        opt.Caption = new XString.ID(MAP_SPECIAL_AREA__CAPTION).Get();
        opt.HeaderItems = [HeaderItem.RestructurePoint];
        ScrollList.ScrollView.NormalizedPosition = new(0, 1);
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        if (!IsEvent) return;
        await UiaData.Instance.GetPaymentProductAll().Settled();
        ScrollList.SetItems(UiaData.Instance.CachePaymentProductSupportShop.Records);
        Redraw();
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        if (!IsEvent) GroundMain.Back();
        await Wait.NextFrame;
    }

    public override void OnSaveState(FrameOption opt) => opt.UriParam[IsExchange] = isExchange_ ? "1" : "0";

    public void OnTabClick(int tab)
    {
        isExchange_ = tab == 1;
        Redraw();
    }

    public void OnGotoDungeonClick() => GroundMain.SetFrame($"/menu/MapDungeonList?Area={area_.Index}");

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = ListItemPool.Create(ScrollList.ScrollView.Content, active: true);
        var product = (UiaCachePaymentProduct.CProduct)item.Data!;
        row.Get<MapSpecialAreaItem>()!.Redraw(product, () => Exchange(product));
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => ListItemPool.Release(item.Obj!);

    void Exchange(UiaCachePaymentProduct.CProduct product) => UiaData.Instance.SupportShopPurchase(product).Done(
        () => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MAP_SPECIAL_AREA__DIALOG_EXCHANGED)).Done(_ => Redraw()), _ => { });

    void Redraw()
    {
        Tabs.SetTabNumber(isExchange_ ? 1 : 0);
        EventPanel.Active = !isExchange_;
        ExchangePanel.Active = isExchange_;
        Banner.Redraw(area_, showsEnd: true, OnGotoDungeonClick);
        Points.Redraw(area_);
    }
}
