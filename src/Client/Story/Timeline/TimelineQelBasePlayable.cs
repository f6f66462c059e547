using Quorlane.Client.Graphics;

namespace Quorlane.Client.Story;

/// <summary>The base class for the clips of cut-scenes. The name of the outermost track says which actors a clip is for.</summary>
public abstract class TimelineQelBasePlayableAsset : ClipAsset;

/// <typeparam name="T">The class that plays the clip.</typeparam>
public abstract class TimelineQelBasePlayableAsset<T> : TimelineQelBasePlayableAsset where T : TimelineQelBasePlayableBehaviour, new()
{
    protected override ClipBehaviour Create(TimelinePlayer player) => new T();
}

/// <summary>Plays a clip of a cut-scene once.</summary>
public abstract class TimelineQelBasePlayableBehaviour : ClipBehaviour
{
    /// <summary>The part of a figure that plays movements of the whole body.</summary>
    protected const string Body = "bd";

    /// <summary>
    /// The actors that the outermost track stands for, with their symbols. If it stands for several actors, those with a track of their own are left out.
    /// </summary>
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

/// <summary>The track of an actor, for all clips of this actor.</summary>
[Word("Actor")]
public sealed class TimelineActorPlayableTrackAsset : PlayableTrack;
