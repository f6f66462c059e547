namespace Quorlane.Client.Story;

/// <summary>The dungeon's camera while a cut-scene moves it. Its rig stands at the origin, so that its places are those of the world.</summary>
sealed class CutsceneCamera
{
    (SceneObject Part, Place Home)[] taken = [];

    /// <summary>None without a camera.</summary>
    public SceneObject? Take()
    {
        if (!MainCamera.IsValidCamera) return null;
        // Else it would be left where a ride has just put it.
        MainCamera.Instance.CameraAnimationCtrl.Stop();
        var camera = MainCamera.Instance.Object;
        taken = [.. new[] { camera, camera.Parent!, MainCamera.Instance.GetMainCameraTransform() }.Select(part => (part, part.Place))];
        foreach (var (part, _) in taken) part.Place = Place.Identity;
        MainCamera.Instance.SetCutSceneOverWriteCamereMode(true);
        return camera;
    }

    public void Return()
    {
        if (taken.Length == 0 || !MainCamera.IsValidCamera) return;
        foreach (var (part, home) in taken) part.Place = home;
        MainCamera.Instance.SetCutSceneOverWriteCamereMode(false);
        taken = [];
    }
}
