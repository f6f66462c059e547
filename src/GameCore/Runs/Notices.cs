using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Collects messages for the run screen that need no answer, such as banners for found items.</summary>
sealed class Notices
{
    /// <summary>The smallest gain of skill points that is announced. A plain blow brings fewer.</summary>
    const int ManyPoints = 10;
    /// <summary>Tells the client to show a screenshot of the party with the results.</summary>
    const int PictureOfParty = 0;
    /// <summary>Tells the client to show a picture of the dungeon's area with the results.</summary>
    const int PictureOfArea = 5;
    /// <summary>Tells the client that the member only turns, because a wall is in the direction that the player has chosen on the direction ring.</summary>
    const int OnlyTurns = 1;
    /// <summary>Tells the client that the member changes places with a friend, who stands in the direction chosen on the direction ring.</summary>
    const int ChangesPlaces = 2;

    readonly Queue<MenuRequest> waiting = [];
    /// <summary>What the client was last told about each of these states; null if it was told nothing yet.</summary>
    bool? toldIsWaiting, toldIsWallAhead, toldIsFriendAhead, toldIsRefused;
    /// <summary>The ID of the member that the player controls. Only his gains of skill points are announced.</summary>
    int controlledMemberId;

    /// <summary>Returns the next notice; null if there is none.</summary>
    public MenuRequest? Take(Run run)
    {
        if (!waiting.TryDequeue(out var notice)) return null;
        // The party may have moved while the banner waited, so choose its button now.
        if (notice.Parameter is KorvoHintBalloonViewParameter banner) banner.subButtonMode = BalloonView.ButtonOf(run);
        return notice;
    }

    /// <summary>Tells the client when a control now does something else, for example when the direction ring turns the member instead of moving him.</summary>
    public void TellButtonStates(Run run, Controls controls, Dash? dash = null)
    {
        // Remember the member that the player controls now. After the turn, AnnounceEvents announces large gains of this member's skill points.
        controlledMemberId = run.Guided.Id;
        bool isWallAhead = false, isFriendAhead = false;
        if (controls.DirectionRing is { } direction)
        {
            // A dash is the party's movement with the direction ring. Its last step has found out whether a wall is in the way.
            isWallAhead = dash != null && dash.IsFor(direction) && dash.IsWallAhead;
            // Actor is the being whose turn it is, and so the one that the direction ring moves.
            var cellAhead = run.Actor.At.Step(direction);
            isFriendAhead = run.Floor.BeingAt(cellAhead) is { IsMember: true };
        }
        TellIfChanged(ref toldIsWaiting, controls.IsWaiting, TellWhetherMemberWaits);
        TellIfChanged(ref toldIsWallAhead, isWallAhead, isOn => TellDirectionRingEffect(OnlyTurns, isOn));
        TellIfChanged(ref toldIsFriendAhead, isFriendAhead, isOn => TellDirectionRingEffect(ChangesPlaces, isOn));
        TellIfChanged(ref toldIsRefused, controls.IsRefused, ShowCannotGoMark);
    }

    /// <summary>Shows or hides the sign for waiting. The screen shows it while the player uses the wait button.</summary>
    void TellWhetherMemberWaits(bool isWaiting) =>
        waiting.Enqueue(new(CommandMsg.NomovePanel, new KorvoNomovePanelParameter { param = Flag(isWaiting) }));

    /// <summary>Shows or hides the "cannot go there" mark.</summary>
    void ShowCannotGoMark(bool isShown) =>
        waiting.Enqueue(new(CommandMsg.CancelledPanel, new KorvoCancelledPanelParameter { param = Flag(isShown) }));

    /// <summary>Tells the client about a state, unless the client knows it already.</summary>
    /// <param name="told">What the client was last told about the state; null if it was told nothing yet.</param>
    static void TellIfChanged(ref bool? told, bool now, Action<bool> tell)
    {
        if (told == now) return;
        told = now;
        tell(now);
    }

    void TellDirectionRingEffect(int effect, bool isOn) =>
        waiting.Enqueue(new(CommandMsg.DirectionPanel, new KorvoDirectionPanelParameter { mode = effect, param = Flag(isOn) }));

    static int Flag(bool value) => value ? 1 : 0;

    /// <summary>Queues what the client shows about these events, such as a banner for each found item.</summary>
    public void AnnounceEvents(Run run, IEnumerable<Event> events)
    {
        foreach (var happened in events)
            if (happened is SpChanged gain && gain.Who == controlledMemberId && gain.After >= gain.Before + ManyPoints)
            {
                var view = new KorvoIncreaseSPViewParameter { xid = (uint)gain.Who, beforePoint = Short(gain.Before), afterPoint = Short(gain.After) };
                waiting.Enqueue(new(CommandMsg.IncreaseSP, view));
            }
            else if (happened is Ended { Outcome: var outcome })
            {
                // The run is over, so drop the messages that were not sent yet.
                waiting.Clear();
                int mode = outcome is Outcome.Clear or Outcome.Success ? PictureOfParty : PictureOfArea;
                waiting.Enqueue(new(CommandMsg.ResultScreenShot, new KorvoResultScreenShotParameter { mode = mode }));
            }
            else if (BalloonView.Of(run, happened) is { } banner) waiting.Enqueue(new(CommandMsg.HintBalloonView, banner));
    }

    public void StopAuto() => waiting.Enqueue(new(CommandMsg.AutoPilotStop, new KorvoAutoPilotStopParameter { sePlayFlag = 1 }));
}
