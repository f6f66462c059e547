using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Music;

enum FilterKind { Low, High, Band }

/// <summary>A filter that lets sounds pass that are below, above or around a frequency. The frequency can change while it runs.</summary>
sealed class StateFilter(FilterKind kind)
{
    float first, second, turn, damping, scale;

    public void SetFrequency(float hz, float resonance)
    {
        turn = MathF.Tan(MathF.PI * Math.Clamp(hz, 15, SoundClip.Rate * 0.45f) / SoundClip.Rate);
        damping = 1 / MathF.Max(resonance, 0.1f);
        scale = 1 / (1 + turn * (turn + damping));
    }

    public float Filter(float value)
    {
        float high = (value - (turn + damping) * first - second) * scale;
        float band = turn * high + first, low = turn * band + second;
        first = turn * high + band;
        second = turn * band + low;
        return kind switch { FilterKind.Low => low, FilterKind.High => high, _ => band * damping };
    }
}
