using System.Numerics;
using Quorlane.Client.Native;
using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>Takes the camera on a ride that somebody has laid out.</summary>
[Pending]
public sealed class CameraAnimationController : Component
{
    public bool IsPlaying => false;

    public enum WrapMode { Default, Loop, ClampForever, PingPong }

    /// <summary>Until there are rides, each ends as soon as it begins: the game core waits for that.</summary>
    public void Play(uint gfxSymbol, int nativeControlId, Vector3 vStartRotate, WrapMode eWrapMode) =>
        ToNativeController.Instance.MakeCommand_FinishedCameraAnimation(nativeControlId);
    public void Stop() { }

    /// <summary>Puts the rig where the ride is.</summary>
    public void CheckMainCameraAnimationOverwrite() { }
}
