using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>Calculates how hair, capes and tails swing when the body moves.</summary>
static class Dangle
{
    const float Stiffness = 130, Damping = 9, MaxSwing = 0.9f;

    /// <summary>Seconds of movement after which it no longer matters how the swinging began.</summary>
    const float SettlingTime = 4;

    public static ClipTrack CalculateSwing(Skeleton skeleton, IReadOnlyList<ClipTrack> body, string name, float length, float[] times, bool loops)
    {
        var bone = skeleton.Bones[skeleton.Find(name)];
        var frames = Enumerable.Range(0, times.Length).Select(i => skeleton.MatrixOf(bone.Parent, body, i)).ToArray();
        // Where the loose end would be if the bone were stiff. When the speed of this point changes, the bone swings.
        var ends = Array.ConvertAll(frames, f => Vector3.Transform(bone.Rest.Position - Vector3.UnitY * length, f));
        float step = times[1] - times[0];
        var places = new Place[times.Length];
        Vector2 swing = default, speed = default;
        // Play a loop several times, until its end fits its beginning. Leave out its last frame, which is the same as its first.
        for (int round = loops ? (int)(SettlingTime / times[^1]) : 0; round >= 0; round--)
            for (int i = 0; i < times.Length - (loops ? 1 : 0); i++)
            {
                int before = i > 0 ? i - 1 : loops ? times.Length - 2 : 0, after = i + 1 < times.Length ? i + 1 : loops ? 1 : i;
                var push = (ends[after] - 2 * ends[i] + ends[before]) / (step * step);
                Matrix4x4.Invert(frames[i], out var inverse);
                push = Vector3.TransformNormal(push, inverse);
                // If the body leans, gravity pulls the bone out of its resting direction.
                var down = Vector3.TransformNormal(-Vector3.UnitY, inverse);
                var pull = new Vector2(down.Z, down.X) * 0.7f;
                const int Parts = 4;
                for (int k = 0; k < Parts; k++)
                {
                    var force = (pull - swing) * Stiffness - speed * Damping - new Vector2(push.Z, push.X) / length * 0.35f;
                    speed += force * (step / Parts);
                    swing = Vector2.Clamp(swing + speed * (step / Parts), new(-MaxSwing), new(MaxSwing));
                }
                places[i] = bone.Rest with { Rotation = Quaternion.CreateFromYawPitchRoll(0, -swing.X, swing.Y) * bone.Rest.Rotation };
            }
        if (loops) places[^1] = places[0];
        return new(name, times, places);
    }
}
