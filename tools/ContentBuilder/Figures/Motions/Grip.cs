using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>Turns things in the hands of a figure so that they do not cut through the head, and so that staffs stay upright.</summary>
static class Grip
{
    /// <summary>How far a held thing stays away from the middle of the head, in metres. Hair, hats and wide weapons fit into this space.</summary>
    const float HeadRoom = 0.35f;

    /// <param name="reach">How far the thing stands out from the hand, in metres.</param>
    /// <param name="lean">How far the thing may lean from the vertical, in degrees.</param>
    public static ClipTrack KeepOffHead(Skeleton skeleton, IReadOnlyList<ClipTrack> body, string hand, float reach, float lean)
    {
        var held = body.First(t => t.Bone == hand);
        int arm = skeleton.Bones[skeleton.Find(hand)].Parent, head = skeleton.Find("Head");
        return held with
        {
            Transforms = [.. held.Transforms.Select((place, frame) =>
            {
                var armNow = skeleton.MatrixOf(arm, body, frame);
                var headNow = skeleton.MatrixOf(head, body, frame);
                Matrix4x4.Invert(armNow, out var intoArm);
                var handPosition = Vector3.Transform(place.Position, armNow);
                var toHead = Vector3.Transform(PointToKeepFree(headNow, handPosition), intoArm) - place.Position;
                var up = Vector3.TransformNormal(Vector3.UnitY, intoArm);
                var upright = TurnUpright(lean, up, Vector3.Transform(Vector3.UnitY, place.Rotation)) * place.Rotation;
                return place with { Rotation = TurnAwayFromHead(toHead, Vector3.Transform(Vector3.UnitY, upright), reach) * upright };
            })],
        };
    }

    /// <summary>
    /// Returns the point that a held thing must not cover. If the hand is in front of the face, this point is as far in front, so that the face stays
    /// visible.
    /// </summary>
    static Vector3 PointToKeepFree(Matrix4x4 head, Vector3 hand)
    {
        var ahead = Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, head));
        return head.Translation + ahead * MathF.Max(0, Vector3.Dot(hand - head.Translation, ahead));
    }

    /// <summary>Returns the smallest turn that keeps a thing away from the head. "along" is the direction of the thing.</summary>
    static Quaternion TurnAwayFromHead(Vector3 toHead, Vector3 along, float reach)
    {
        float distance = toHead.Length(), distancePastHead = MathF.Sqrt(MathF.Max(distance * distance - HeadRoom * HeadRoom, 0));
        // A thing that ends before it has passed the head needs a smaller angle.
        float smallestAngle = reach > distancePastHead ? MathF.Acos(distancePastHead / distance)
            : MathF.Acos(MathF.Min((distance * distance + reach * reach - HeadRoom * HeadRoom) / (2 * distance * reach), 1));
        float angle = AngleBetween(toHead, along);
        return angle >= smallestAngle ? Quaternion.Identity : TurnAway(toHead, along, smallestAngle - angle);
    }

    /// <summary>Returns the smallest turn after which a thing leans no further than allowed. "along" is the direction of the thing.</summary>
    static Quaternion TurnUpright(float lean, Vector3 up, Vector3 along)
    {
        float largestAngle = float.DegreesToRadians(lean), angle = AngleBetween(up, along);
        return angle <= largestAngle ? Quaternion.Identity : TurnAway(up, along, largestAngle - angle);
    }

    static float AngleBetween(Vector3 a, Vector3 b) => MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / (a.Length() * b.Length()), -1, 1));
    static Quaternion TurnAway(Vector3 from, Vector3 along, float angle) => Quaternion.CreateFromAxisAngle(Vector3.Normalize(Vector3.Cross(from, along)), angle);
}
