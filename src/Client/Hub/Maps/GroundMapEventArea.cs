using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The list of areas that are open only for some time, each with its banner. The areas of the weekend have a list of their own.</summary>
public sealed partial class GroundMapEventArea : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    bool isWeekend_;
    GroundMapMain.Mode mode_;

    public PoolBehaviour EventListItemPool { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;

    protected override bool TakesLinks => true;
    protected override GameOption.UiUnlock UnlockFor(FrameOption opt) => GameOption.UiUnlock.DungeonEvent;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        isWeekend_ = opt.GetIntParam("IsWeekend", 0) == 1;
        mode_ = Enum.TryParse(opt.GetStringParam("Mode", ""), true, out GroundMapMain.Mode mode) ? mode : GroundMapMain.Mode.Dungeon;
        bool isDispatch = mode_ == GroundMapMain.Mode.Dispatch;
        opt.IsWorldMap = true;
        opt.IsMovableRescue = true;
        opt.FooterTabNum = 1;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = FrameParticleType.Ash;
        opt.Caption = new XString.ID(isDispatch ? MAP_EVENT__CAPTION_DISPATCH : MAP_EVENT__CAPTION).Get();
        opt.Subcaption = new XString.ID(MAP_EVENT__CAPTION_SECOND).Get();
        (opt.FooterType, opt.InfoButtonEntry) = isDispatch ? (GroundMainFooter.FooterType.Dispatch, "talkhelp_dispatch") : (GroundMainFooter.FooterType.Map, "LIST_WORLDMAP");
        opt.HeaderItems = [HeaderItem.Stamina, HeaderItem.UnlockKey];

        var now = GameData.GetNow();
        var areas = GetCurrentActiveAreas(now).Where(area => !area.IsBabel && (!isDispatch || CanSendParties(area)))
            .OrderBy(area => area.KeySort).ToLookup(area => area.IsWeekendDungeon);
        // Add a banner that opens the list for the weekend, unless that list is empty or already open.
        ScrollList.SetItems([.. areas[isWeekend_], .. !isWeekend_ && areas[true].Any() && GetWeekEndAreaInfo(now) is { } weekend ? [weekend] : Array.Empty<object>()]);
        ScrollList.WhyEmpty = Words.Of(isDispatch ? MAP_EVENT__EMPTY_DISPATCH : MAP_EVENT__EMPTY);
        if (!opt.IsBack) ScrollList.ScrollView.NormalizedPosition = new(0, 1);
    }

    public override void OnActivateFrame() => WorldMapController.Current?.SetPostEffect(WorldMapController.ViewMode.EVENT);

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("MAP_EVENT_AREA_START");

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = EventListItemPool.Create(ScrollList.ScrollView.Content, true).Get<MapEventAreaItem>()!;
        if (item.Data is world.area.DataInfo area) row.Redraw(area, showsEnd: !isWeekend_, () => Open(area));
        else row.Redraw((WeekEndAreaInfo)item.Data!, () => GroundMain.SetFrame($"menu/MapEventArea?IsWeekend=1&Mode={mode_}"));
        return row.Object;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => EventListItemPool.Release(item.Obj!);

    void Open(world.area.DataInfo area) =>
        GroundMain.SetFrame($"menu/{(mode_ == GroundMapMain.Mode.Dispatch ? "DispatchDungeonSelect" : "MapDungeonList")}?Area={area.Index}", new() { NoFade = true });

    static bool CanSendParties(world.area.DataInfo area) => area.CategoryInfo != world.area.Category.CATEGORY_KEY && area.Dungeons.Any(dungeon => dungeon.IsCleared());
}
