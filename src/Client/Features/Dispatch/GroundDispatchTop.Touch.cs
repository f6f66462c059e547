using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

// Taps on the map and the tabs, and the dialogs about parties that are away.
public sealed partial class GroundDispatchTop
{
    const float FlightSeconds = 1;

    static List<int> PartiesAway => GroundDispatchUtil.GetDeliveryPartyIndices(GroundDispatchUtil.ReadPartyUnitAll());

    /// <summary>
    /// The tab to open if the address of the screen contains an unknown tab name. This is the tab for events if all parties that are away are at events.
    /// Otherwise, or if no party is away, it is the tab for the story.
    /// </summary>
    static Mode TabOfPartiesAway
    {
        get
        {
            var partiesAway = PartiesAway;
            return partiesAway.Count > 0 && partiesAway.TrueForAll(IsAtEvent) ? Mode.Event : Mode.Story;
        }
    }

    public void OnPointerClick(PointerEvent e)
    {
        var ray = MainCamera.Instance.Body.ScreenToRay(Screen.FromCanvas(e.Position));
        if (mode_ != Mode.Story || !SimplePlane.CalcRayHit(out var pointOnMap, ray, Vector3.UnitY)) return;
        var cell = Map.MapMesh.LocalToPoint(pointOnMap);
        var area = Map.Map.GetCell(cell.X, cell.Y);
        if (area != 0) OnClickArea(Data.GetWorldAreaDataInfo(area));
    }

    public void OnClickProgress() => OpenDispatchDialog(PartiesAway);

    public void OnClickTabStory()
    {
        if (mode_ == Mode.Event) GroundMain.BackToFrame("menu/MapMain");
    }

    public void OnClickTabEvent()
    {
        if (mode_ == Mode.Event) return;
        bool hasEventAreas = mapEventArea_?.ScrollList.Items.Count > 0;
        if (!hasEventAreas) CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(QUEST_CONFIRMATION__DIALOG_NO_DUNGEON));
        else
        {
            var partiesAtEvents = PartiesAway.FindAll(IsAtEvent);
            if (partiesAtEvents.Count == 0)
            {
                GroundMain.SetFrame("menu/MapEventArea?Mode=Dispatch", new() { ClearHistory = true });
                return;
            }
            OpenDispatchDialog(partiesAtEvents);
        }
        // The tap has selected the tab for events, but the screen still shows the story.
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
        // A party can only go to areas where the player has cleared a dungeon.
        if (!area.isDispacheClearOpened(difficulty_)) return;
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        bool isSecondTap = area.AreaIndex == activeArea_;
        if (isSecondTap) OpenArea(area);
        else SelectArea(area);
    }

    void SelectArea(world.area.DataInfo area)
    {
        activeArea_ = area.AreaIndex;
        ShowArea();
        Map.MoveCharacterTo(activeArea_, anim: true);
    }

    void OpenArea(world.area.DataInfo area)
    {
        var partiesInArea = PartiesAway.FindAll(unit => AreaOf(unit).AreaIndex == area.AreaIndex);
        if (partiesInArea.Count > 0)
        {
            OpenDispatchDialog(partiesInArea);
            return;
        }
        Map.MoveCameraTo(FlightSeconds, area.AreaIndex, zoom: true);
        // Index is the same id as AreaIndex, but as a plain number, which the address of the next screen needs.
        GroundMain.SetFrame($"menu/DispatchDungeonSelect?Area={area.Index}&Difficulty={difficulty_}", new() { NoFade = true });
    }

    void OpenDispatchDialog(List<int> parties)
    {
        if (parties.Count == 0) return;
        GroundDispatchDialogList.Open(new()
        {
            UnitIndices = parties,
            OnImmediately = GroundDispatchUtil.ShowResult,
            OnComplete = GroundDispatchUtil.ShowResult,
            OnClose = () => Tab.SetTabNumber((int)mode_),
            // Called when the player has called a party home early. Hides the signs that a party is away, unless another party still is.
            OnCancel = _ => ShowPartiesAway(),
        });

        void ShowPartiesAway()
        {
            Balloon.Active = PartiesAway.Exists(IsAtEvent);
            ProgressButton.Active = PartiesAway.Count > 0;
        }
    }

    static bool IsAtEvent(int unit) => AreaOf(unit).IsEvent;

    static world.area.DataInfo AreaOf(int unit)
    {
        var dungeon = Data.GetDungeonDataInfo(Data.GetPartyUnit(unit)!.DungeonIndex);
        return Data.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId);
    }
}
