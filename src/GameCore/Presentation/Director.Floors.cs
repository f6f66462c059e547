using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Presentation;

// Leads the party from one floor to the next while the screen is black.
sealed partial class Director
{
    /// <summary>Seconds for a fade.</summary>
    const float FadeTime = 0.3f;
    /// <summary>Seconds for which the name of a floor is shown.</summary>
    const float BannerTime = 1.5f;
    /// <summary>The client's values for the directions of fades.</summary>
    const int FadeIn = 0, FadeOut = 1;
    /// <summary>The client's values for the colours of fades.</summary>
    const int Black = 0, White = 1;
    /// <summary>The client's value for a fade that also covers the buttons.</summary>
    const int OverAll = 0;

    /// <summary>Called on each new floor while the screen is still black.</summary>
    public Action? FloorChanged { get; set; }

    /// <summary>Fades out, builds the floor on which the party is now, and fades in again.</summary>
    /// <param name="comesFromOtherFloor">Whether the party comes from another floor. False if the run has just been started or continued.</param>
    IEnumerable<Pause> EnterFloor(Run run, bool comesFromOtherFloor = true)
    {
        if (Scenery.HasFloor)
        {
            Signal(DungeonSignalMsg.OnExitFloor);
            StartSoundAndCameraRide(cueName: "Leaving");
            yield return Fade(FadeOut);
        }
        Clear();
        FloorChanged?.Invoke();
        Signal(DungeonSignalMsg.OnEnterFloor);
        foreach (var pause in BuildFloor(run)) yield return pause;
        foreach (var pause in PlayArrivalScenes(run, comesFromOtherFloor)) yield return pause;
        // If the run is already over, show neither the floor nor its name. The screen stays black until the results open.
        if (run.Ending != null) yield break;
        foreach (var pause in PresentFloor(run)) yield return pause;
    }

    /// <summary>Loads and creates everything that is on the floor.</summary>
    IEnumerable<Pause> BuildFloor(Run run)
    {
        foreach (var pause in modelLoader.Load(run)) yield return pause;
        voices.Load(run);
        yield return Scenery.CreateTerrain(run.Dungeon, run.FloorNumber);
        floorMap.Clear();
        UpdateScreen(run);
        bool continuesSavedRun = run.Clock.RoundsHere > 0;
        // Do not introduce bosses again that the party met before the run was saved.
        if (continuesSavedRun) introducedBosses.UnionWith(BossesMetBefore(run));
        MoveCameraToParty(usesBossSettings: run.Floor.HasBoss);
    }

    /// <summary>Moves the camera that follows the party to the party at once. On a floor with a boss, this camera has other settings.</summary>
    void MoveCameraToParty(bool usesBossSettings)
    {
        const int UsualMode = 0, BossMode = 1;
        CAMERA__SET_AUTO_CAMERA_MODE.Write(commands.Next(), usesBossSettings ? BossMode : UsualMode);
        CAMERA__SET_AUTO_CAMERA_INIT.Write(commands.Next(), true);
    }

    /// <summary>Returns the ids of bosses on known cells, because a saved run does not contain which ones the party has met.</summary>
    static IEnumerable<int> BossesMetBefore(Run run)
    {
        var bosses = run.Floor.Beings.Where(being => being.Species.Boss);
        return bosses.Where(boss => run.Sees(boss.At) || run.Floor.IsKnown(boss.At)).Select(boss => boss.Id);
    }

    /// <summary>Fades in, and shows the name of the floor for a moment.</summary>
    IEnumerable<Pause> PresentFloor(Run run)
    {
        StartSoundAndCameraRide(cueName: run.Floor.HasBoss ? "Boss floor" : "Floor");
        BANNER__SET_TEXT.Write(commands.Next(), (int)(run.Dungeon.Data()?.MessageId ?? 0), run.FloorNumber);
        BANNER__SET_VISIBLE.Write(commands.Next(), true);
        yield return Fade(FadeIn);
        Signal(DungeonSignalMsg.OnEnterFloorPlayable);
        if (run.FloorNumber == 1) voices.Speak(Looks.Of(run.Party.Leader.Species).Creature, Saying.EnterDungeon);
        yield return new(BannerTime);
        BANNER__SET_VISIBLE.Write(commands.Next(), false);
    }

    /// <summary>Starts the sound and the camera movement of a cue without waiting for their end.</summary>
    void StartSoundAndCameraRide(string cueName)
    {
        if (Cues.Find(cueName) is not { } cue) return;
        PlaySound(cue.Sound);
        if (cue.Ride != "") rides.Begin(cue.Ride);
    }

    /// <summary>Starts a fade, and returns a pause until it is over.</summary>
    /// <param name="kind"><see cref="FadeIn"/> or <see cref="FadeOut"/>.</param>
    Pause Fade(int kind, int color = Black)
    {
        var untilFaded = Replies.Await(Replies.FadeFinished, OverAll, FadeTime * 2);
        FADE__SET_REQUEST.Write(commands.Next(), kind, OverAll, FadeTime, color);
        return untilFaded;
    }

    /// <summary>Tells the client that certain moments of the run have come, such as the arrival on a floor.</summary>
    /// <param name="signals">Values of <see cref="DungeonSignalMsg"/>.</param>
    public void Signal(params ReadOnlySpan<int> signals)
    {
        foreach (int signal in signals) DungeonSignal.Write(commands.Next(), new() { msg = (byte)signal });
    }
}
