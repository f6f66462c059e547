using System.Numerics;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Shows a run on the client: first the floor, and then the events of each turn, with pauses between them.</summary>
sealed partial class Director
{
    /// <summary>Seconds that a character needs for a step.</summary>
    const float StepTime = 8f / 60;
    /// <summary>The flight time of thrown items, and of characters that a blow pushes away, in seconds.</summary>
    const float FlightTime = 0.2f;

    readonly Core core;
    readonly CommandQueue commands;
    readonly ControlIds ids = new();
    readonly Cast cast;
    readonly Loads modelLoader;
    readonly Light light;
    readonly Chart floorMap;
    readonly Reticle reticle;
    readonly Sparks sparks;
    readonly OverheadSigns overheadSigns;
    readonly Voices voices;
    readonly Rides rides;
    readonly Cutscenes cutscenes;

    /// <summary>The ids of the bosses whose entrance was already shown.</summary>
    readonly HashSet<int> introducedBosses = [];

    /// <summary>The sequence that is being shown now. Each of its elements is a pause. Null while the run waits for the player.</summary>
    IEnumerator<Pause>? show;
    /// <summary>The pause that is running now. When it ends, <see cref="show"/> continues until its next pause.</summary>
    Pause currentPause;
    /// <summary>Seconds since currentPause began.</summary>
    float secondsInPause;
    float secondsInTurn;
    /// <summary>The command that the player is selecting now, whose cells are marked if it is a skill; null for none.</summary>
    Command? markedCommand;

    public Director(Core core)
    {
        this.core = core;
        commands = core.Commands;
        cast = new(commands, ids);
        Scenery = new(commands, ids);
        sparks = new(commands, ids);
        modelLoader = new(commands, Replies);
        light = new(commands);
        floorMap = new(commands);
        reticle = new(commands);
        overheadSigns = new(commands);
        voices = new(core, commands);
        rides = new(commands, Replies);
        cutscenes = new(commands, Replies);
    }

    public Scenery Scenery { get; }
    public Replies Replies { get; } = new();

    /// <summary>Whether something is being shown. The run waits until this is false.</summary>
    public bool IsBusy => show != null;

    /// <summary>How many times faster than usual the run is shown.</summary>
    public float PlaybackSpeed { get; set; } = 1;

    /// <summary>The position that the camera looks at while it moves along a path; null while it looks at the party.</summary>
    public Vector3? CameraTarget => rides.Target;

    /// <summary>Called for each event at the moment when the player sees it.</summary>
    public Action<Event>? Happened { get; set; }

    /// <summary>Returns the position where the player sees a being now. The being may still be on the way to its cell.</summary>
    public Vector3 PlaceOf(Being being) => cast.Find(being.Id)?.Place ?? Grid.PositionOf(being.At);

    /// <summary>Returns the id of the being with one of these models, or else of the foe at this cell; 0 if there is none.</summary>
    public int FindTouched(int[] models, Cell ground, Being except)
    {
        int touched = cast.FindTouched(models, except);
        return touched != 0 ? touched : cast.FindFoeAt(ground);
    }

    public bool IsTouched(int[] models, Being being) => cast.Find(being.Id) is { } figure && models.Contains(figure.Id);

    /// <summary>Begins to show a run, beginning with the floor where the party is now.</summary>
    public void Open(Run run)
    {
        // Show the map at the start of each run, even if the player has hidden it before.
        floorMap.IsShown = true;
        defeatsTold = 0;
        isScreenBlack = false;
        Begin(EnterFloor(run, comesFromOtherFloor: false).Concat(ShowHints(run)));
    }

    /// <summary>Begins to show the events of a turn.</summary>
    public void Play(Run run, IReadOnlyList<LoggedEvent> loggedEvents) => Begin(ShowTurn(run, loggedEvents));

    public void Close()
    {
        show = null;
        Clear();
        modelLoader.ReleaseAll();
        voices.ReleaseAll();
    }

    public void ShowMap(bool isShown) => floorMap.IsShown = isShown;

    /// <summary>Marks a being with an effect for a moment, so that the player finds it on the screen.</summary>
    public void PointAt(int being)
    {
        if (cast.Find(being) is { IsShown: true } figure && Cues.Find("Pointed") is { } cue) sparks.Play(cue.Effect, figure.Place, figure);
    }

    public void PointAt(Cell cell)
    {
        if (Cues.Find("Pointed") is { } cue) sparks.Play(cue.Effect, Grid.PositionOf(cell), figure: null);
    }

    /// <summary>Marks the cells that a skill would reach if the player confirmed it now. Other commands have no marks.</summary>
    public void ShowReachOf(Run run, Command? command)
    {
        if (command == markedCommand) return;
        HideReach();
        markedCommand = command;
        // Only skills have cells to mark. Subject is the index of the skill in the member's list.
        if (command is not { Act: Act.Skill, Subject: var skillIndex, Facing: var facing } || !core.Options.Value.ShowsReach) return;
        var skill = run.Actor.ChosenSkills.ElementAt(skillIndex);
        var direction = facing ?? run.Actor.Facing;
        // While the player aims, mark the cells even if there is only one.
        reticle.Show(run.Floor, skill, run.Actor, direction, minCellsToMark: 1);
    }

    /// <summary>Hides the marks on the floor. While the player selects a skill, they come back in the next frame.</summary>
    void HideReach()
    {
        markedCommand = null;
        reticle.Hide();
    }

    /// <summary>Called when the client reports that an effect is over.</summary>
    public void End(int effect) => sparks.End(effect);

    /// <summary>Called in each frame. Lets time pass for everything that moves or waits.</summary>
    /// <param name="seconds">Seconds since the last call.</param>
    /// <param name="graphicsSeconds">Seconds since the last call by the clock of the graphics, which can run more slowly.</param>
    public void AdvanceTime(float seconds, float graphicsSeconds)
    {
        // The player can speed up the pauses and movements of a run, but not its effects and voices.
        float playbackSeconds = seconds * PlaybackSpeed;
        secondsInPause += playbackSeconds;
        secondsInTurn += playbackSeconds;
        cast.AdvanceTime(playbackSeconds);
        sparks.AdvanceTime(seconds);
        voices.AdvanceTime(seconds);
        // Lines appear in the log by the clock of the graphics, which can run more slowly than real time.
        secondsSinceLogLine += graphicsSeconds;
    }

    /// <summary>Continues the sequence up to the next pause that is not over yet.</summary>
    public void Update()
    {
        // Several short pauses can end in the same frame.
        while (show != null && IsPauseOver())
        {
            // If this pause took too long, count the extra time as a part of the next pause. A pause with Until has no fixed length.
            secondsInPause = currentPause.Until == null ? secondsInPause - currentPause.Seconds : 0;
            if (show.MoveNext()) currentPause = show.Current;
            else show = null;
        }
    }

    bool IsPauseOver() => secondsInPause >= currentPause.Seconds || currentPause.Until?.Invoke() == true;

    void Begin(IEnumerable<Pause> next)
    {
        show = next.GetEnumerator();
        currentPause = default;
        secondsInTurn = 0;
        // Let the time since the last turn shorten the first pause, by half a step at most. Otherwise, a walk would stutter.
        secondsInPause = MathF.Min(secondsInPause, StepTime / 2);
    }

    /// <summary>Shows all events of a turn, and then what follows from them: entrances of bosses, scenes of the story and hints.</summary>
    IEnumerable<Pause> ShowTurn(Run run, IReadOnlyList<LoggedEvent> loggedEvents)
    {
        for (int i = 0; i < loggedEvents.Count; i++)
            foreach (var pause in ShowEvent(run, loggedEvents, i)) yield return pause;
        HideReach();
        UpdateScreen(run);
        foreach (var pause in IntroduceBoss(run)) yield return pause;
        foreach (var pause in PlayVictoryScene(run)) yield return pause;
        foreach (var pause in FadeInAfterStory()) yield return pause;
        foreach (var pause in ShowHints(run)) yield return pause;
        // Let each turn take at least the time of a step, even if there was nothing to see.
        yield return new(MathF.Max(cast.MoveTimeLeft, StepTime - secondsInTurn));
    }

    /// <summary>Shows one of the events of a turn, with its line in the log.</summary>
    IEnumerable<Pause> ShowEvent(Run run, IReadOnlyList<LoggedEvent> loggedEvents, int index)
    {
        var gameEvent = loggedEvents[index].Event;
        int? beingId = IdOfAffectedBeing(gameEvent);
        var figure = beingId == null ? null : cast.Find(beingId.Value);
        bool isSeen = beingId == null || figure?.IsShown == true;
        bool wasShownInCutscene = eventsShownInCutscene.Remove(gameEvent);
        // The cue says how to show this event: with a motion, sounds and effects, or with a cut-scene in place of all these.
        var cue = isSeen && !wasShownInCutscene ? Cues.For(run.Tables, gameEvent, CueOwnerOf(figure)) : null;
        // Events that need time, such as a blow, have a pause after them. Let all characters finish their steps before such an event.
        bool needsTime = cue is { Rest: > 0 };
        if (needsTime) yield return new(cast.MoveTimeLeft);

        var eventsAfterThis = loggedEvents.Skip(index + 1).Select(logged => logged.Event);
        var cutscene = CutsceneFor(run, gameEvent, cue, figure, eventsAfterThis);
        foreach (var pause in ShowActionAndLogLine(run, loggedEvents[index], figure, isSeen, cutscene)) yield return pause;
        if (figure != null && isSeen) overheadSigns.Show(run, gameEvent, figure, wasShownInCutscene);
        Happened?.Invoke(gameEvent);
        // A cut-scene has its own sounds and effects.
        if (cutscene == null)
            foreach (var pause in PlaySoundsAndEffects(run, loggedEvents, index, cue, figure)) yield return pause;
    }

    /// <summary>Plays the cut-scene of an event or, without one, shows the event on the floor. Also writes its line in the log.</summary>
    IEnumerable<Pause> ShowActionAndLogLine(Run run, LoggedEvent shown, Figure? figure, bool isSeen, IEnumerable<Pause>? cutscene)
    {
        // The log line of a skill only appears after the name of the skill was shown on the screen.
        bool isSkill = shown.Event is Acted;
        if (!isSkill) WriteLog(shown.Line);
        foreach (var pause in cutscene ?? ShowOnFloor(run, shown.Event, figure, isSeen)) yield return pause;
        if (isSkill) WriteLog(shown.Line);
    }

    /// <summary>Returns the cut-scene for the use of a skill; null if there is none, or if the player has turned it off.</summary>
    IEnumerable<Pause>? CutsceneFor(Run run, Event gameEvent, Cue? cue, Figure? user, IEnumerable<Event> eventsAfterThis)
    {
        if (gameEvent is not Acted deed || user == null || cue is not { Scene: not "" }) return null;
        return ShowsSkillsOf(run, user, deed.Who) ? PlaySkillScene(run, deed, cue.Scene, user, eventsAfterThis) : null;
    }

    /// <summary>Plays the sounds and effects of an event. After a move to a far place, and before a film, updates the surroundings first.</summary>
    IEnumerable<Pause> PlaySoundsAndEffects(Run run, IReadOnlyList<LoggedEvent> loggedEvents, int index, Cue? cue, Figure? figure)
    {
        var gameEvent = loggedEvents[index].Event;
        // Update the surroundings after a move to a far place. Also do this before a film, so that they are right when the film ends.
        bool hasFilm = cue?.Film != null;
        if (gameEvent is Warped || hasFilm) ShowSurroundings(run);
        if (cue == null) return [];
        // A blow can wound several characters. There is only one pause after all these wounds.
        bool skipsPause = HappensToOthersAtOnce(loggedEvents, index);
        return PlayCueOf(gameEvent, cue, figure, skipsPause);
    }

    IEnumerable<Pause> PlayCueOf(Event gameEvent, Cue cue, Figure? figure, bool skipsPause)
    {
        StartCue(cue, figure);
        float secondsToNextEvent = cue.Rest;
        if (!skipsPause) yield return new(secondsToNextEvent);
        // Remove defeated foes. Party members stay, because they may be revived at once.
        bool isDefeat = gameEvent is Fell;
        if (isDefeat && figure is { Side: not Side.Party }) cast.Remove(IdOfAffectedBeing(gameEvent)!.Value);
        // The cue can also contain a film, which covers the whole screen, and a movement of the camera around the figure.
        foreach (var pause in PlayFilmAndCameraRide(cue, figure)) yield return pause;
    }

    /// <summary>Returns the owner in cue codes such as "Wounded party": "party" for members, "boss" for bosses, and "" for all others.</summary>
    static string CueOwnerOf(Figure? figure)
    {
        if (figure == null) return "";
        if (figure.Side == Side.Party) return "party";
        return figure.IsBoss ? "boss" : "";
    }

    void WriteLog(string? line)
    {
        if (line == null) return;
        MENU__ADD_STRING_LOGWINDOW.Write(commands.Next(), line, 0);
        secondsSinceLogLine = 0;
    }

    /// <summary>Introduces a boss when a member of the party sees him for the first time.</summary>
    IEnumerable<Pause> IntroduceBoss(Run run)
    {
        var boss = run.Floor.Beings.Find(being => being.Species.Boss && run.Sees(being.At) && cast.Find(being.Id) is { IsShown: true });
        if (boss == null || introducedBosses.Contains(boss.Id)) yield break;
        introducedBosses.Add(boss.Id);
        core.Runs.Play?.MarkSeen(boss.Id);
        var figure = cast.Find(boss.Id)!;
        foreach (var pause in PlayStoryScene(run, "appear_boss")) yield return pause;
        foreach (var pause in FadeInAfterStory()) yield return pause;
        foreach (var pause in ShowEntrance(figure)) yield return pause;
        foreach (var pause in PlayCue("Challenge")) yield return pause;
    }

    /// <summary>Plays the cut-scene for the entrance of a boss. A boss without a cut-scene of his own gets the one for all bosses.</summary>
    IEnumerable<Pause> ShowEntrance(Figure boss)
    {
        if (Cues.Find($"Boss {boss.Code}") is { } ownCue) return PlayBossScene(ownCue.Scene, boss);
        return Cues.Find("Boss") is { } cue ? PlayCue(cue, boss) : [];
    }

    /// <summary>Updates everything on the screen to the current state of the run.</summary>
    public void UpdateScreen(Run run)
    {
        cast.UpdateFigures(run);
        ShowSurroundings(run);
        ShowGrid(run);
        sparks.Surround(cast.All.Where(figure => figure.IsShown).SelectMany(AurasOf));
        floorMap.Update(run);
    }

    /// <summary>Returns the effects that surround a figure because of its statuses.</summary>
    static IEnumerable<(Figure Figure, string Effect)> AurasOf(Figure figure) =>
        figure.Statuses.Select(Cues.AuraOf).OfType<string>().Select(effect => (figure, effect));

    /// <summary>Shows or hides the grid, by the player's option.</summary>
    public void ShowGrid(Run run) => Scenery.ShowGrid(run.Floor, core.Options.Value.ShowsGrid);

    /// <summary>Shows the surroundings of the party, and the beings that have come into sight.</summary>
    void ShowSurroundings(Run run)
    {
        cast.AddNew(run);
        Scenery.Update(run);
        light.Update(run);
    }

    void Clear()
    {
        cast.Clear();
        introducedBosses.Clear();
        eventsShownInCutscene.Clear();
        Scenery.Clear();
        sparks.Clear();
        rides.Stop();
        light.Clear();
        HideReach();
        ShowDisplay(true);
    }
}
