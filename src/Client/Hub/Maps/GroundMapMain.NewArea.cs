using Quorlane.Client.Sound;

namespace Quorlane.Client.Hub;

// After a run, leads the player to the area where the story continues. If the area is new, first shows how it opens.
public sealed partial class GroundMapMain
{
    const float PauseBetweenSteps = 0.5f;

    async Routine ShowNextArea()
    {
        var button = areaInfoList_.Find(button => button.Area.AreaIndex == NextArea);
        var area = Array.Find(areas_, area => area.AreaIndex == NextArea);
        await Wait.Seconds(PauseBetweenSteps);
        // NewlyOpenedArea is the area that the last run has opened; 0 if the next area was already open before.
        bool isNew = NewlyOpenedArea != 0;
        if (button != null && isNew) await ShowOpening(button.Area, button);
        bool opensList = area != null && GotoArea(area);
        // The screen is locked until the player has seen all changes. The list of dungeons releases the lock itself.
        if (!opensList) MapOpenInfo.End();
    }

    async Routine ShowOpening(world.area.DataInfo area, WorldMapAreaButton button)
    {
        var light = Layouts.Create("hub/AreaOpen", button.Object)!;
        light.Get<Animator>().WaitForFinish().Finally(light.Destroy);
        SoundSystem.Instance.PlaySe("SE_SYS_AREA_OPEN");
        await Wait.Seconds(PauseBetweenSteps);
        // Until now, the map has shown the area as closed. Show it as open.
        area.CloseForOpenEffect = false;
        button.Redraw(area, difficulty_, hasRescue: false, hasPortal: false);
        MapMain3d.SetViewMode(new(WorldMapController.ViewMode.NORMAL, area.AreaIndex, difficulty_));
        await GrowRoadTo(area);
        Redraw();
        await AnnounceOpening(area);
    }

    async Routine GrowRoadTo(world.area.DataInfo area)
    {
        const float RoadGrowthTime = 1;
        // The areas of the story are numbered from 1, and positions on the road from 0.
        int newRoadEnd = area.FillNumber - 1;
        int oldRoadEnd = newRoadEnd - 1;
        MapMain3d.Object.Tween(oldRoadEnd, newRoadEnd, RoadGrowthTime, roadEnd => MapMain3d.Road.Stage = roadEnd);
        await Wait.Seconds(RoadGrowthTime + PauseBetweenSteps);
    }

    static async Routine AnnounceOpening(world.area.DataInfo area)
    {
        var option = CommonDialog.Option.NEWS;
        // Let the player close the dialog even if a lesson has locked the screen.
        option.UnlockForTutorial = true;
        await CommonDialog.Open(option, Words.Of(MESSAGE_MD_COMMON.MAP_MAIN__DIALOG_UNLOCK, ("area", area.Name)));
    }
}
