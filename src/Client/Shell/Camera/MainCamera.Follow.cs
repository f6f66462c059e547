using System.Numerics;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    /// <summary>Despite the name, a time: how many seconds the near camera takes to catch up with the party.</summary>
    const float NEAR_CAMERA_SPEED = 0.2f;

    /// <summary>The point that the near camera looks at. It follows the party with a short delay.</summary>
    Vector3 vAutoCameraTempAt_;

    /// <summary>The speed of vAutoCameraTempAt_, in metres per second.</summary>
    Vector3 vAutoCameraVelocity_;

    /// <summary>Whether the near camera was already in use in the last frame.</summary>
    bool bPrevNearCamera_;

    /// <summary>Whether the near camera, which follows the party, is in use.</summary>
    [NotAuthored] public bool NearCameraEnable { get; set; }

    /// <summary>Whether the near camera must jump to the party in the next frame, instead of moving there.</summary>
    [NotAuthored] public bool NearCameraInitFlag { get; set; }

    /// <summary>Returns the point that the camera looks at. Effects in front of the camera are placed there.</summary>
    public Vector3 GetMainCameraAtForEffect() => NearCameraEnable ? vAutoCameraTempAt_ : vMainCameraAt_;

    void FollowParty()
    {
        NearCameraEnable = true;
        var preset = NearPreset;
        float distance = Vector3.Distance(vMainCameraEye_, vMainCameraAt_);
        // When the near camera comes into use, start at the party itself.
        if (!bPrevNearCamera_) vAutoCameraTempAt_ = vMainCameraAt_;
        SetLens(preset.fFOV, preset.fNear, preset.fFar);
        if (NearCameraInitFlag) JumpToParty();
        else CatchUp();
        mainTransform.Angles = preset.vRotateDegree;
        vMainCameraEye_ = vAutoCameraTempAt_ - Vector3.Transform(new(0, 0, distance), mainTransform.Rotation);
        bPrevNearCamera_ = true;
        NearCameraInitFlag = false;
    }

    void StopFollowingParty()
    {
        NearCameraEnable = false;
        if (bPrevNearCamera_) vAutoCameraVelocity_ = Vector3.Zero;
        bPrevNearCamera_ = false;
    }

    void JumpToParty()
    {
        vAutoCameraTempAt_ = vMainCameraAt_;
        vAutoCameraVelocity_ = Vector3.Zero;
    }

    /// <summary>
    /// Moves the near camera smoothly towards the party, as if a spring pulled it there without swinging. The formulas are those of a critically damped spring.
    /// </summary>
    void CatchUp()
    {
        // Pull vAutoCameraTempAt_, the point that the camera looks at, towards vMainCameraAt_, the party's position. The formulas are those of a spring that
        // does not swing past its target (critical damping).
        float stiffness = 2 / NEAR_CAMERA_SPEED;
        float passed = Clock.Delta;
        float decay = MathF.Exp(-stiffness * passed);
        var distance = vAutoCameraTempAt_ - vMainCameraAt_;
        var push = vAutoCameraVelocity_ + distance * stiffness;
        vAutoCameraTempAt_ = vMainCameraAt_ + (distance + push * passed) * decay;
        vAutoCameraVelocity_ = (vAutoCameraVelocity_ - push * stiffness * passed) * decay;
    }
}
