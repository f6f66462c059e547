using System.Numerics;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Client.Hub.UiaCacheRescueCall;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The list of other players' parties that wait for rescue.</summary>
public sealed class GroundMapRescueList : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    internal const string SortOrderKey = "GroundMapRescueList.RescueMode";

    static readonly (MESSAGE_MD_COMMON Caption, Func<CRescueCall, bool> IsAtTop)[] sortOrders =
    [
        (MAP_RESCUE_LIST__BUTTON_GUILD_FRIENDS, call => call.OtherPlayer.IsFriend || call.OtherPlayer.IsSameGuild),
        (MAP_RESCUE_LIST__BUTTON_COMMON, call => !call.RescueRequest.GetAreaDataInfo().IsEvent),
        (MAP_RESCUE_LIST__BUTTON_EVENT, call => call.RescueRequest.GetAreaDataInfo().IsEvent),
    ];

    List<CRescueCall> items = [];
    int rescueMode_;

    public PoolBehaviour ListItemPool { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;
    public SceneObject FilterButton { get; set; } = null!;

    static KeyValueStore Settings => KeyValueStore.Shared;

    protected override bool TakesLinks => true;
    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.Rescue;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        // rescueMode_ is the index of the chosen sort order. If the stored number is too high, change it to a valid index.
        rescueMode_ = Math.Abs(Settings.GetInt(SortOrderKey) % sortOrders.Length);
        bool isDispatch = Enum.TryParse(opt.GetStringParam("Mode", ""), true, out GroundMapMain.Mode mode) && mode == GroundMapMain.Mode.Dispatch;
        opt.IsWorldMap = true;
        // Allow links from outside the game, such as one to a call for rescue, to replace this screen.
        opt.IsMovableRescue = true;
        opt.FooterTabNum = GroundMainFooter.RescueTab;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = FrameParticleType.Ash;
        opt.Caption = new XString.ID(MAP_RESCUE_LIST__CAPTION).Get();
        opt.Subcaption = new XString.ID(MAP_RESCUE_LIST__CAPTION_SECOND).Get();
        opt.FooterType = isDispatch ? GroundMainFooter.FooterType.Dispatch : GroundMainFooter.FooterType.Map;
        opt.InfoButtonEntry = "LIST_WORLDMAP";
        opt.HeaderItems = [HeaderItem.Stamina, HeaderItem.UnlockKey];
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        ScrollList.AwaitItems();
        items = await Find(opt.GetIntParam("id", -1));
        WorldMapController.Current?.ShowFirst(null, 0);
        Redraw();
    }

    public override void OnActivateFrame() => WorldMapController.Current?.SetPostEffect(WorldMapController.ViewMode.RESCUE);

    public override Routine? OnDeactivateFrame()
    {
        WorldMapController.Current?.SetPostEffect(WorldMapController.ViewMode.NORMAL);
        return null;
    }

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("MAP_RESCUE_LIST_START");

    public void OnFilterClick()
    {
        rescueMode_ = (rescueMode_ + 1) % sortOrders.Length;
        Settings.Set(SortOrderKey, rescueMode_);
        Redraw();
    }

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = ListItemPool.Create(ScrollList.ScrollView.Content, active: true);
        var call = (CRescueCall)item.Data!;
        row.Get<RescueListItem>()!.SetRescueCall(call, () => Run(Help(call)));
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => ListItemPool.Release(item.Obj!);

    /// <param name="id">The id of the only call to show, for example from a link; below 0 for all calls.</param>
    static async Routine<List<CRescueCall>> Find(int id)
    {
        var server = UiaData.Instance;
        bool wantsAll = id < 0;
        if (wantsAll)
        {
            await server.GetRescueCallList().Settled();
            return server.CacheRescueCallAll;
        }
        var call = server.GetRescueCallByRescueId(id);
        await call.Settled();
        // GetRescueCallByRescueIdSub1 returns whether the player may answer the call.
        bool canHelp = call.IsResolved && server.GetRescueCallByRescueIdSub1(call.Value);
        return canHelp ? [call.Value] : [];
    }

    void Redraw()
    {
        // The player changes the sort order with FilterButton. rescueMode_ is the index of the current order.
        var (nameOfSortOrder, isAtTop) = sortOrders[rescueMode_];
        items = [.. items.OrderByDescending(isAtTop)];
        // With the area NONE, ReadBoostExecute returns the boosts that are active in any area.
        var activeBoosts = GameData.Instance.ReadBoostExecute(world.area.Index.NONE);
        RescueListItem.BoostEnabled = activeBoosts.Any(boost => boost.effectIndex == (uint)DungeonBoost.EffectIndex.BOOST_FRIEND);
        ScrollList.SetItems(items);
        ScrollList.ScrollView.Vertical = items.Count > 0;
        var topOfList = new Vector2(0, 1);
        ScrollList.ScrollView.NormalizedPosition = topOfList;
        FilterButton.Active = items.Count > 0;
        FilterButton.Part<Label>("Text").Text = Words.Of(nameOfSortOrder);
    }

    static async Routine Help(CRescueCall call)
    {
        var request = call.RescueRequest;
        if (!await GroundMapDungeonListItem.CheckCanEnterDungeon(request.GetDungeonDataInfo(), isRescue: true)) return;
        UiaData.Instance.CacheHelper.Clear();
        GroundMain.SetFrame($"menu/MapFriendSelect?Dungeon={request.DungeonIndex}&Rescue={request.RescueId}&RescuePlayerId={call.PlayerId}");
    }
}
