using Quorlane.Client.Boot;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>The way into the game, at the pace of a real window.</summary>
static class BootMeasures
{
    sealed class Home : GameScene;

    /// <summary>Somebody who has been here before touches the title, and each button at once. The way back to the title takes turns with it.</summary>
    public static (Action, Action) FromTitle()
    {
        ScenePlayer.Play(new Home());
        ReturnToTitle();
        return (() => FramesUntil(Newcomer.GoesOn), ReturnToTitle);
    }

    static void ReturnToTitle()
    {
        GameSceneManager.Instance.RestartApplication(false);
        FramesUntil(() => BootstrapBase.Instance is Bootstrap { IsTitleReady: true });
    }

    static void FramesUntil(Func<bool> holds) => Measure.Until(holds, () => Window.Next());
}
