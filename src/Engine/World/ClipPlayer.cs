using System.Diagnostics.CodeAnalysis;

namespace Quorlane.Engine;

/// <summary>What happens at the end of a clip.</summary>
public enum ClipWrap
{
    /// <summary>The clip itself decides whether it begins again or stops.</summary>
    Own,
    Loop,

    /// <summary>The last frame stays visible, and the clip still counts as playing.</summary>
    Hold,
}

/// <summary>An animation clip with its playback state. A <see cref="ClipPlayer"/> finds it by its name.</summary>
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

    /// <summary>The playback position in seconds. In a loop, it goes on growing in each further round.</summary>
    public float Time { get; set; }

    /// <summary>The time in lengths of the clip: 1 is its end, and 2 is the end of its second round.</summary>
    public float NormalizedTime
    {
        get => Time / Length;
        set => Time = value * Length;
    }

    /// <summary>The playback speed; 1 is normal. At 0 the clip stands still but still counts as playing, so that code can set its time.</summary>
    public float Speed { get; set; } = 1;
    public bool IsPlaying { get; internal set; }

    /// <summary>The part of the body that the clip moves, such as "bd" for the clip "bd_walk".</summary>
    internal string Part => Name.Split('_')[0];

    float Length => MathF.Max(Clip.Length, 1e-4f);
    bool Loops => Wrap == ClipWrap.Loop || (Wrap == ClipWrap.Own && Clip.Loops);

    /// <summary>The position in the clip, in seconds, whose pose is shown. In a loop, it starts again with each round.</summary>
    internal float ShownTime => Loops && Time >= 0 ? Time % Length : Math.Clamp(Time, 0, Length);

    internal void Advance(float seconds)
    {
        Time += seconds * Speed;
        if (Loops || Wrap == ClipWrap.Hold || Time < Length) return;
        // Keep the time at the end of the clip. So code that asks later can see that the clip was played to its end.
        Time = Length;
        IsPlaying = false;
    }
}

/// <summary>Plays animation clips, one for each part of a body: "bd_walk" replaces "bd_wait", but not "ey_blink".</summary>
public sealed class ClipPlayer : Component, IMotion
{
    readonly Dictionary<string, ClipState> states = [];
    readonly Dictionary<string, ClipBlend> parts = [];

    /// <summary>Adds a clip, under its own name if no other name is given.</summary>
    public ClipState AddClip(ClipFile clip, string? name = null) => states[name ?? clip.Name] = new(name ?? clip.Name, clip);

    public bool Has(string name) => states.ContainsKey(name);
    public ClipState? Find(string name) => states.GetValueOrDefault(name);
    public bool IsPlaying(string name) => Find(name) is { IsPlaying: true };
    public bool IsPlayingAny => parts.Values.Any(p => p.Current is { IsPlaying: true });

    /// <summary>Starts a clip from its beginning.</summary>
    /// <param name="fade">Seconds in which the current pose changes into that of the clip.</param>
    public void Play(string name, float fade = 0)
    {
        if (!TryFind(name, out var state)) return;
        // A clip moves only one part of the body, so clips for different parts can play at the same time.
        if (!parts.TryGetValue(state.Part, out var part))
        {
            part = new ClipBlend(Object);
            parts[state.Part] = part;
        }
        part.Play(state, fade);
    }

    /// <summary>Starts a clip when the one that moves the same part has ended. If there is none, the clip starts at once.</summary>
    public void PlayNext(string name, float fade = 0)
    {
        if (!TryFind(name, out var state)) return;
        if (parts.TryGetValue(state.Part, out var part) && part.Current is { IsPlaying: true }) part.Next = (state, fade);
        else Play(name, fade);
    }

    /// <summary>Stops a clip and keeps its current pose. If <see cref="PlayNext"/> has set a clip to follow it, the second clip does not start.</summary>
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
