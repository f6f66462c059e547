using Quorlane.Client.Sound;

namespace Quorlane.Client.Hub;

// The story goes on in another area: its sign lights up, the road grows, and the player goes there.
public sealed partial class GroundMapMain
{
    const float Beat = 0.5f;

    async Routine ShowNewArea()
    {
        var area = Array.Find(areas_, area => area.AreaIndex == NewArea);
        var button = areaInfoList_.Find(button => button.Area == area);
        if (area == null || button == null)
        {
            // Nobody else would give the screen back.
            MapOpenInfo.End();
            return;
        }
        await Wait.Seconds(Beat);
        var light = Layouts.Create("hub/AreaOpen", button.Object)!;
        light.Get<Animator>().WaitForFinish().Finally(light.Destroy);
        SoundSystem.Instance.PlaySe("SE_SYS_AREA_OPEN");
        await Wait.Seconds(Beat);
        area.CloseForOpenEffect = false;
        button.Redraw(area, difficulty_, hasRescue: false, hasPortal: false);
        MapMain3d.SetViewMode(new(WorldMapController.ViewMode.NORMAL, area.AreaIndex, difficulty_));
        int before = area.FillNumber - 2;
        MapMain3d.Object.Tween(before, before + 1, 1, stage => MapMain3d.Road.Stage = stage);
        await Wait.Seconds(1 + Beat);
        Redraw();
        var option = CommonDialog.Option.NOTICE_CLOSE;
        option.UnlockForTutorial = true;
        await CommonDialog.Open(option, Words.Of(MESSAGE_MD_COMMON.MAP_MAIN__DIALOG_UNLOCK, ("area", area.Name)));
        // Its list shows the rest, and gives the screen back.
        if (!GotoArea(area)) MapOpenInfo.End();
    }
}
