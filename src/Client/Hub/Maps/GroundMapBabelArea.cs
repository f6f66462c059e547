using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The list of towers, where players climb for the highest score.</summary>
public sealed class GroundMapBabelArea : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    public PoolBehaviour EventListItemPool { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.IsWorldMap = true;
        // Allow links from outside the game, such as one to a call for rescue, to replace this screen.
        opt.IsMovableRescue = true;
        opt.FooterTabNum = 3;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = FrameParticleType.Ash;
        opt.Caption = new XString.ID(MAP_BABEL_AREA__CAPTION).Get();
        opt.Subcaption = new XString.ID(MAP_BABEL_AREA__CAPTION_SECOND).Get();
        opt.FooterType = GroundMainFooter.FooterType.Map;
        opt.InfoButtonEntry = "LIST_WORLDMAP";
        opt.HeaderItems = [HeaderItem.Stamina, HeaderItem.Vestrel];
        ScrollList.SetItems(GroundMapEventArea.GetCurrentActiveAreas(GameData.GetNow()).Where(area => area.IsBabel).OrderBy(area => area.KeySort));
        if (!opt.IsBack) ScrollList.ScrollView.NormalizedPosition = new(0, 1);
    }

    public override void OnActivateFrame() => WorldMapController.Current?.SetPostEffect(WorldMapController.ViewMode.EVENT);

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("WORLD_MAP_BABEL_START");

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = EventListItemPool.Create(ScrollList.ScrollView.Content, active: true);
        row.Get<MapBabelAreaItem>()!.Redraw((world.area.DataInfo)item.Data!);
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => EventListItemPool.Release(item.Obj!);

    public void OnBabelMissionButtonClick() => GroundMain.SetFrame("menu/MissionSelectSystem?mode=event");
    public void OnScheduleButonClick() => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MAP_BABEL_AREA__DIALOG_SCHEDULE));
}
