using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>What the run screen tells beside the menus and the log, and what nobody has to answer.</summary>
sealed class Notices
{
    /// <summary>Skill points that come at once, in contrast to those of every blow.</summary>
    const int ManyPoints = 10;
    const int PictureOfParty = 0, PictureOfArea = 5;

    readonly Queue<MenuRequest> waiting = [];
    /// <summary>What the client was told; nothing at the beginning, as it remembers the run before.</summary>
    bool? waits, turns, swaps, isRefused;
    /// <summary>Whom the display shows in full.</summary>
    int shown;

    public MenuRequest? Take(Run run)
    {
        if (!waiting.TryDequeue(out var notice)) return null;
        // A banner can come some turns late. The buttons that come with it are for where the party is now.
        if (notice.Parameter is KorvoHintBalloonViewParameter banner) banner.subButtonMode = BalloonView.ButtonOf(run);
        return notice;
    }

    /// <summary>Marks what the buttons do at the moment.</summary>
    public void Look(Run run, Controls controls, Dash? dash = null)
    {
        shown = run.Guided.Id;
        bool onlyTurns = controls.Ring is { } direction && dash?.IsFor(direction) == true && dash.IsBlocked;
        bool changesPlaces = controls.Ring is { } way && run.Floor.BeingAt(run.Actor.At.Step(way)) is { Side: Side.Party };
        Tell(ref waits, controls.IsStepping, flag => new(CommandMsg.NomovePanel, new KorvoNomovePanelParameter { param = flag }));
        Tell(ref turns, onlyTurns, flag => new(CommandMsg.DirectionPanel, new KorvoDirectionPanelParameter { mode = 1, param = flag }));
        Tell(ref swaps, changesPlaces, flag => new(CommandMsg.DirectionPanel, new KorvoDirectionPanelParameter { mode = 2, param = flag }));
        Tell(ref isRefused, controls.IsRefused, flag => new(CommandMsg.CancelledPanel, new KorvoCancelledPanelParameter { param = flag }));
    }

    void Tell(ref bool? told, bool now, Func<int, MenuRequest> request)
    {
        if (told == now) return;
        told = now;
        waiting.Enqueue(request(now ? 1 : 0));
    }

    /// <summary>Announces what was found, and points that whoever is shown in full gained; says which picture the end shall have.</summary>
    public void Hear(Run run, IEnumerable<Event> events)
    {
        foreach (var happened in events)
            if (happened is SpChanged gain && gain.Who == shown && gain.After >= gain.Before + ManyPoints)
            {
                var view = new KorvoIncreaseSPViewParameter { xid = (uint)gain.Who, beforePoint = Short(gain.Before), afterPoint = Short(gain.After) };
                waiting.Enqueue(new(CommandMsg.IncreaseSP, view));
            }
            else if (happened is Ended { Outcome: var outcome })
            {
                // Everything else comes too late.
                waiting.Clear();
                int mode = outcome is Outcome.Clear or Outcome.Success ? PictureOfParty : PictureOfArea;
                waiting.Enqueue(new(CommandMsg.ResultScreenShot, new KorvoResultScreenShotParameter { mode = mode }));
            }
            else if (BalloonView.Of(run, happened) is { } banner) waiting.Enqueue(new(CommandMsg.HintBalloonView, banner));
    }

    public void StopAuto() => waiting.Enqueue(new(CommandMsg.AutoPilotStop, new KorvoAutoPilotStopParameter { sePlayFlag = 1 }));
}
