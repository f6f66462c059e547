using Quorlane.Client.Hub;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>The room that players come home to.</summary>
static class HomeMeasures
{
    sealed class Home : GameScene
    {
        public Home()
        {
            Until("the room is there", () => SchoolTop3DController.Current is { Ready: true });
            Wait(1);
            Do("read all news, which would hide it", News.Read);
            Wait(1);
        }
    }

    /// <summary>The room with its party, beside the same surfaces drawn by Raylib alone.</summary>
    public static (Action, Action) Room()
    {
        ScenePlayer.Play(new Home());
        // Players have this frame for hours, so what is still compiled at first does not count.
        for (int i = 0; i < 100; i++) Window.ShowFrame(1 / 60f);
        return (() => Window.ShowFrame(1 / 60f), WorldMeasures.PlainMeshes(over: RunMeasures.DrawInterface));
    }
}
