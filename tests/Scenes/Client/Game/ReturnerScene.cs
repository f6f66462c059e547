using Quorlane.Client;
using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>
/// Lets an experienced player start a new game. The player is at school within two minutes, and has everything that others get during the opening.
/// </summary>
sealed class ReturnerScene : TestScene
{
    const double MaxTime = 120;

    double begin;

    protected override void Open()
    {
        KeyValueStore.Shared.Clear();
        Bootstrap.EnableOpening = true;
        EntryPoints.Core = new();
        Scenes.Load("BootstrapMain");
        begin = Clock.RealNow;
    }

    public ReturnerScene()
    {
        Do("begin", () => Pupil.PlayUntil(() => Scenes.FindComponent<BootstrapCommonDialog>()?.m_textTitleText.Text.Contains("はじめて") == true));
        Wait(0.5f);
        Look("new or not");
        Tap("No");
        Do("say who it is", () => Pupil.PlayUntil(() => GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop" && !ScreenLocker.IsLocked));
        Check("that took no two minutes", () => Clock.RealNow - begin < MaxTime);
        Wait(1);
        Look("home");
        Check("who came is known", () => (UiaData.Instance.Player.Name, GameOption.Instance.IsInOpening) == (Pupil.Name, false));
        Check("two friends are ready to go, as in the story", () => GameData.Instance.GetPartyUnit(0)!.GetMenberCount() == 2);
        Do("see where to go", () => GroundMain.SetFrame("menu/MapMain"));
        Until("the map is there", () => GroundMain.Instance?.CurrentFrame?.Name == "MapMain" && !ScreenLocker.IsLocked);
        Wait(1);
        Look("map");
    }
}
