namespace Quorlane.Client.Graphics;

/// <summary>Replaces the 3D world by a screenshot of it while the screen with this component is open.</summary>
public sealed class Object3dStopScreen : Component
{
    protected override void OnEnable() => MainCamera.Current?.Begin3dObjectStopScreen();
    protected override void OnDisable() => MainCamera.Current?.End3dObjectStopScreen();
}
