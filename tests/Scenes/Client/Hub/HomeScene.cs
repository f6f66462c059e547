using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;

namespace Quorlane.TestScenes;

/// <summary>The home screen of a new player: its three sides, and the way out.</summary>
sealed class HomeScene : GameScene
{
    static GroundSchoolTop Home => GroundMain.Instance!.CurrentFrame!.Get<GroundSchoolTop>()!;

    public HomeScene()
    {
        Until("home", () => GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop" && ScreenLocker.IsModaled);
        Wait(1);
        Look("news");
        Do("read all news", News.Read);
        Wait(1);
        Look("home");
        Do("show all that there can be", () =>
        {
            foreach (var part in Home.UiRootObject_.Tree()) part.Active = true;
            Home.timeTextObject_.Text = "もどるまで 11時間59分";
        });
        Wait(0.5f);
        Look("all at once");
        Do("to the workshop", () => Home.OnItemClickMove());
        Until("the side menu is there", () => GroundMain.Instance!.CurrentFrame!.Name == "SchoolLeftWindow");
        Wait(1);
        Look("side menu");
    }
}
