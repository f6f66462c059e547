using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows the splash screens. A new player reads them one by one, and other players come to the title at once.</summary>
sealed class SplashScene : TestScene
{
    public SplashScene()
    {
        Wait(1);
        Look("who made it");
        Tap("Screen");
        Wait(1);
        Look("how to play");
        Tap("Screen");
        Wait(1);
        Look("made up");
        Tap("Screen");
        Until("the title is there", () => Scenes.FindObject("Start") is { ActiveInTree: true });
        Do("start again", () => Scenes.Load("Bootstrap"));
        Until("the splash is there", () => Scenes.FindObject("Screen") is { ActiveInTree: true });
        Tap("Screen");
        Until("the title is there at once", () => Scenes.FindObject("Start") is { ActiveInTree: true });
    }

    protected override void Open()
    {
        KeyValueStore.Shared.Clear();
        Scenes.Load("Bootstrap");
    }
}
