/*
 * Passes the core's camera commands to MainCamera.Current, which is looked up as each command
 * arrives, so a command without a camera has no effect. The query for a position on the plane is
 * the exception: it replies through ToNativeController in every case, hit or not.
 */
using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Carries out the game core's commands for the camera and for screenshots.</summary>
static class CameraCommands
{
    public static IEnumerable<Receiver> Receivers =>
    [
        CAMERA__SET_AUTO_CAMERA_INIT.To(init => MainCamera.Current?.NearCameraInitFlag = init),
        CAMERA__PLAY_ANIMATION.To((id, look, angles, loops, holds, swings) =>
            MainCamera.Current?.CameraAnimationCtrl.Play(look, id, angles, WrapModeOf(loops, holds, swings))),
        CAMERA__STOP_ANIMATION.To(() => MainCamera.Current?.CameraAnimationCtrl.Stop()),
        CAMERA__SET_AUTO_CAMERA_MODE.To(mode => MainCamera.Current?.SetCameraMode((MainCamera.CameraMode)mode)),
        TOUCH__SCREEN_POSITION_TO_PLANE_WORLD_POSITION.To((x, y) =>
        {
            // Needs a value up front: without a camera, && skips CalcRayHit, and the reply still
            // sends this point, as (0, 0, 0) with isHit false.
            var at = Vector3.Zero;
            bool isHit = MainCamera.Current is { } camera && SimplePlane.CalcRayHit(out at, camera.GetMainCamera().ScreenToRay(new(x, y)), Vector3.UnitY);
            ToNativeController.Instance.MakeCommand_ScreenPositionToPlaneWorldPosition(isHit, at.X, at.Y, at.Z);
        }),
        SCREEN_SHOT__REQUEST.To(() => MainCamera.Current?.RequestScreenShot(true)),
        DRAMA__REQUEST_SCREEN_SHOT.To(() => MainCamera.Current?.RequestDramaScreenShot()),
    ];

    /// <summary>
    /// The first flag that is set wins, in the order loops, holds, swings. For example, holds and
    /// swings together give ClampForever. Without a flag, the result is Default.
    /// </summary>
    static CameraAnimationController.WrapMode WrapModeOf(bool loops, bool holds, bool swings)
    {
        if (loops) return CameraAnimationController.WrapMode.Loop;
        if (holds) return CameraAnimationController.WrapMode.ClampForever;
        return swings ? CameraAnimationController.WrapMode.PingPong : CameraAnimationController.WrapMode.Default;
    }
}
