using System.Numerics;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    /// <summary>The time in seconds in which the near camera catches up with the party.</summary>
    const float NearCameraCatchUpTime = 0.2f;

    Vector3 vNearCameraVelocity_, vNearCameraAt_;
    bool bPrevNearCamera_;

    /// <summary>Whether the near camera, which follows the party, is in use.</summary>
    [NotAuthored] public bool NearCameraEnable { get; set; }

    /// <summary>Whether the near camera must jump to the party in the next frame, instead of moving there.</summary>
    [NotAuthored] public bool NearCameraInitFlag { get; set; }

    /// <summary>Returns the point that the camera looks at. Effects in front of the camera are placed there.</summary>
    public Vector3 GetMainCameraAtForEffect() => NearCameraEnable ? vNearCameraAt_ : vMainCameraAt_;

    void FollowParty()
    {
        NearCameraEnable = true;
        var preset = NearPreset;
        float distance = Vector3.Distance(vMainCameraEye_, vMainCameraAt_);
        if (!bPrevNearCamera_) vNearCameraAt_ = vMainCameraAt_;
        SetLens(preset.fFOV, preset.fNear, preset.fFar);
        CatchUp(NearCameraInitFlag ? 0 : NearCameraCatchUpTime);
        mainTransform.Angles = preset.vRotateDegree;
        vMainCameraEye_ = vNearCameraAt_ - Vector3.Transform(new(0, 0, distance), mainTransform.Rotation);
        bPrevNearCamera_ = true;
        NearCameraInitFlag = false;
    }

    void StopFollowingParty()
    {
        NearCameraEnable = false;
        if (bPrevNearCamera_) vNearCameraVelocity_ = Vector3.Zero;
        bPrevNearCamera_ = false;
    }

    /// <summary>Moves the near camera smoothly towards the party, like a critically damped spring.</summary>
    void CatchUp(float time)
    {
        if (time <= 0)
        {
            vNearCameraAt_ = vMainCameraAt_;
            vNearCameraVelocity_ = Vector3.Zero;
            return;
        }
        float stiffness = 2 / time;
        float passed = Clock.Delta;
        float decay = MathF.Exp(-stiffness * passed);
        var distance = vNearCameraAt_ - vMainCameraAt_;
        var push = vNearCameraVelocity_ + distance * stiffness;
        vNearCameraAt_ = vMainCameraAt_ + (distance + push * passed) * decay;
        vNearCameraVelocity_ = (vNearCameraVelocity_ - push * stiffness * passed) * decay;
    }
}
