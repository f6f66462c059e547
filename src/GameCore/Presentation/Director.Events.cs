using Quorlane.GameCore.Rules;

namespace Quorlane.GameCore.Presentation;

// What becomes of single events, besides their cues.
sealed partial class Director
{
    static int? Subject(Event happened) => happened switch
    {
        Moved e => e.Who, Turned e => e.Who, Warped e => e.Who, Pushed e => e.Who, Acted e => e.Who, Missed e => e.Who, Wounded e => e.Who, Healed e => e.Who,
        SpChanged e => e.Who, StatusBegan e => e.Who, StatusEnded e => e.Who, Resisted e => e.Who, CountedDown e => e.Who, Fell e => e.Who, Vanished e => e.Who,
        Revived e => e.Who, ExperienceGained e => e.Who, LevelChanged e => e.Who, TrapSprung e => e.Who, BossMet e => e.Who, Seethed e => e.Who, _ => null,
    };

    bool IsPartys(Event happened) => Subject(happened) is { } who && Cast.Find(who)?.Side == Side.Party;

    IEnumerable<Rest> Show(Run run, Event happened, bool isSeen)
    {
        var figure = Subject(happened) is { } who ? Cast.Find(who) : null;
        switch (happened)
        {
            case FloorEntered:
                foreach (var pause in Enter(run)) yield return pause;
                break;
            case Moved e when isSeen: figure?.Walk(e.To, StepTime); break;
            case Moved e: figure?.Put(e.To); break;
            case Warped e: figure?.Put(e.To); break;
            case Pushed e when isSeen: figure?.Go(e.To, FlightTime); break;
            case Pushed e: figure?.Put(e.To); break;
            case Turned e: figure?.Face(e.Facing); break;
            case Acted e: figure?.Face(e.Facing); break;
            case Vanished e: Cast.Remove(e.Who); break;
        }
    }

    /// <summary>Answers how long to look at it.</summary>
    float Give(Cue cue, Event happened)
    {
        var figure = Subject(happened) is { } who ? Cast.Find(who) : null;
        if (cue.Motion != "") figure?.Play(cue.Motion);
        if (cue.Sound != "") FromNativeCommand.SOUND__PLAY_SE.Write(commands.Next(), cue.Sound);
        return cue.Rest;
    }
}
