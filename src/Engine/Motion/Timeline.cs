namespace Quorlane.Engine;

/// <summary>A sequence that somebody authored: clips on tracks, which a <see cref="TimelinePlayer"/> plays.</summary>
public sealed class Timeline(string name)
{
    public string Name { get; } = name;
    public List<TimelineTrack> Tracks { get; } = [];

    /// <summary>Every track, those in groups included, in the order of the file.</summary>
    public IEnumerable<TimelineTrack> AllTracks => Tracks.SelectMany(track => track.Tree);

    /// <summary>The end of the last clip, in seconds.</summary>
    public float Length => AllTracks.SelectMany(track => track.Clips).Select(clip => clip.End).DefaultIfEmpty().Max();
}

/// <summary>A named row of clips. A player can bind each track to an object that its clips act on.</summary>
public abstract class TimelineTrack
{
    public string Name { get; set; } = "";

    /// <summary>The group that holds it; none for the tracks of the timeline itself.</summary>
    [NotAuthored] public GroupTrack? Group { get; private set; }

    /// <summary>The outermost group around it, or the track itself.</summary>
    public TimelineTrack Root => Group?.Root ?? this;
    public List<TimelineClip> Clips { get; } = [];

    internal virtual IEnumerable<TimelineTrack> Tree => [this];
    internal void JoinGroup(GroupTrack group) => Group = group;
}

/// <summary>Holds other tracks together.</summary>
public sealed class GroupTrack : TimelineTrack
{
    readonly List<TimelineTrack> tracks = [];

    public IReadOnlyList<TimelineTrack> Tracks => tracks;
    internal override IEnumerable<TimelineTrack> Tree => tracks.SelectMany(track => track.Tree).Prepend(this);

    public void Add(TimelineTrack track)
    {
        tracks.Add(track);
        track.JoinGroup(this);
    }
}

/// <summary>Moves the bound object and its parts by states of motion sets. Its clips hold their pose until the next one comes.</summary>
public sealed class AnimationTrack : TimelineTrack;

/// <summary>The bound object is active only while one of the clips runs.</summary>
public sealed class ActivationTrack : TimelineTrack;

/// <summary>Takes clips of any kind.</summary>
public class PlayableTrack : TimelineTrack;

/// <summary>A span of time on a track.</summary>
public sealed class TimelineClip(ClipAsset asset, float start, float length)
{
    public ClipAsset Asset { get; } = asset;
    public float Start { get; } = start;
    public float Length { get; } = length;
    public float End => Start + Length;

    /// <summary>Seconds in which the clip's weight grows at its beginning and sinks at its end.</summary>
    public float FadeIn { get; init; }
    public float FadeOut { get; init; }

    internal float WeightAt(float time) => MathF.Min(Part(time, FadeIn), Part(Length - time, FadeOut));
    static float Part(float time, float of) => of <= 0 ? 1 : Math.Clamp(time / of, 0, 1);
}

/// <summary>What a clip does, with the settings somebody authored. It serves every player that plays the timeline.</summary>
public abstract class ClipAsset
{
    /// <summary>The clip stays as it was at its end until the next one on its track begins; the first one also shows its beginning before that.</summary>
    public virtual bool Holds => false;

    /// <summary>Makes what does the work in one run of the timeline.</summary>
    protected abstract ClipBehaviour Create(TimelinePlayer player);

    internal ClipBehaviour Create(TimelinePlayer player, TimelineTrack track, TimelineClip clip)
    {
        var behaviour = Create(player);
        behaviour.Player = player;
        behaviour.Track = track;
        behaviour.Clip = clip;
        return behaviour;
    }
}
