using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Plays cut-scenes with the figures of the floor, and waits for their end. The rules have already decided what happens in them.</summary>
sealed class Cutscenes(CommandQueue commands, Replies replies)
{
    /// <summary>The longest time in seconds for loading a cut-scene.</summary>
    const float LoadLimit = 3;
    /// <summary>The longest time in seconds for playing a cut-scene.</summary>
    const float PlayLimit = 12;

    int lastId;

    /// <summary>Loads and plays a cut-scene. The last pause ends together with the scene.</summary>
    /// <param name="playbackSpeed">
    /// How many times faster than usual the run is shown. Cut-scenes always play at normal speed, so their time limits are multiplied by this factor.
    /// </param>
    public IEnumerable<Pause> Play(string scene, bool isBoss, int floor, float playbackSpeed, CutsceneActor[] actors)
    {
        // Give each cut-scene its own id. The client sends no answer for the id 0. The answers themselves contain no id, so "which" is always 0.
        lastId++;
        int id = lastId;
        var loaded = replies.Await(CUTSCENE__LOAD_FINISHED, which: 0, LoadLimit * playbackSpeed);
        const bool PlaysAtLeader = false, IsSkippable = true;
        CUTSCENE__REQUEST_LOAD.Write(commands.Next(), id, scene, PlaysAtLeader, isBoss, actors, floor);
        yield return loaded;
        replies.Forget(CUTSCENE__PLAY_FINISHED, which: 0);
        CUTSCENE__REQUEST_PLAY.Write(commands.Next(), id, IsSkippable);
        // Wait for the end of the cut-scene, but not longer than the limit.
        bool hasEnded = false;
        yield return new(PlayLimit * playbackSpeed, HasEnded);
        if (!hasEnded)
        {
            // The cut-scene takes too long. Stop it, and wait until the client has done so. Before that, the caller cannot fade in from a white screen.
            var stopped = replies.Await(CUTSCENE__PLAY_FINISHED, which: 0, LoadLimit * playbackSpeed);
            CUTSCENE__REQUEST_STOP.Write(commands.Next(), id);
            yield return stopped;
        }
        CUTSCENE__REQUEST_CLEANUP.Write(commands.Next());

        bool HasEnded()
        {
            hasEnded = replies.TryTake(CUTSCENE__PLAY_FINISHED, which: 0);
            return hasEnded;
        }
    }
}
