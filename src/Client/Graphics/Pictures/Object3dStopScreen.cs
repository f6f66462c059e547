namespace Quorlane.Client.Graphics;

/// <summary>While its screen is open, a still picture takes the place of the world behind it.</summary>
public sealed class Object3dStopScreen : Component
{
    protected override void OnEnable() => MainCamera.Current?.Begin3dObjectStopScreen();
    protected override void OnDisable() => MainCamera.Current?.End3dObjectStopScreen();
}
