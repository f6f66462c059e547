using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>Turns things in the hands of a figure so that they do not cut through the head, and so that staffs stay upright.</summary>
static class Grip
{
    /// <summary>How far a held thing stays away from the middle of the head, in metres. Hair, hats and wide weapons fit into this space.</summary>
    const float Room = 0.35f;

    /// <param name="reach">How far the thing stands out from the hand, in metres.</param>
    /// <param name="lean">How far the thing may lean from the vertical, in degrees.</param>
    public static ClipTrack Hold(Skeleton skeleton, IReadOnlyList<ClipTrack> body, string hand, float reach, float lean)
    {
        var held = body.First(t => t.Bone == hand);
        int arm = skeleton.Bones[skeleton.Find(hand)].Parent, head = skeleton.Find("Head");
        return held with
        {
            Places = [.. held.Places.Select((place, frame) =>
            {
                var armNow = skeleton.WorldOf(arm, body, frame);
                var headNow = skeleton.WorldOf(head, body, frame);
                Matrix4x4.Invert(armNow, out var intoArm);
                var toHead = Vector3.Transform(BeforeFace(headNow, Vector3.Transform(place.Position, armNow)), intoArm) - place.Position;
                var upright = Within(lean, Vector3.TransformNormal(Vector3.UnitY, intoArm), Vector3.Transform(Vector3.UnitY, place.Rotation)) * place.Rotation;
                return place with { Rotation = Past(toHead, Vector3.Transform(Vector3.UnitY, upright), reach) * upright };
            })],
        };
    }

    /// <summary>
    /// Returns the point that a held thing must not cover. If the hand is in front of the face, this point is as far in front, so that the face stays
    /// visible.
    /// </summary>
    static Vector3 BeforeFace(Matrix4x4 head, Vector3 hand)
    {
        var ahead = Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, head));
        return head.Translation + ahead * MathF.Max(0, Vector3.Dot(hand - head.Translation, ahead));
    }

    /// <summary>Returns the smallest turn that keeps a thing away from the head. "along" is the direction of the thing.</summary>
    static Quaternion Past(Vector3 toHead, Vector3 along, float reach)
    {
        float far = toHead.Length(), free = MathF.Sqrt(MathF.Max(far * far - Room * Room, 0));
        // A thing that ends before it has passed the head needs a smaller angle.
        float needed = reach > free ? MathF.Acos(free / far) : MathF.Acos(MathF.Min((far * far + reach * reach - Room * Room) / (2 * far * reach), 1));
        float angle = Between(toHead, along);
        return angle >= needed ? Quaternion.Identity : Away(toHead, along, needed - angle);
    }

    /// <summary>Returns the smallest turn after which a thing leans no further than allowed. "along" is the direction of the thing.</summary>
    static Quaternion Within(float lean, Vector3 up, Vector3 along)
    {
        float most = float.DegreesToRadians(lean), angle = Between(up, along);
        return angle <= most ? Quaternion.Identity : Away(up, along, most - angle);
    }

    static float Between(Vector3 a, Vector3 b) => MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / (a.Length() * b.Length()), -1, 1));
    static Quaternion Away(Vector3 from, Vector3 along, float angle) => Quaternion.CreateFromAxisAngle(Vector3.Normalize(Vector3.Cross(from, along)), angle);
}
