using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Sounds of one kind, such as music or voices, that get louder, softer and silent together, and pass the same effects.</summary>
public sealed class MixGroup(string name)
{
    readonly GlidingValue volume = new(1);
    readonly Vector2[] own = new Vector2[Mixer.BlockLength];
    IReadOnlyList<SoundEffect> passed = [];

    public string Name => name;

    public float Volume
    {
        get => volume.Goal;
        set => volume.To(value);
    }

    public bool Paused { get; set; }

    /// <summary>One behind the other. To change them, set a new list.</summary>
    public IReadOnlyList<SoundEffect> Effects { get; set; } = [];

    public void FadeTo(float goal, float seconds) => volume.To(goal, seconds);

    // What the mixer's thread uses.
    internal float Level => volume.Value;

    internal void Begin()
    {
        volume.Advance(Mixer.BlockLength);
        passed = Effects;
        if (passed.Count > 0) Array.Clear(own);
    }

    /// <summary>Where its sounds are added up: in the common block, unless they have to pass effects first.</summary>
    internal Span<Vector2> Bus(Vector2[] common) => passed.Count > 0 ? own : common;

    internal void End(Vector2[] common)
    {
        if (passed.Count == 0) return;
        foreach (var effect in passed) effect.Pass(own);
        for (int i = 0; i < own.Length; i++) common[i] += own[i];
    }
}
