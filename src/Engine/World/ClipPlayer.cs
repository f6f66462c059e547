using System.Diagnostics.CodeAnalysis;

namespace Quorlane.Engine;

/// <summary>What happens at a clip's end.</summary>
public enum ClipWrap
{
    /// <summary>As the clip itself says: it begins again or stops.</summary>
    Own,
    Loop,

    /// <summary>The last frame stays, and the clip counts as playing.</summary>
    Hold,
}

/// <summary>A clip that a player knows by name, with its own clock.</summary>
public sealed class ClipState
{
    internal ClipState(string name, ClipFile clip)
    {
        Name = name;
        Clip = clip;
    }

    public string Name { get; }
    public ClipFile Clip { get; }
    public ClipWrap Wrap { get; set; }

    /// <summary>Seconds since the beginning. It grows on when the clip begins again.</summary>
    public float Time { get; set; }

    /// <summary>1 is the clip's whole length, 2 its second end.</summary>
    public float NormalizedTime
    {
        get => Time / Length;
        set => Time = value * Length;
    }

    /// <summary>0 stands still, so that somebody else can set the time; the clip still counts as playing.</summary>
    public float Speed { get; set; } = 1;
    public bool IsPlaying { get; internal set; }

    /// <summary>The part of the body that it moves: "bd" of "bd_walk".</summary>
    internal string Part => Name.Split('_')[0];

    float Length => MathF.Max(Clip.Length, 1e-4f);
    bool Loops => Wrap == ClipWrap.Loop || (Wrap == ClipWrap.Own && Clip.Loops);

    /// <summary>The place inside the clip that shows now.</summary>
    internal float ShownTime => Loops && Time >= 0 ? Time % Length : Math.Clamp(Time, 0, Length);

    internal void Advance(float seconds)
    {
        Time += seconds * Speed;
        if (Loops || Wrap == ClipWrap.Hold || Time < Length) return;
        // It stays at its end, so that whoever asks later sees that it was reached.
        Time = Length;
        IsPlaying = false;
    }
}

/// <summary>
/// Moves the objects below it by clips. Each part of a body plays one clip at a time: starting "bd_walk" ends "bd_wait", but not "ey_blink".
/// </summary>
public sealed class ClipPlayer : Component, IMotion
{
    readonly Dictionary<string, ClipState> states = [];
    readonly Dictionary<string, ClipBlend> parts = [];

    /// <summary>Makes a clip known, under its own name when none is given.</summary>
    public ClipState AddClip(ClipFile clip, string? name = null) => states[name ?? clip.Name] = new(name ?? clip.Name, clip);

    public bool Has(string name) => states.ContainsKey(name);
    public ClipState? Find(string name) => states.GetValueOrDefault(name);
    public bool IsPlaying(string name) => Find(name) is { IsPlaying: true };
    public bool IsPlayingAny => parts.Values.Any(p => p.Current is { IsPlaying: true });

    /// <summary>Starts a clip from its beginning, blending over from what shows now.</summary>
    public void Play(string name, float fade = 0)
    {
        if (!TryFind(name, out var state)) return;
        if (!parts.TryGetValue(state.Part, out var part)) parts[state.Part] = part = new ClipBlend(Object);
        part.Play(state, fade);
    }

    /// <summary>Starts a clip as soon as the one that moves the same part has ended.</summary>
    public void PlayNext(string name, float fade = 0)
    {
        if (!TryFind(name, out var state)) return;
        if (parts.TryGetValue(state.Part, out var part) && part.Current is { IsPlaying: true }) part.Next = (state, fade);
        else Play(name, fade);
    }

    /// <summary>Ends a clip where it is, with whatever should follow it.</summary>
    public void Stop(string name)
    {
        foreach (var part in parts.Values)
            if (part.Current?.Name == name) part.Stop();
    }

    public void StopAll()
    {
        foreach (var part in parts.Values) part.Stop();
    }

    bool IMotion.Advance()
    {
        foreach (var part in parts.Values) part.Advance(Clock.Delta);
        return true;
    }

    protected override void OnEnable() => Motions.Start(this);
    protected override void OnDisable() => Motions.Stop(this);

    bool TryFind(string name, [NotNullWhen(true)] out ClipState? state)
    {
        if (states.TryGetValue(name, out state)) return true;
        Log.WarnOnce($"\"{Object.Name}\" has no clip \"{name}\".");
        return false;
    }
}
