using System.Numerics;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    /// <summary>Seconds that the close camera takes to catch up.</summary>
    const float NEAR_CAMERA_SPEED = 0.2f;

    Vector3 vAutoCameraVelocity_, vAutoCameraTempAt_;
    bool bPrevNearCamera_;

    /// <summary>The close camera follows the party.</summary>
    [NotAuthored] public bool NearCameraEnable { get; set; }

    /// <summary>The close camera is to be with the party at once.</summary>
    [NotAuthored] public bool NearCameraInitFlag { get; set; }

    /// <summary>What effects should be seen with.</summary>
    public Vector3 GetMainCameraAtForEffect() => NearCameraEnable ? vAutoCameraTempAt_ : vMainCameraAt_;

    void FollowParty()
    {
        NearCameraEnable = true;
        var preset = NearPreset;
        float distance = Vector3.Distance(vMainCameraEye_, vMainCameraAt_);
        if (!bPrevNearCamera_) vAutoCameraTempAt_ = vMainCameraAt_;
        SetLens(preset.fFOV, preset.fNear, preset.fFar);
        CatchUp(NearCameraInitFlag ? 0 : NEAR_CAMERA_SPEED);
        mainTransform.Angles = preset.vRotateDegree;
        vMainCameraEye_ = vAutoCameraTempAt_ - Vector3.Transform(new(0, 0, distance), mainTransform.Rotation);
        bPrevNearCamera_ = true;
        NearCameraInitFlag = false;
    }

    void LeaveParty()
    {
        NearCameraEnable = false;
        if (bPrevNearCamera_) vAutoCameraVelocity_ = Vector3.Zero;
        bPrevNearCamera_ = false;
    }

    /// <summary>As a spring that is damped just so much that it never swings past its goal.</summary>
    void CatchUp(float time)
    {
        if (time <= 0)
        {
            vAutoCameraTempAt_ = vMainCameraAt_;
            vAutoCameraVelocity_ = Vector3.Zero;
            return;
        }
        float pull = 2 / time, passed = Clock.Delta, left = MathF.Exp(-pull * passed);
        var away = vAutoCameraTempAt_ - vMainCameraAt_;
        var push = vAutoCameraVelocity_ + away * pull;
        vAutoCameraTempAt_ = vMainCameraAt_ + (away + push * passed) * left;
        vAutoCameraVelocity_ = (vAutoCameraVelocity_ - push * pull * passed) * left;
    }
}
