using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Sounds of one kind, such as music or voices, which share their volume, pauses and effects.</summary>
public sealed class MixGroup(string name)
{
    readonly GlidingValue volume = new(1);
    readonly Vector2[] ownBlock = new Vector2[Mixer.BlockLength];
    IReadOnlyList<SoundEffect> passed = [];

    public string Name => name;

    public float Volume
    {
        get => volume.Goal;
        set => volume.To(value);
    }

    public bool Paused { get; set; }

    /// <summary>The effects that the sounds pass through, one after the other. To change them, set a new list.</summary>
    public IReadOnlyList<SoundEffect> Effects { get; set; } = [];

    public void FadeTo(float goal, float seconds) => volume.To(goal, seconds);

    // Only the mixer's thread uses the members below.
    internal float Level => volume.Value;

    /// <summary>Prepares the group for the next block of samples.</summary>
    internal void Begin()
    {
        volume.Advance(Mixer.BlockLength);
        passed = Effects;
        if (passed.Count > 0) Array.Clear(ownBlock);
    }

    /// <summary>Returns the buffer to which the group's sounds are added: the group's own if it has effects, otherwise that of the whole mix.</summary>
    internal Span<Vector2> Bus(Vector2[] common) => passed.Count > 0 ? ownBlock : common;

    /// <summary>Applies the effects to the sounds in the group's own buffer, and adds the result to the buffer of the whole mix.</summary>
    internal void End(Vector2[] common)
    {
        if (passed.Count == 0) return;
        foreach (var effect in passed) effect.AddTo(ownBlock);
        for (int i = 0; i < ownBlock.Length; i++) common[i] += ownBlock[i];
    }
}
