using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Lends the client figures of the floor for a cut-scene, and waits until it has played. What it shows is decided by then.</summary>
sealed class Cutscenes(CommandQueue commands, Replies replies)
{
    /// <summary>Seconds that one may take to load and to play.</summary>
    const float LoadLimit = 3, PlayLimit = 12;

    int last;

    /// <param name="haste">How much faster than usual time passes here. Cut-scenes keep their own time.</param>
    public IEnumerable<Pause> Play(string scene, bool isBoss, int floor, float haste, CutsceneActor[] actors)
    {
        // Each has its own number, and 0 would get no answer.
        int id = ++last;
        var loaded = replies.Await(CUTSCENE__LOAD_FINISHED, 0, LoadLimit * haste);
        CUTSCENE__REQUEST_LOAD.Write(commands.Next(), id, scene, false, isBoss, actors, floor);
        yield return loaded;
        var played = replies.Await(CUTSCENE__PLAY_FINISHED, 0, PlayLimit * haste);
        CUTSCENE__REQUEST_PLAY.Write(commands.Next(), id, true);
        bool isOver = false;
        yield return played with { Until = () => isOver = played.Until!() };
        if (!isOver)
        {
            // It took too long. What it leaves on the screen is there before anybody puts it away.
            var stopped = replies.Await(CUTSCENE__PLAY_FINISHED, 0, LoadLimit * haste);
            CUTSCENE__REQUEST_STOP.Write(commands.Next(), id);
            yield return stopped;
        }
        CUTSCENE__REQUEST_CLEANUP.Write(commands.Next());
    }
}
