namespace Quorlane.Engine;

/// <summary>A sequence of clips on several tracks, such as a cut-scene. A <see cref="TimelinePlayer"/> plays it.</summary>
public sealed class Timeline(string name)
{
    public string Name { get; } = name;
    public List<TimelineTrack> Tracks { get; } = [];

    /// <summary>All tracks, with those inside groups, in the order of the file.</summary>
    public IEnumerable<TimelineTrack> AllTracks => Tracks.SelectMany(track => track.Tree);

    /// <summary>The end of the last clip, in seconds.</summary>
    public float Length => AllTracks.SelectMany(track => track.Clips).Select(clip => clip.End).DefaultIfEmpty().Max();
}

/// <summary>A row of clips in a timeline. A <see cref="TimelinePlayer"/> can bind the track to an object. The clips then act on this object.</summary>
public abstract class TimelineTrack
{
    public string Name { get; set; } = "";

    /// <summary>The group that contains the track; null if there is none.</summary>
    [NotAuthored] public GroupTrack? Group { get; private set; }

    /// <summary>The outermost group around the track; the track itself if it is in no group.</summary>
    public TimelineTrack Root => Group?.Root ?? this;
    public List<TimelineClip> Clips { get; } = [];

    /// <summary>The track itself and, for a group, all tracks in it.</summary>
    internal virtual IEnumerable<TimelineTrack> Tree => [this];
    internal void JoinGroup(GroupTrack group) => Group = group;
}

/// <summary>A track that contains other tracks.</summary>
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

/// <summary>A track whose clips play motions on the bound object. The pose at the end of a clip stays until the next clip begins.</summary>
public sealed class AnimationTrack : TimelineTrack;

/// <summary>A track whose bound object is only active while one of its clips is running.</summary>
public sealed class ActivationTrack : TimelineTrack;

/// <summary>A track for clips of any kind.</summary>
public class PlayableTrack : TimelineTrack;

/// <summary>A clip on a track: what happens, when it begins and how long it takes, in seconds.</summary>
public sealed class TimelineClip(ClipAsset asset, float start, float length)
{
    public ClipAsset Asset { get; } = asset;
    public float Start { get; } = start;
    public float Length { get; } = length;
    public float End => Start + Length;

    /// <summary>Seconds at the beginning of the clip in which it fades in.</summary>
    public float FadeIn { get; init; }
    /// <summary>Seconds at the end of the clip in which it fades out.</summary>
    public float FadeOut { get; init; }

    /// <summary>Returns the strength of the clip at a time after its beginning, from 0 to 1. It is lower while the clip fades in or out.</summary>
    internal float WeightAt(float time) => MathF.Min(Part(time, FadeIn), Part(Length - time, FadeOut));
    static float Part(float time, float of) => of <= 0 ? 1 : Math.Clamp(time / of, 0, 1);
}

/// <summary>What a clip does, with its settings. If several timeline players play the same timeline, they share this object.</summary>
public abstract class ClipAsset
{
    /// <summary>Whether the clip's last moment stays visible until the next clip on its track begins.</summary>
    public virtual bool Holds => false;

    /// <summary>Creates the object that does the work of the clip. Each time a timeline is played, its clips get new ones.</summary>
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
