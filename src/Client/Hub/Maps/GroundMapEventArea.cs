using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The list of areas that are open only for some time, each with its banner. Weekend areas have a separate list.</summary>
public sealed partial class GroundMapEventArea : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    bool isWeekend_;
    GroundMapMain.Mode mode_;

    public PoolBehaviour EventListItemPool { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;

    protected override bool TakesLinks => true;
    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.DungeonEvent;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        isWeekend_ = opt.GetIntParam("IsWeekend", 0) == 1;
        mode_ = Enum.TryParse(opt.GetStringParam("Mode", ""), true, out GroundMapMain.Mode mode) ? mode : GroundMapMain.Mode.Dungeon;
        bool isDispatch = mode_ == GroundMapMain.Mode.Dispatch;
        DescribeFrame(opt, isDispatch);
        ScrollList.SetItems(FindItems(isDispatch));
        ScrollList.WhyEmpty = Words.Of(isDispatch ? MAP_EVENT__EMPTY_DISPATCH : MAP_EVENT__EMPTY);
        if (!opt.IsBack) ScrollList.ScrollView.NormalizedPosition = new(0, 1);
    }

    static void DescribeFrame(FrameOption opt, bool isDispatch)
    {
        opt.IsWorldMap = true;
        // Allow links from outside the game, such as one to a call for rescue, to replace this screen.
        opt.IsMovableRescue = true;
        opt.FooterTabNum = 1;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = FrameParticleType.Ash;
        opt.Caption = new XString.ID(isDispatch ? MAP_EVENT__CAPTION_DISPATCH : MAP_EVENT__CAPTION).Get();
        opt.Subcaption = new XString.ID(MAP_EVENT__CAPTION_SECOND).Get();
        opt.FooterType = isDispatch ? GroundMainFooter.FooterType.Dispatch : GroundMainFooter.FooterType.Map;
        opt.InfoButtonEntry = isDispatch ? "talkhelp_dispatch" : "LIST_WORLDMAP";
        opt.HeaderItems = [HeaderItem.Stamina, HeaderItem.UnlockKey];
    }

    /// <summary>Returns the open areas of this list. While weekend areas are open, the normal list also gets a banner that leads to them.</summary>
    List<object> FindItems(bool isDispatch)
    {
        var now = GameData.GetNow();
        var areas = GetCurrentActiveAreas(now).Where(area => !area.IsBabel);
        if (isDispatch) areas = areas.Where(CanSendParties);
        var sortedAreas = areas.OrderBy(area => area.KeySort).ToList();
        List<object> items = [.. sortedAreas.Where(area => area.IsWeekendDungeon == isWeekend_)];
        bool hasWeekendAreas = sortedAreas.Exists(area => area.IsWeekendDungeon);
        // While weekend areas are open, the normal list also contains a banner that opens the list of weekend areas.
        if (!isWeekend_ && hasWeekendAreas && GetWeekEndAreaInfo(now) is { } weekend) items.Add(weekend);
        return items;
    }

    public override void OnActivateFrame() => WorldMapController.Current?.SetPostEffect(WorldMapController.ViewMode.EVENT);

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("MAP_EVENT_AREA_START");

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = EventListItemPool.Create(ScrollList.ScrollView.Content, active: true).Get<MapEventAreaItem>()!;
        if (item.Data is world.area.DataInfo area) row.Redraw(area, showsEnd: !isWeekend_, () => Open(area));
        else row.Redraw((WeekEndAreaInfo)item.Data!, () => GroundMain.SetFrame($"menu/MapEventArea?IsWeekend=1&Mode={mode_}"));
        return row.Object;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => EventListItemPool.Release(item.Obj!);

    void Open(world.area.DataInfo area)
    {
        string screen = mode_ == GroundMapMain.Mode.Dispatch ? "DispatchDungeonSelect" : "MapDungeonList";
        GroundMain.SetFrame($"menu/{screen}?Area={area.Index}", new() { NoFade = true });
    }

    static bool CanSendParties(world.area.DataInfo area) => area.CategoryInfo != world.area.Category.CATEGORY_KEY && area.Dungeons.Any(dungeon => dungeon.IsCleared());
}
