/*
 * Walks through the home screen in three states: as it is first reached, with the objects under
 * its UI root switched on, and with a short list of unlocks. The constructor lists the steps in
 * order, and each builds on the screen and the option flags that earlier ones left. The unlocks
 * are cut down while the side menu is open, so home is entered again with the reduced flags.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using static Quorlane.Client.Shell.GameOption;

namespace Quorlane.TestScenes;

/// <summary>
/// Shows the home screen of a new player, with its news, with everything that it can contain, and with only a few things unlocked. Also shows the side
/// menu.
/// </summary>
sealed class HomeScene : GameScene
{
    /// <summary>What the player has unlocked after the first few dungeons.</summary>
    static readonly UiUnlock[] early =
    [
        UiUnlock.WorldMap, UiUnlock.PlayerInfo, UiUnlock.MemberList, UiUnlock.TeamEdit, UiUnlock.ItemBag, UiUnlock.LoginBonus, UiUnlock.Mission, UiUnlock.Gacha, UiUnlock.Shop,
        UiUnlock.Strengthing, UiUnlock.EquipmentStrengthing, UiUnlock.CraftOther,
    ];

    /// <summary>
    /// Looked up anew on each use, because the current frame changes during the scene. It may be
    /// used only while that frame carries a GroundSchoolTop.
    /// </summary>
    static GroundSchoolTop Home => GroundMain.Instance!.CurrentFrame!.Get<GroundSchoolTop>()!;

    public HomeScene()
    {
        // Waits for a modal too, since the news covers home at first. The last wait asks for the
        // same frame without one.
        Until("home", () => GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop" && ScreenLocker.IsModaled);
        Wait(1);
        Look("news");
        Do("read all news", News.Read);
        Wait(1);
        Look("home");
        Do("show all that there can be", () =>
        {
            foreach (var part in Home.UiRootObject_.Tree())
            {
                part.Active = true;
                if (part.Name == "Number") part.Get<Label>()!.Text = "3";
            }
            var request = Home.rescueWaitButton_.Object;
            request.Part<Label>("Text").Text = "救助を待っています";
            request.Part<Image>("IconImage").Sprite = IconManager.GetUiICon("UI_Icon_Help_Team");
            Home.timeTextObject_.Get<Label>()!.Text = "もどるまで 11時間59分";
        });
        Wait(0.5f);
        Look("all at once");
        Do("to the workshop", () => Home.OnItemClickMove());
        Until("the side menu is there", () => GroundMain.Instance!.CurrentFrame!.Name == "SchoolLeftWindow");
        Wait(1);
        Look("side menu");
        Do("be rather new here", () =>
        {
            // Starts from zero, so that the unlocks listed in early are the only ones set
            // afterwards.
            GameOption.Instance.UiUnlockFlag = 0;
            foreach (var part in early) GameOption.Instance.SetUiUnlock(part, true);
        });
        Wait(0.3f);
        Look("few rooms are open");
        Do("home again", () => GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true }));
        Until("home", () => GroundMain.Instance!.CurrentFrame!.Name == "SchoolTop" && !ScreenLocker.IsModaled);
        Wait(1);
        Look("few ways from home");
    }
}
