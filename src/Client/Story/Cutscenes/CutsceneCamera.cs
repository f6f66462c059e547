namespace Quorlane.Client.Story;

/// <summary>Lends the camera of the dungeon to a cut-scene, which can then place it in world coordinates.</summary>
sealed class CutsceneCamera
{
    (SceneObject Part, Transform Home)[] borrowedParts = [];

    /// <summary>Returns the camera for the cut-scene; null if there is no camera.</summary>
    public SceneObject? Take()
    {
        if (!MainCamera.IsValidCamera) return null;
        // Stop a running camera animation first, because the current position is saved below, to be restored later.
        MainCamera.Instance.CameraAnimationCtrl.Stop();
        var camera = MainCamera.Instance.Object;
        SceneObject[] parts = [camera, camera.Parent!, MainCamera.Instance.GetMainCameraTransform()];
        borrowedParts = [.. parts.Select(part => (part, part.LocalTransform))];
        foreach (var (part, _) in borrowedParts) part.LocalTransform = Transform.Identity;
        // Let the cut-scene move the camera.
        MainCamera.Instance.SetCutSceneOverWriteCamereMode(true);
        return camera;
    }

    public void Return()
    {
        if (borrowedParts.Length == 0 || !MainCamera.IsValidCamera) return;
        foreach (var (part, home) in borrowedParts) part.LocalTransform = home;
        MainCamera.Instance.SetCutSceneOverWriteCamereMode(false);
        borrowedParts = [];
    }
}
