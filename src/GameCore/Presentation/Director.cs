using System.Numerics;
using Quorlane.GameCore.Rules;
using Quorlane.GameCore.Runs;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Lets the client show a run: who and what there is on a floor, and what happens, one thing after the other.</summary>
sealed partial class Director(CommandQueue commands)
{
    /// <summary>Seconds for a step, and for somebody who is pushed or a thing that is thrown.</summary>
    const float StepTime = 8f / 60, FlightTime = 0.2f;

    readonly ControlIds ids = new();
    IEnumerator<Rest>? show;
    Rest rest;
    float rested, passed;

    /// <summary>Until it is over, the run waits.</summary>
    public bool IsBusy => show != null;

    /// <summary>Where somebody is seen now.</summary>
    public Vector3 PlaceOf(Being being) => Cast.Find(being.Id)?.Place ?? Place.Of(being.At);

    Cast Cast => field ??= new(commands, ids);
    public Scenery Scenery => field ??= new(commands, ids);

    /// <summary>Shows the floor of a run as it is now.</summary>
    public void Open(Run run) => Begin(Enter(run));

    public void Play(Run run, IReadOnlyList<Told> news) => Begin(Tell(run, news));

    public void Close()
    {
        show = null;
        Cast.Clear();
        Scenery.Clear();
    }

    /// <param name="time">Seconds since the last time, in which nothing stood still.</param>
    public void Pass(float time)
    {
        rested += time;
        passed += time;
        Cast.Pass(time);
    }

    /// <summary>Goes on as far as the time allows.</summary>
    public void Update()
    {
        while (show != null && (rested >= rest.Seconds || rest.Until?.Invoke() == true))
        {
            // What was waited too long for a step is taken from the next one, so that nobody stumbles.
            rested = rest.Until == null ? rested - rest.Seconds : 0;
            if (show.MoveNext()) rest = show.Current;
            else show = null;
        }
    }

    void Begin(IEnumerable<Rest> next)
    {
        (show, rest, passed) = (next.GetEnumerator(), default, 0);
        rested = MathF.Min(rested, StepTime / 2);
    }

    IEnumerable<Rest> Enter(Run run)
    {
        Cast.Clear();
        yield return Scenery.Raise(run.Dungeon.Terrain!, run.FloorNumber);
        Follow(run);
    }

    IEnumerable<Rest> Tell(Run run, IReadOnlyList<Told> news)
    {
        foreach (var (happened, line) in news)
        {
            bool isSeen = Subject(happened) is not { } who || Cast.Find(who)?.IsShown == true;
            var cue = isSeen ? Cues.For(happened, IsPartys(happened)) : null;
            // A blow finds everybody where the steps before it have led.
            if (cue is { Rest: > 0 }) yield return new(Cast.Left);
            if (line != null) MENU__ADD_STRING_LOGWINDOW.Write(commands.Next(), line, 0);
            foreach (var pause in Show(run, happened, isSeen)) yield return pause;
            if (cue != null) yield return new(Give(cue, happened));
        }
        Follow(run);
        // Also turns in which nothing is to be seen take their time.
        yield return new(MathF.Max(Cast.Left, StepTime - passed));
    }

    void Follow(Run run)
    {
        Cast.Follow(run);
        Scenery.Follow(run);
    }
}
