using Quorlane.Client.Graphics;

namespace Quorlane.Client.Story;

/// <summary>The base class for the clips of cut-scenes. The name of the top-level track says which actors a clip is for.</summary>
public abstract class TimelineQelBasePlayableAsset : ClipAsset;

/// <typeparam name="T">The class that plays clips of this kind.</typeparam>
public abstract class TimelineQelBasePlayableAsset<T> : TimelineQelBasePlayableAsset where T : TimelineQelBasePlayableBehaviour, new()
{
    protected override ClipBehaviour Create(TimelinePlayer player) => new T();
}

/// <summary>The base class for the code that plays a clip of a cut-scene.</summary>
public abstract class TimelineQelBasePlayableBehaviour : ClipBehaviour
{
    /// <summary>The name of the animation layer for the whole body. The names of its animations begin with it, such as "bd_damage".</summary>
    protected const string Body = "bd";

    /// <summary>The actors that the clip applies to, except for those with a track of their own.</summary>
    protected IEnumerable<(string Symbol, CharacterModel Model)> Actors
    {
        get
        {
            var allActors = CutsceneSystem.Current?.FindActors(Track.Root.Name) ?? [];
            return allActors.Where(actor => !HasOwnTrack(actor.Symbol));
        }
    }

    bool HasOwnTrack(string symbol) => Player.Timeline!.Tracks.Exists(track => track != Track.Root && track.Name == symbol);
}

/// <typeparam name="T">The class that contains the settings of the clip.</typeparam>
public abstract class TimelineQelBasePlayableBehaviour<T> : TimelineQelBasePlayableBehaviour where T : TimelineQelBasePlayableAsset
{
    protected T Asset => (T)Clip.Asset;
}

/// <summary>A track for the clips of one or more actors.</summary>
[Word("Actor")]
public sealed class TimelineActorPlayableTrackAsset : PlayableTrack;
