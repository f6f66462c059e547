using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>A camera that always looks at the party from far above. It draws nothing, and only calculates positions on the screen.</summary>
public sealed class PopupForceLookingDownCamera : Component, IUpdate
{
    Camera camera = null!;

    protected override void OnCreate()
    {
        camera = Object.GetOrAdd<Camera>();
        camera.Enabled = false;
    }

    /// <summary>Returns where this camera would show a world position, in units of the canvas.</summary>
    public Vector2 GetWorldToScreen(Vector3 world) => camera.OnCanvas(world);

    /// <summary>Returns whether the lower left or the upper right corner of a rectangle is on the screen.</summary>
    public static bool IsInScreen(Vector2 center, float halfWidth, float halfHeight)
    {
        var halfScreen = Screen.CanvasSize / 2;
        var halfSize = new Vector2(halfWidth, halfHeight);
        return IsInside(center - halfSize) || IsInside(center + halfSize);

        bool IsInside(Vector2 corner) => MathF.Abs(corner.X) <= halfScreen.X && MathF.Abs(corner.Y) <= halfScreen.Y;
    }

    public void Update()
    {
        if (MainCamera.Current is not { } mainCamera) return;
        var preset = mainCamera.GetFarCameraParameter();
        camera.Far = preset.fFar;
        camera.Near = preset.fNear;
        // AspectYMag is the height of the screen relative to its normal height.
        camera.FieldOfView = preset.fFOV * GraphicsSystem.AspectYMag;
        Object.Position = mainCamera.GetMainCameraAt() + preset.vEye;
        Object.Angles = preset.vRotateDegree;
    }
}
