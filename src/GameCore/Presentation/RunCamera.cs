using System.Numerics;
using Quorlane.GameCore.Data;

namespace Quorlane.GameCore.Presentation;

/// <summary>The camera of a run, which follows the party. At the nearest zoom, the client moves it by itself.</summary>
sealed class RunCamera
{
    /// <summary>The zoom at which each of the three cameras is used alone. Between them, the values of two are mixed.</summary>
    const int Close = 0, Middle = 50, Far = 100;

    /// <summary>The most by which the zoom can change in one update of the game core.</summary>
    const int ZoomPerStep = 2;

    /// <summary>How far north of the party the camera looks, as a fraction of its distance. The party then appears lower on the screen.</summary>
    const float UsualLookAhead = 0.06f;

    /// <summary>The value of lookAhead while a menu is open. It is negative: the camera looks south of the party, which then appears above the menu.</summary>
    const float LookAheadBesideMenu = -0.14f;

    /// <summary>By how much lookAhead can change in one update of the game core.</summary>
    const float LookAheadPerStep = 0.01f;

    /// <summary>When the camera turns to another target, turnProgress grows by this much in each update of the game core.</summary>
    const float TurnPerStep = 0.06f;

    /// <summary>When the player chooses another member, the camera glides to him. Each update leaves this fraction of the remaining distance.</summary>
    const float RemainingOffsetPerStep = 0.86f;

    /// <summary>The cameras for the nearest zoom: from the left, from the centre and from the right.</summary>
    static readonly string[] closeCameras = ["CAMERA_NEAR_LEFT", "CAMERA_NEAR_CENTER", "CAMERA_NEAR_RIGHT"];

    float lookAhead = UsualLookAhead;
    /// <summary>The id of the member that the camera follows; 0 before the first one.</summary>
    int followedMember;
    /// <summary>The position at which the camera looks while it follows the party.</summary>
    Vector3 partyPosition;
    /// <summary>How far partyPosition is from the followed member, because the camera still glides to him.</summary>
    Vector3 offsetFromMember;
    /// <summary>The last position that the camera looked at while it did not look at the party.</summary>
    Vector3 otherTarget;
    /// <summary>How far the camera has turned from the party to otherTarget, from 0 to 1.</summary>
    float turnProgress;

    /// <summary>Whether there is a boss on the floor.</summary>
    public bool IsOnBossFloor { get; set; }

    /// <summary>The distance of the camera, from 0 for the nearest to 100 for the farthest.</summary>
    public int Zoom { get; private set; } = Middle;

    /// <summary>The position at which the camera looks.</summary>
    public Vector3 Target { get; private set; }

    /// <summary>Moves the zoom one step towards the wanted value, and keeps the party visible beside a menu.</summary>
    /// <param name="chosenZoom">The zoom that the player has chosen, from 0 to 100.</param>
    /// <param name="besideMenu">Whether a menu covers the lower half of the screen. If so, the camera moves to its greatest distance.</param>
    public void Approach(int chosenZoom, bool besideMenu)
    {
        int wantedZoom = besideMenu ? Far : chosenZoom;
        Zoom += Math.Clamp(wantedZoom - Zoom, -ZoomPerStep, ZoomPerStep);
        float change = besideMenu ? -LookAheadPerStep : LookAheadPerStep;
        lookAhead = Math.Clamp(lookAhead + change, LookAheadBesideMenu, UsualLookAhead);
    }

    /// <summary>Moves the camera a little towards its target.</summary>
    /// <param name="member">The id of the member that the camera follows. If it changes, the camera glides to the new member.</param>
    /// <param name="memberPosition">The position of that member.</param>
    /// <param name="otherPosition">A position to look at instead of the party; null for none.</param>
    public void Follow(int member, Vector3 memberPosition, Vector3? otherPosition)
    {
        FollowMember(member, memberPosition);
        TurnTowards(otherPosition);
        // Start and end the turn slowly.
        float smoothProgress = turnProgress * turnProgress * (3 - 2 * turnProgress);
        Target = Vector3.Lerp(partyPosition, otherTarget, smoothProgress);
    }

    void FollowMember(int member, Vector3 memberPosition)
    {
        // Let the camera glide from its old position to a new member.
        bool hasMemberChanged = member != followedMember && followedMember != 0;
        if (hasMemberChanged) offsetFromMember = partyPosition - memberPosition;
        followedMember = member;
        offsetFromMember *= RemainingOffsetPerStep;
        partyPosition = memberPosition + offsetFromMember;
    }

    /// <summary>Turns a little towards another position; null to turn back to the party.</summary>
    void TurnTowards(Vector3? otherPosition)
    {
        float turn = otherPosition == null ? -TurnPerStep : TurnPerStep;
        turnProgress = Math.Clamp(turnProgress + turn, 0, 1);
        otherTarget = otherPosition ?? otherTarget;
    }

    /// <summary>Writes the camera's values into the client's array.</summary>
    /// <param name="closeCameraIndex">The close camera that the player has chosen: 0 for left, 1 for centre, 2 for right.</param>
    /// <param name="numbers">Receives the 14 values.</param>
    public void Write(int closeCameraIndex, float[] numbers)
    {
        // There is a close, a middle and a far camera. Mix the two between which the zoom lies.
        var (nearerCamera, fartherCamera, fartherWeight) = CamerasForZoom(closeCameraIndex);
        var offsetOfCamera = Vector3.Lerp(nearerCamera.Eye, fartherCamera.Eye, fartherWeight);
        // Look a little north of the party, or south if lookAhead is negative. North is the direction of negative z.
        var lookedAt = Target - Vector3.UnitZ * offsetOfCamera.Length() * lookAhead;
        var position = lookedAt + offsetOfCamera;
        float nearPlane = Mix(nearerCamera.Near, fartherCamera.Near);
        float farPlane = Mix(nearerCamera.Far, fartherCamera.Far);
        float fieldOfView = Mix(nearerCamera.Lens, fartherCamera.Lens);
        bool isBeforeMiddle = Zoom < Middle;
        // The fraction is 0 at the close camera, 0.5 at the middle one, and 1 at the far one.
        float zoomFraction = isBeforeMiddle ? fartherWeight / 2 : (1 + fartherWeight) / 2;
        const float Unused = 0, FieldOfViewFactor = 1;
        float[] values =
        [
            position.X, position.Y, position.Z, lookedAt.X, lookedAt.Y, lookedAt.Z,
            nearPlane, farPlane, fieldOfView, zoomFraction, Unused, Unused, Unused, FieldOfViewFactor,
        ];
        values.CopyTo(numbers, 0);

        float Mix(float value, float fartherValue) => float.Lerp(value, fartherValue, fartherWeight);
    }

    /// <summary>Returns the two cameras between which the zoom lies, and the weight of the farther one, from 0 to 1.</summary>
    (CameraLook Near, CameraLook Far, float FarWeight) CamerasForZoom(int closeCameraIndex)
    {
        var middle = Find("CAMERA_NORMAL");
        if (Zoom < Middle)
        {
            var close = Find(IsOnBossFloor ? "CAMERA_BOSS_NEAR_CENTER" : closeCameras[closeCameraIndex]);
            return (close, middle, (float)(Zoom - Close) / (Middle - Close));
        }
        var far = Find(IsOnBossFloor ? "CAMERA_BOSS_FAR" : "CAMERA_FAR");
        return (middle, far, (float)(Zoom - Middle) / (Far - Middle));
    }

    static CameraLook Find(string name) => Core.Cameras[Crc32.Of(name)];
}
