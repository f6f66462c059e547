using Quorlane.Client.Boot;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Begins with the whole game, from its own start to the home page.</summary>
public abstract class GameScene : TestScene
{
    protected override void Open()
    {
        KeyValueStore.Shared.Clear();
        // Nobody is still on the way from another scene.
        EntryPoints.Core = new();
        Scenes.Load("BootstrapMain");
    }

    protected GameScene() => EnterGame();

    protected void EnterGame()
    {
        Until("the title is there", () => BootstrapBase.Instance is Bootstrap { IsTitleReady: true });
        Until("the home page is there", Newcomer.GoesOn);
        Wait(1);
    }
}
