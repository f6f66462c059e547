using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A value that changes over time, written as a list of keys with time, value and easing: "0: 1, 0.3: 1.2 OutBack, 1: 0".</summary>
public sealed class Curve
{
    readonly record struct Key(float Time, Vector4 Value, Ease Ease);

    readonly Key[] keys;

    Curve(Key[] keys) => this.keys = keys;

    /// <summary>The time of the last key.</summary>
    public float Length => keys[^1].Time;

    /// <summary>Returns the value at a time. It stays the same before the first key and after the last one.</summary>
    public float At(float time) => At(time, keys[0].Value).X;

    /// <summary>Returns the value at the given time. A value consists of up to four numbers.</summary>
    /// <param name="start">The value at time 0, if the first key comes later.</param>
    internal Vector4 At(float time, Vector4 start)
    {
        int next = 0;
        while (next < keys.Length && keys[next].Time <= time) next++;
        if (next == keys.Length) return keys[^1].Value;
        var from = next > 0 ? keys[next - 1] : new(0, start, Ease.Linear);
        var to = keys[next];
        float progress = (time - from.Time) / (to.Time - from.Time);
        return Vector4.Lerp(from.Value, to.Value, to.Ease.At(progress));
    }

    /// <exception cref="FormatException">The text is not a curve. The message tells what is wrong.</exception>
    public static Curve Read(string text) => Read(text, value => new(ValueReader.Numbers(value, 1)[0]));

    internal static Curve Read(string text, Func<string, Vector4> readValue)
    {
        Key[] keys = [.. text.Split([',', '\n'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(key => ReadKey(key, readValue))];
        if (keys.Length == 0) throw new FormatException("A curve needs at least one key, such as \"0: 1\".");
        for (int i = 1; i < keys.Length; i++)
            if (keys[i].Time < keys[i - 1].Time) throw new FormatException($"The key at {keys[i].Time} comes after the one at {keys[i - 1].Time}.");
        return new(keys);
    }

    static Key ReadKey(string text, Func<string, Vector4> readValue)
    {
        if (text.Split(':') is not [var time, var value]) throw new FormatException($"\"{text}\" is no key; write time, colon and value: \"0.3: 1\".");
        value = value.Trim();
        // The value can end with the name of an easing, as in "0.3: 1.2 OutBack". Without a name, the easing is Linear.
        var ease = Ease.Linear;
        int lastSpace = value.LastIndexOf(' ');
        string lastWord = value[(lastSpace + 1)..];
        bool endsWithName = lastSpace > 0 && char.IsLetter(lastWord[0]);
        if (endsWithName && Enum.TryParse(lastWord, out ease)) value = value[..lastSpace];
        return new(ValueReader.Numbers(time, 1)[0], readValue(value), ease);
    }
}
