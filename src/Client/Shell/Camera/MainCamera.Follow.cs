using System.Numerics;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    /// <summary>How many seconds the near camera takes to catch up with the party. Despite its name, this is a time.</summary>
    const float NEAR_CAMERA_SPEED = 0.2f;

    /// <summary>The point that the near camera looks at. It follows the party with a short delay.</summary>
    Vector3 vAutoCameraTempAt_;

    /// <summary>How fast the point that the near camera looks at is moving, in metres per second.</summary>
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
        // Take the positions of the camera and the party from the game core. The near camera keeps the same distance from the party.
        var positionByGameCore = vMainCameraEye_;
        var partyPosition = vMainCameraAt_;
        float distance = Vector3.Distance(positionByGameCore, partyPosition);
        SetLens(preset.fFOV, preset.fNear, preset.fFar);
        // Jump to the party if the near camera has just taken over, or on request. Otherwise, move smoothly towards the party.
        bool hasJustTakenOver = !bPrevNearCamera_;
        bool mustJump = hasJustTakenOver || NearCameraInitFlag;
        var lookedAt = mustJump ? JumpTo(partyPosition) : CatchUpWith(partyPosition);
        vAutoCameraTempAt_ = lookedAt;
        mainTransform.Angles = preset.vRotateDegree;
        vMainCameraEye_ = lookedAt - Vector3.Transform(new(0, 0, distance), mainTransform.Rotation);
        bPrevNearCamera_ = true;
        NearCameraInitFlag = false;
    }

    void StopFollowingParty()
    {
        NearCameraEnable = false;
        if (bPrevNearCamera_) vAutoCameraVelocity_ = Vector3.Zero;
        bPrevNearCamera_ = false;
    }

    /// <summary>Lets the camera look at the party at once, instead of gliding there. Returns the new point that the camera looks at.</summary>
    Vector3 JumpTo(Vector3 party)
    {
        vAutoCameraVelocity_ = Vector3.Zero;
        return party;
    }

    /// <summary>Returns the next point to look at. It moves smoothly towards the party.</summary>
    Vector3 CatchUpWith(Vector3 party)
    {
        // Despite its name, this constant is a time in seconds.
        const float CatchUpTime = NEAR_CAMERA_SPEED;
        return PullTowards(party, vAutoCameraTempAt_, ref vAutoCameraVelocity_, CatchUpTime);
    }

    /// <summary>Returns the next position of a point that a spring pulls towards a target, without swinging past it.</summary>
    /// <param name="seconds">About how long the point takes to reach the target.</param>
    static Vector3 PullTowards(Vector3 target, Vector3 point, ref Vector3 velocity, float seconds)
    {
        // These are the formulas of a critically damped spring.
        float stiffness = 2 / seconds;
        float passed = Clock.Delta;
        float decay = MathF.Exp(-stiffness * passed);
        var distance = point - target;
        var push = velocity + distance * stiffness;
        velocity = (velocity - push * stiffness * passed) * decay;
        return target + (distance + push * passed) * decay;
    }
}
