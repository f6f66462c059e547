using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The towers, where players climb for the highest score.</summary>
public sealed class GroundMapBabelArea : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    public PoolBehaviour EventListItemPool { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        (opt.IsWorldMap, opt.IsMovableRescue, opt.FooterTabNum, opt.Background, opt.Particle) = (true, true, 3, FrameBackgroundType.None, FrameParticleType.Ash);
        (opt.Caption, opt.Subcaption) = (new XString.ID(MAP_BABEL_AREA__CAPTION).Get(), new XString.ID(MAP_BABEL_AREA__CAPTION_SECOND).Get());
        (opt.FooterType, opt.InfoButtonEntry, opt.HeaderItems) = (GroundMainFooter.FooterType.Map, "LIST_WORLDMAP", [HeaderItem.Stamina, HeaderItem.Vestrel]);
        ScrollList.SetItems(GroundMapEventArea.GetCurrentActiveAreas(GameData.GetNow()).Where(area => area.IsBabel).OrderBy(area => area.KeySort));
        if (!opt.IsBack) ScrollList.ScrollView.NormalizedPosition = new(0, 1);
    }

    public override void OnActivateFrame() => WorldMapController.Current?.SetPostEffect(WorldMapController.ViewMode.EVENT);

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("WORLD_MAP_BABEL_START");

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = EventListItemPool.Create(ScrollList.ScrollView.Content, true);
        row.Get<MapBabelAreaItem>()!.Redraw((world.area.DataInfo)item.Data!);
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => EventListItemPool.Release(item.Obj!);

    public void OnBabelMissionButtonClick() => GroundMain.SetFrame("menu/MissionSelectSystem?mode=event");
    public void OnScheduleButonClick() => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MAP_BABEL_AREA__DIALOG_SCHEDULE));
}
