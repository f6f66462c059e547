using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>Calculates how hair and capes swing when the body moves.</summary>
static class Dangle
{
    const float Stiffness = 130, Damping = 9, MaxSwing = 0.9f;

    /// <summary>Seconds of movement after which it no longer matters how the swinging began.</summary>
    const float SettlingTime = 4;

    public static ClipTrack CalculateSwing(Skeleton skeleton, IReadOnlyList<ClipTrack> body, string name, float length, float[] times, bool loops)
    {
        var bone = skeleton.Bones[skeleton.Find(name)];
        var parentMatrices = Enumerable.Range(0, times.Length).Select(i => skeleton.MatrixOf(bone.Parent, body, i)).ToArray();
        // Where the loose end would be if the bone were stiff. When the speed of this point changes, the bone swings.
        var ends = Array.ConvertAll(parentMatrices, f => Vector3.Transform(bone.Rest.Position - Vector3.UnitY * length, f));
        float step = times[1] - times[0];
        var places = new Transform[times.Length];
        Vector2 swing = default, speed = default;
        // Play a loop several times, until its end fits its beginning. Leave out its last frame, which is the same as its first.
        for (int round = loops ? (int)(SettlingTime / times[^1]) : 0; round >= 0; round--)
            for (int i = 0; i < times.Length - (loops ? 1 : 0); i++)
            {
                var acceleration = (ends[FrameAfter(i)] - 2 * ends[i] + ends[FrameBefore(i)]) / (step * step);
                Matrix4x4.Invert(parentMatrices[i], out var inverse);
                acceleration = Vector3.TransformNormal(acceleration, inverse);
                // If the body leans, gravity pulls the bone out of its resting direction.
                var down = Vector3.TransformNormal(-Vector3.UnitY, inverse);
                var gravity = new Vector2(down.Z, down.X) * 0.7f;
                const int StepsPerFrame = 4;
                for (int part = 0; part < StepsPerFrame; part++)
                {
                    var force = (gravity - swing) * Stiffness - speed * Damping - new Vector2(acceleration.Z, acceleration.X) / length * 0.35f;
                    speed += force * (step / StepsPerFrame);
                    swing = Vector2.Clamp(swing + speed * (step / StepsPerFrame), new(-MaxSwing), new(MaxSwing));
                }
                places[i] = bone.Rest with { Rotation = Quaternion.CreateFromYawPitchRoll(0, -swing.X, swing.Y) * bone.Rest.Rotation };
            }
        if (loops) places[^1] = places[0];
        return new(name, times, places);

        int FrameBefore(int frame)
        {
            if (frame > 0) return frame - 1;
            return loops ? times.Length - 2 : 0;
        }

        int FrameAfter(int frame)
        {
            if (frame + 1 < times.Length) return frame + 1;
            return loops ? 1 : frame;
        }
    }
}
