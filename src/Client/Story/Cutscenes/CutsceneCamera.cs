namespace Quorlane.Client.Story;

/// <summary>The dungeon's camera while a cut-scene moves it. Its rig stands at the origin, so that its places are those of the world.</summary>
sealed class CutsceneCamera
{
    (SceneObject Camera, Place At, Place Parent)? taken;

    /// <summary>None without a camera.</summary>
    public SceneObject? Take()
    {
        if (!MainCamera.IsValidCamera) return null;
        var camera = MainCamera.Instance.Object;
        taken = (camera, camera.Place, camera.Parent!.Place);
        camera.Place = camera.Parent.Place = Place.Identity;
        MainCamera.Instance.SetCutSceneOverWriteCamereMode(true);
        return camera;
    }

    public void Return()
    {
        if (taken is not var (camera, at, parent) || !camera.IsAlive) return;
        (camera.Place, camera.Parent!.Place) = (at, parent);
        MainCamera.Instance.SetCutSceneOverWriteCamereMode(false);
        taken = null;
    }
}
