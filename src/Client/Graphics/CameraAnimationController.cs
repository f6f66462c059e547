using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>Takes the camera on a ride that somebody has laid out.</summary>
[Pending]
public sealed class CameraAnimationController : Component
{
    public bool IsPlaying => false;

    /// <summary>Puts the rig where the ride is.</summary>
    public void CheckMainCameraAnimationOverwrite() { }
}
