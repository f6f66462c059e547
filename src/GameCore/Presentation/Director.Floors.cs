using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Presentation;

// Leads the party from one floor to the next while the screen is black.
sealed partial class Director
{
    /// <summary>Seconds for a fade, and seconds for which the name of the floor is shown.</summary>
    const float FadeTime = 0.3f, BannerTime = 1.5f;
    const int Lift = 0, Fall = 1, InFront = 0;

    /// <summary>Called on each new floor while the screen is still black.</summary>
    public Action? Arrived { get; set; }

    IEnumerable<Pause> Enter(Run run, bool hasSetOut = true)
    {
        if (Scenery.IsShown)
        {
            Signal(DungeonSignalMsg.OnExitFloor);
            Begin(Cues.Find("Leaving"));
            yield return Fade(Fall);
        }
        Clear();
        Arrived?.Invoke();
        Signal(DungeonSignalMsg.OnEnterFloor);
        foreach (var pause in loads.Hold(run)) yield return pause;
        voices.Hold(run);
        yield return Scenery.Raise(run.Dungeon, run.FloorNumber);
        chart.Clear();
        Follow(run);
        // When a saved run continues, do not introduce bosses again that the party has met, even if they are out of sight. Such a boss stands on a cell that
        // the party knows.
        if (run.Clock.RoundsHere > 0)
            greeted.UnionWith(run.Floor.Beings.Where(being => being.Species.Boss && (run.Sees(being.At) || run.Floor.IsKnown(being.At))).Select(being => being.Id));
        bool hasBoss = run.Floor.Beings.Exists(being => being.Species.Boss);
        CAMERA__SET_AUTO_CAMERA_MODE.Write(commands.Next(), hasBoss ? 1 : 0);
        CAMERA__SET_AUTO_CAMERA_INIT.Write(commands.Next(), true);
        foreach (var pause in TellArrival(run, hasSetOut)) yield return pause;
        // If the run is already over, show neither the floor nor its name. The screen stays black until the results open.
        if (run.Ending != null) yield break;
        Begin(Cues.Find(hasBoss ? "Boss floor" : "Floor"));
        BANNER__SET_TEXT.Write(commands.Next(), (int)(run.Dungeon.Data()?.MessageId ?? 0), run.FloorNumber);
        BANNER__SET_VISIBLE.Write(commands.Next(), true);
        yield return Fade(Lift);
        Signal(DungeonSignalMsg.OnEnterFloorPlayable);
        if (run.FloorNumber == 1) voices.Speak(Looks.Of(run.Party.Leader.Species).Creature, Saying.EnterDungeon);
        yield return new(BannerTime);
        BANNER__SET_VISIBLE.Write(commands.Next(), false);
    }

    /// <summary>Starts the sound and the camera ride of a cue without waiting for their end.</summary>
    void Begin(Cue? cue)
    {
        if (cue == null) return;
        Sound(cue.Sound);
        if (cue.Ride != "") rides.Begin(cue.Ride);
    }

    Pause Fade(int type)
    {
        var faded = Replies.Await(Replies.Curtain, InFront, FadeTime * 2);
        FADE__SET_REQUEST.Write(commands.Next(), type, InFront, FadeTime, 0);
        return faded;
    }

    public void Signal(params ReadOnlySpan<int> signals)
    {
        foreach (int signal in signals) DungeonSignal.Write(commands.Next(), new() { msg = (byte)signal });
    }
}
