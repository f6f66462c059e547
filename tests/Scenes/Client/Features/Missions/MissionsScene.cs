using Quorlane.Client.Features.Missions;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Deed = Quorlane.Records.xd.MissionItem.Type;

namespace Quorlane.TestScenes;

/// <summary>Shows the missions and their rewards. The player receives some rewards one by one, and then all others at once.</summary>
sealed class MissionsScene : GameScene
{
    MissionSub? shown;
    double since;

    static GroundMissionSelectSystem Screen => Scenes.FindComponent<GroundMissionSelectSystem>()!;

    static GameCore.Missions.PlayerMissions Kept => EntryPoints.Core.Player.Missions;

    public MissionsScene()
    {
        Do("read all news", News.Read);
        Wait(4);
        Do("do much of it", () =>
        {
            foreach (var deed in (Deed[])[Deed.Enter, Deed.Clear, Deed.Eat]) Kept.Note(deed, 12);
            Kept.Note(Deed.Defeat, 100);
        });
        Tap("MissionButton/Button");
        Until("the missions are there", () => GroundMain.Instance!.CurrentFrame!.Name == "MissionSelectSystem" && !ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
        Look("daily");
        Do("receive a reward", () => Screen.OnSelectSystemButtonClick(UiaData.Instance.DailyMissionlist[0]));
        Read("a reward");
        Do("look at what is still to do", () => Screen.OnSelectSystemButtonClick(UiaData.Instance.DailyMissionlist.Find(mission => mission.hitDateTime == 0)!));
        Read("a mission");
        Do("see what lasts", () => Player.Tap(Screen.tabObject_.impl!.tabDisableObject[1].Object));
        Wait(0.5f);
        Look("what lasts");
        Tap("MissionSelectSystem/Bulk");
        Until("it asks", () => ScreenLocker.IsOpenCommonDialog);
        Do("receive all", () => Scenes.FindComponent<CommonDialog>()!.OnButtonClick(0));
        Read("the first of all");
        Until("the others come and go by themselves, and the last one stays", IsOpenForLong);
        Do("close it", Player.PressBack);
        Until("the screen is free", () => !ScreenLocker.IsLockedOrModal);
        Check("nothing more is due", () => UiaData.Instance.AchieveMissionlist.GetHitMissionCount() == 0 && !Screen.bulkButton_.Interactable);
        Do("let the day end", () =>
        {
            Kept.Date = ABS_UTIL.GetQelDateTime(Client.GameData.GetNow().AddDays(-1));
            foreach (var mission in UiaData.Instance.DailyMissionlist) mission.limitDateTime = ABS_UTIL.GetQelDateTime(Client.GameData.GetBeginningOfDay().AddSeconds(-1));
        });
        Do("go back to the day's missions", () => Player.Tap(Screen.tabObject_.impl!.tabDisableObject[0].Object));
        Tap("MissionSelectSystem/Bulk");
        Until("it asks again", () => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        Do("be too late", () => Scenes.FindComponent<CommonDialog>()!.OnButtonClick(0));
        Until("it is told", () => !ScreenLocker.IsLocked && Scenes.FindComponent<CommonDialog>()?.m_textTitleText.Text == "時間切れ");
        Wait(0.5f);
        Look("too late");
        Do("close it", Player.PressBack);
        Until("the new day's missions are there", () => UiaData.Instance.DailyMissionlist.TrueForAll(mission => mission.nowPoint == 0));
        Wait(0.5f);
        Look("a new day");
        Do("see the first steps", () => Player.Tap(Screen.tabObject_.impl!.tabDisableObject[4].Object));
        Wait(4);
    }

    /// <summary>Returns whether the same window has been open for longer than the windows that close by themselves.</summary>
    bool IsOpenForLong()
    {
        const float Longer = 2;
        var now = Scenes.FindComponent<MissionSub>();
        if (now == null || now != shown)
        {
            shown = now;
            since = Clock.Now;
        }
        return Clock.Now - since > Longer;
    }

    void Read(string dialog)
    {
        Until($"{dialog} is there", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked && Scenes.FindComponent<MissionSub>() != null);
        Wait(0.6f);
        Look(dialog);
        Do("close it", Player.PressBack);
        Wait(1);
    }
}
