using Quorlane.Client.Hub;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>Measures the home room, the first place that players see in the game.</summary>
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

    /// <summary>Shows a frame of the home room with the party in it, compared with Raylib alone drawing the same surfaces.</summary>
    public static (Action, Action) Room()
    {
        ScenePlayer.Play(new Home());
        // Show some frames before the measurement, so that code which is still being compiled does not count. Players look at this room for hours.
        for (int i = 0; i < 100; i++) Window.ShowFrame(1 / 60f);
        return (() => Window.ShowFrame(1 / 60f), WorldMeasures.PlainMeshes(over: RunMeasures.DrawInterface));
    }
}
