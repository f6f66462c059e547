using Quorlane.Client.Boot;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>Measures the way from the title into the game, at the frame rate of a real window.</summary>
static class BootMeasures
{
    sealed class Home : GameScene;

    /// <summary>
    /// Measures the time from the touch on the title until a returning player is in the game. Each button is pressed as soon as it shows. The other
    /// column is the way back to the title.
    /// </summary>
    public static (Action, Action) FromTitle()
    {
        ScenePlayer.Play(new Home());
        ReturnToTitle();
        return (() => FramesUntil(Newcomer.TryEnterGame), ReturnToTitle);
    }

    static void ReturnToTitle()
    {
        GameSceneManager.Instance.RestartApplication(false);
        FramesUntil(() => BootstrapBase.Instance is Bootstrap { IsTitleReady: true });
    }

    static void FramesUntil(Func<bool> holds) => Measure.Until(holds, () => Window.Next());
}
