using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Plays cut-scenes with the figures of the floor, and waits for their end.</summary>
sealed class Cutscenes(CommandQueue commands, Replies replies)
{
    /// <summary>How many seconds to wait at most until the client has loaded a cut-scene, or has stopped it.</summary>
    const float LoadLimit = 3;
    /// <summary>After how many seconds a cut-scene is stopped, if it has not ended by itself.</summary>
    const float PlayLimit = 12;
    /// <summary>The client does not repeat the id of a cut-scene in its answers.</summary>
    const int NoIdInAnswer = 0;

    int lastId;

    /// <summary>Loads and plays a cut-scene. Returns the pauses for which the run must wait until the cut-scene has ended.</summary>
    /// <param name="playbackSpeed">How many times faster than usual the run is shown. The cut-scene itself always plays at normal speed.</param>
    public IEnumerable<Pause> Play(string scene, bool isBoss, int floor, float playbackSpeed, CutsceneActor[] actors)
    {
        // Make the time limits longer by playbackSpeed: the time of the run passes faster by this factor, but the cut-scene does not.
        float loadLimit = LoadLimit * playbackSpeed, playLimit = PlayLimit * playbackSpeed;
        // The client needs an id other than 0 for each cut-scene.
        lastId++;
        int id = lastId;
        yield return Load(id, scene, isBoss, floor, actors, loadLimit);
        replies.Forget(CUTSCENE__PLAY_FINISHED, NoIdInAnswer);
        const bool IsSkippable = true;
        CUTSCENE__REQUEST_PLAY.Write(commands.Next(), id, IsSkippable);
        bool hasEnded = false;
        yield return new Pause(playLimit, Until: HasEnded);
        if (!hasEnded) yield return Stop(id, loadLimit);
        CUTSCENE__REQUEST_CLEANUP.Write(commands.Next());

        bool HasEnded()
        {
            hasEnded = replies.TryTake(CUTSCENE__PLAY_FINISHED, NoIdInAnswer);
            return hasEnded;
        }
    }

    /// <summary>Loads a cut-scene, and returns a pause that ends when the client has done so.</summary>
    Pause Load(int id, string scene, bool isBoss, int floor, CutsceneActor[] actors, float limit)
    {
        var untilLoaded = replies.Await(CUTSCENE__LOAD_FINISHED, NoIdInAnswer, limit);
        const bool IsPlacedAtLeader = false;
        CUTSCENE__REQUEST_LOAD.Write(commands.Next(), id, scene, IsPlacedAtLeader, isBoss, actors, floor);
        return untilLoaded;
    }

    /// <summary>Stops a cut-scene that takes too long. Returns a pause that ends when the client has stopped it.</summary>
    /// <param name="limit">The longest time to wait for the client, in seconds.</param>
    Pause Stop(int id, float limit)
    {
        var untilStopped = replies.Await(CUTSCENE__PLAY_FINISHED, NoIdInAnswer, limit);
        CUTSCENE__REQUEST_STOP.Write(commands.Next(), id);
        return untilStopped;
    }
}
