using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>The map of the city at each difficulty, and the way into an area.</summary>
sealed class MapMainScene : GameScene
{
    public MapMainScene()
    {
        Do("read all news", News.Read);
        Do("go to the map", () => GroundMain.SetFrame("menu/MapMain"));
        Arrive("MapMain");
        Look("normal");
        Tap("MapMain/Difficulty/Normal");
        Wait(0.5f);
        Look("tiles turn");
        Wait(1);
        Look("hard");
        Do("on", () => Scenes.FindComponent<GroundMapMain>()!.OnDifficultyButtonClick());
        Wait(1.5f);
        Look("very hard");
        Do("back to normal", () => Scenes.FindComponent<GroundMapMain>()!.OnDifficultyButtonClick());
        Wait(1.5f);
        Do("look at the leader", () => WorldMapController.Instance.MoveCameraTo(0.3f, WorldMapController.Instance.GetActiveArea(), zoom: true));
        Wait(0.5f);
        Look("the leader");
        Tap("MapMain/Next");
        Arrive("MapDungeonList");
        Look("the story goes on");
        Do("go back", () => GroundMain.Back());
        Arrive("MapMain");
        Do("see what is open today", () => GroundMain.SetFrame("menu/MapEventArea"));
        Arrive("MapEventArea");
        Look("today");
        Do("see the towers", () => GroundMain.SetFrame("menu/MapBabelArea"));
        Arrive("MapBabelArea");
        Look("towers");
    }

    void Arrive(string screen)
    {
        Until("it is there", () => GroundMain.Instance!.CurrentFrame!.Name == screen && !ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
    }
}
