using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>How a value changes between the key before and the key that has this setting.</summary>
enum Ease
{
    /// <summary>Passes the key without stopping.</summary>
    Flow,
    /// <summary>Starts slowly and ends slowly.</summary>
    Soft,
    /// <summary>Gets faster and stops suddenly, as a blow does.</summary>
    In,
    /// <summary>Starts at full speed and ends slowly.</summary>
    Out,
    /// <summary>Goes beyond the value of the key, and returns to it.</summary>
    Over,
}

/// <summary>The values of one property of a bone over time: its angles, its shift or its size.</summary>
sealed class Channel(float length, bool loops)
{
    readonly List<(float At, Vector3 Value, Ease Ease)> keys = [];

    public void Add(float at, Vector3 value, Ease ease) => keys.Add((at, value, ease));

    public Vector3 ValueAt(float time)
    {
        if (keys.Count == 1) return keys[0].Value;
        int next = keys.FindIndex(k => k.At > time);
        bool isOutsideKeys = next is -1 or 0;
        if (isOutsideKeys && !loops) return next == 0 ? keys[0].Value : keys[^1].Value;
        if (next < 0) next = keys.Count;
        var from = KeyAt(next - 1);
        var to = KeyAt(next);
        // Avoid a division by zero. In a loop, the last key can be at the same time as the first key of the next round.
        float t = to.At > from.At ? (time - from.At) / (to.At - from.At) : 0;
        return to.Ease switch
        {
            Ease.Flow => Shapes.Solids.Curve(KeyAt(next - 2).Value, from.Value, to.Value, KeyAt(next + 1).Value, t),
            Ease.Soft => Vector3.Lerp(from.Value, to.Value, t * t * (3 - 2 * t)),
            Ease.In => Vector3.Lerp(from.Value, to.Value, t * t * t),
            Ease.Out => Vector3.Lerp(from.Value, to.Value, 1 - MathF.Pow(1 - t, 3)),
            _ => Vector3.Lerp(from.Value, to.Value, 1 + 2.7f * MathF.Pow(t - 1, 3) + 1.7f * MathF.Pow(t - 1, 2)),
        };
    }

    /// <summary>
    /// Returns a key by its index. Before the first key of a loop comes the last key of the round before, and after the last key comes the first key of the
    /// next round.
    /// </summary>
    (float At, Vector3 Value, Ease Ease) KeyAt(int index)
    {
        if (!loops) return keys[Math.Clamp(index, 0, keys.Count - 1)];
        int round = (int)MathF.Floor((float)index / keys.Count);
        var key = keys[index - round * keys.Count];
        return key with { At = key.At + round * length };
    }
}
