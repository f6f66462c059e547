using Quorlane.Client.Graphics;

namespace Quorlane.Client.Story;

/// <summary>A clip of a cut-scene. The name of its outermost track says who acts.</summary>
public abstract class TimelineQelBasePlayableAsset : ClipAsset;

/// <typeparam name="T">What the clip does in a run.</typeparam>
public abstract class TimelineQelBasePlayableAsset<T> : TimelineQelBasePlayableAsset where T : TimelineQelBasePlayableBehaviour, new()
{
    protected override ClipBehaviour Create(TimelinePlayer player) => new T();
}

/// <summary>One run of such a clip.</summary>
public abstract class TimelineQelBasePlayableBehaviour : ClipBehaviour
{
    /// <summary>The part of a body that movements are for.</summary>
    protected const string Body = "bd";

    /// <summary>Whom the outermost track names, with their symbols: one, or all whose symbols begin so and who have no track of their own.</summary>
    protected IEnumerable<(string Symbol, CharacterModel Model)> Actors => (CutsceneSystem.Current?.FindActors(Track.Root.Name) ?? [])
        .Where(actor => !Player.Timeline!.Tracks.Exists(track => track != Track.Root && track.Name == actor.Symbol));
}

/// <typeparam name="T">The clip that somebody authored.</typeparam>
public abstract class TimelineQelBasePlayableBehaviour<T> : TimelineQelBasePlayableBehaviour where T : TimelineQelBasePlayableAsset
{
    protected T Asset => (T)Clip.Asset;
}

/// <summary>A track for all that an actor does.</summary>
[Word("Actor")]
public sealed class TimelineActorPlayableTrackAsset : PlayableTrack;
