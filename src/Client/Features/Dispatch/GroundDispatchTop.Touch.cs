using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

// Taps on the map and the tabs, and the dialogs about parties that are away.
public sealed partial class GroundDispatchTop
{
    const float Flight = 1;

    static List<int> PartiesAway => GroundDispatchUtil.GetDeliveryPartyIndices(GroundDispatchUtil.ReadPartyUnitAll());

    /// <summary>The tab to begin with: the events if all parties that are away are in event areas, otherwise the story.</summary>
    static Mode ModeOfParties => PartiesAway is { Count: > 0 } away && away.TrueForAll(IsAtEvent) ? Mode.Event : Mode.Story;

    public void OnPointerClick(PointerEvent e)
    {
        var sight = MainCamera.Instance.Body.ScreenToRay(Screen.FromCanvas(e.Position));
        if (mode_ != Mode.Story || !SimplePlane.CalcRayHit(out var at, sight, Vector3.UnitY)) return;
        var cell = Map.MapMesh.LocalToPoint(at);
        if (Map.Map.GetCell(cell.X, cell.Y) is not 0 and var area) OnClickArea(Data.GetWorldAreaDataInfo(area));
    }

    public void OnClickProgress() => OpenDispatchDialog(PartiesAway);

    public void OnClickTabStory()
    {
        if (mode_ == Mode.Event) GroundMain.BackToFrame("menu/MapMain");
    }

    public void OnClickTabEvent()
    {
        if (mode_ == Mode.Event) return;
        if (mapEventArea_?.ScrollList.Items.Count is not > 0) CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(QUEST_CONFIRMATION__DIALOG_NO_DUNGEON));
        else if (PartiesAway.FindAll(IsAtEvent) is { Count: > 0 } there) OpenDispatchDialog(there);
        else
        {
            GroundMain.SetFrame("menu/MapEventArea?Mode=Dispatch", new() { ClearHistory = true });
            return;
        }
        Tab.SetTabNumber((int)Mode.Story);
    }

    void OnClickArea(world.area.DataInfo area)
    {
        if (!area.GetOpenedByDifficulty(difficulty_)) return;
        if (!area.IsInSeason)
        {
            CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MAP_MAIN__DIALOG_AREA_NOT_OPENED));
            return;
        }
        if (!area.isDispacheClearOpened(difficulty_)) return;
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        if (area.AreaIndex != activeArea_)
        {
            activeArea_ = area.AreaIndex;
            ShowArea();
            Map.MoveCharacterTo(activeArea_, anim: true);
        }
        else if (PartiesAway.FindAll(unit => AreaOf(unit).AreaIndex == activeArea_) is { Count: > 0 } there) OpenDispatchDialog(there);
        else
        {
            Map.MoveCameraTo(Flight, activeArea_, zoom: true);
            GroundMain.SetFrame($"menu/DispatchDungeonSelect?Area={area.Index}&Difficulty={difficulty_}", new() { NoFade = true });
        }
    }

    void OpenDispatchDialog(List<int> parties)
    {
        if (parties.Count == 0) return;
        GroundDispatchDialogList.Open(new()
        {
            UnitIndices = parties, OnImmediately = GroundDispatchUtil.ShowResult, OnComplete = GroundDispatchUtil.ShowResult, OnClose = () => Tab.SetTabNumber((int)mode_),
            OnCancel = _ => { Balloon.Active = PartiesAway.Exists(IsAtEvent); ProgressButton.Active = PartiesAway.Count > 0; },
        });
    }

    static bool IsAtEvent(int unit) => AreaOf(unit).IsEvent;

    static world.area.DataInfo AreaOf(int unit) => Data.GetWorldAreaDataInfo((world.area.Index)Data.GetDungeonDataInfo(Data.GetPartyUnit(unit)!.DungeonIndex).AreaId);
}
