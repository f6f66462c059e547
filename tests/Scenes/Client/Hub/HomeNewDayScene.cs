/*
 * Makes the game believe that the last visit from the title was a day ago, then taps the dungeon
 * button. The notice of a new day must come up, and after it the home screen must have a new room
 * and no lock left over.
 */
using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Lets midnight pass while the player is on the home screen. The game must start the new day before the player can leave for a dungeon.</summary>
sealed class HomeNewDayScene : GameScene
{
    static SceneObject Shown => GroundMain.Instance!.CurrentFrame!;
    /// <summary>
    /// Keeps the room from before the change, so that the check can tell a rebuilt room from the
    /// old one.
    /// </summary>
    SchoolTop3DController? yesterday;

    public HomeNewDayScene()
    {
        Do("read all news", News.Read);
        Do("a day passes", () =>
        {
            yesterday = SchoolTop3DController.Instance;
            // Moves the remembered time back by a day instead of moving the clock on.
            UiaData.Instance.SetLastFromTitle(GameData.GetNow().AddDays(-1));
        });
        Do("set out", () => Player.Tap(Shown.Find("DungeonButton")!));
        Until("it tells", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("a new day");
        Do("close it", Player.PressBack);
        Do("read all news", News.Read);
        Check("the day has begun", () => Shown.Get<GroundSchoolTop>() is { UiRootObject_.Active: true } && !UiaData.Instance.CheckDayChangeForHome());
        Check("the room is that of the new day", () => SchoolTop3DController.Current is { Ready: true } room && room != yesterday);
        Look("the room of a new day");
        Check("nothing is left locked", () => ScreenLocker.Instance is { lockCount_: 0, lockCountTutorial_: 0 });
    }
}
