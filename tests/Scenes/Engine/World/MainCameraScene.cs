/*
 * Switches the running game's camera through its distance modes, a wallpaper and a held picture,
 * and saves a picture of each state. See queues the change, a short wait and the picture.
 * EmptyPlace replaces the hub first, so that all pictures show the same plain room.
 */
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows the game's camera in each of its modes, with its effects and with pictures over the 3D world.</summary>
sealed class MainCameraScene : GameScene
{
    /// <summary>
    /// Looked up at each use, so that a queued step gets the camera that exists when it runs.
    /// </summary>
    static MainCamera Camera => MainCamera.Instance;

    public MainCameraScene()
    {
        Do("read all news", News.Read);
        Do("let effects run", () =>
        {
            EmptyPlace.Open();
            Camera.SetIgnorePostEffect(false);
        });
        See("close", () => Camera.SetMainCameraDungeonAutoModeParameter());
        See("normal", () => Camera.SetMainCameraDungeonNormalModeParameter());
        See("far", () => Camera.SetMainCameraDungeonFarModeParameter());
        See("home", () => Camera.SetMainCameraDefaultParameter());
        See("wallpaper", () => Camera.SetWallpaperSprite(Bundles.Find<Sprite>("ui/ValveShadow")));
        Do("take the wallpaper away", () => Camera.SetWallpaperSprite(null));
        Do("hold the picture", () => Camera.Begin3dObjectStopScreen());
        Wait(0.1f);
        // Turns the camera while the picture is held; the next picture would show the turn if the
        // hold failed.
        Do("turn away", () => Camera.GetMainCameraTransform().Angles = new(0, 0, 0));
        See("still the same", () => { });
        Do("let it go", () => Camera.End3dObjectStopScreen());
    }

    void See(string state, Action action)
    {
        Do(state, action);
        Wait(0.1f);
        // Turns the state into a picture name: "still the same" becomes "still-the-same".
        Look(state.Replace(' ', '-'));
    }
}
