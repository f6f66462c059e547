using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>Hands turn whatever they hold past the head, however the body moves.</summary>
static class Grip
{
    /// <summary>The room that a head takes up with hair and hat, and a weapon with all that stands out from it.</summary>
    const float Room = 0.35f;

    /// <param name="reach">How far things stand out from the hand.</param>
    public static ClipTrack Clear(Skeleton skeleton, IReadOnlyList<ClipTrack> body, string hand, float reach)
    {
        var held = body.First(t => t.Bone == hand);
        int arm = skeleton.Bones[skeleton.Find(hand)].Parent, head = skeleton.Find("Head");
        return held with
        {
            Places = [.. held.Places.Select((place, frame) =>
            {
                var (armNow, headNow) = (skeleton.WorldOf(arm, body, frame), skeleton.WorldOf(head, body, frame));
                Matrix4x4.Invert(armNow, out var intoArm);
                var toHead = Vector3.Transform(BeforeFace(headNow, Vector3.Transform(place.Position, armNow)), intoArm) - place.Position;
                return place with { Rotation = Past(toHead, Vector3.Transform(Vector3.UnitY, place.Rotation), reach) * place.Rotation };
            })],
        };
    }

    /// <summary>Whoever looks at the face must see it too: a hand before it keeps clear of the place as far before it.</summary>
    static Vector3 BeforeFace(Matrix4x4 head, Vector3 hand)
    {
        var ahead = Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, head));
        return head.Translation + ahead * MathF.Max(0, Vector3.Dot(hand - head.Translation, ahead));
    }

    /// <summary>The smallest turn after which a thing that points along a direction is clear of the head.</summary>
    static Quaternion Past(Vector3 toHead, Vector3 along, float reach)
    {
        float far = toHead.Length(), free = MathF.Sqrt(MathF.Max(far * far - Room * Room, 0));
        // Whatever ends before it has passed the head needs less room.
        float needed = reach > free ? MathF.Acos(free / far) : MathF.Acos(MathF.Min((far * far + reach * reach - Room * Room) / (2 * far * reach), 1));
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(toHead, along) / far, -1, 1));
        return angle >= needed ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(Vector3.Normalize(Vector3.Cross(toHead, along)), needed - angle);
    }
}
