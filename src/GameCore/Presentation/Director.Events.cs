using System.Numerics;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

// Shows the events of a run in the 3D world. Numbers and gauges over heads are in the class OverheadSigns.
sealed partial class Director
{
    /// <summary>How many seconds to wait at most until a short film has been loaded, and again until it has been played.</summary>
    const float FilmLimit = 8;
    /// <summary>Seconds for reading the name of a skill, at any speed of the game.</summary>
    const float SkillNameTime = 0.9f;

    /// <summary>Seconds until a character who celebrates has raised his arms.</summary>
    const float CheerTime = 0.5f;

    /// <summary>Seconds from the start of an attack's motion until the blow hits. This is the same for all attack motions.</summary>
    const float StrikeTime = 0.34f;

    /// <summary>Seconds between two positions of a thrown item.</summary>
    const float FrameTime = 1 / 60f;

    bool isDisplayShown = true;

    /// <summary>Returns the id of the being to which an event happens; null if there is none.</summary>
    static int? IdOfAffectedBeing(Event gameEvent) => gameEvent switch
    {
        Moved e => e.Who, Turned e => e.Who, Warped e => e.Who, Pushed e => e.Who, Vanished e => e.Who, Called e => e.Who, BossMet e => e.Who,
        Acted e => e.Who, Missed e => e.Who, Wounded e => e.Who, Healed e => e.Who, Fell e => e.Who, Revived e => e.Who, TrapSprung e => e.Who,
        StatusBegan e => e.Who, StatusEnded e => e.Who, Resisted e => e.Who, CountedDown e => e.Who, Seethed e => e.Who,
        SpChanged e => e.Who, ExperienceGained e => e.Who, LevelChanged e => e.Who,
        ItemUsed e => e.Who, ItemSentHome e => e.Who, Opened e => e.Who, _ => null,
    };

    /// <summary>Shows what an event changes on the floor, such as a step. The sounds and effects of the event follow later.</summary>
    /// <param name="figure">The figure to which the event happens; null if there is none.</param>
    /// <param name="isSeen">Whether the player sees the figure. Figures out of sight change their place without a movement.</param>
    IEnumerable<Pause> ShowOnFloor(Run run, Event gameEvent, Figure? figure, bool isSeen)
    {
        switch (gameEvent)
        {
            case FloorEntered: return EnterFloor(run);
            case Acted e: return ShowSkill(run, e, figure, isSeen);
            case ItemThrown e: return ShowThrow(run.Tables.Items[e.Type], e.From, e.To);
            case Ended e: return ShowEnd(run, e.Outcome);

            // Let a visible figure walk to its new cell. Put a figure that is out of sight there at once.
            case Moved e when isSeen: figure?.Walk(e.To, StepTime); break;
            case Moved e: figure?.Put(e.To); break;
            case Warped e: figure?.Put(e.To); break;
            case Pushed e when isSeen: figure?.Fly(e.To, FlightTime); break;
            case Pushed e: figure?.Put(e.To); break;
            case Turned e: figure?.Face(e.Facing); break;
            case Wounded when isSeen: figure?.Flash(); break;
            case Vanished e: cast.Remove(e.Who); break;
            // Let a character march on the spot while the player waits. For this event, the parameter figure is null, so find the figure by its id.
            case Marched e: cast.Find(e.Who)?.Walk(e.At, StepTime); break;
            case Remark { Place: { } place }: PointAt(place); break;
        }
        return [];
    }

    /// <summary>Shows the end of a run: the scenes of the story, and after a success the party that celebrates.</summary>
    IEnumerable<Pause> ShowEnd(Run run, Outcome outcome)
    {
        // Hide the floor's name if it is still visible, because the run is over.
        BANNER__SET_VISIBLE.Write(commands.Next(), false);
        foreach (var pause in PlayVictoryScene(run)) yield return pause;
        foreach (var pause in PlayEndScene(run)) yield return pause;
        foreach (var pause in FadeInAfterStory()) yield return pause;
        bool hasBossTreasure = run.Result?.Prizes.Any(prize => prize is { Reason: RewardReason.BossDrop, IsWon: true }) == true;
        if (hasBossTreasure)
            foreach (var pause in PlayCue("Treasure")) yield return pause;
        if (outcome is not (Outcome.Clear or Outcome.Success)) yield break;
        foreach (var pause in LineUp(run)) yield return pause;
        foreach (var member in cast.All.Where(member => member.Side == Side.Party)) member.Triumph(PlaybackSpeed);
        // Take the picture for the results when all members have raised their arms.
        yield return new(CheerTime);
        SCREEN_SHOT__REQUEST.Write(commands.Next());
    }

    /// <summary>Lets the party stand in a row if there is room, so that the picture for the results shows every face.</summary>
    IEnumerable<Pause> LineUp(Run run)
    {
        const int MaxDistanceFromLeader = 4;
        var floor = run.Floor;
        var leader = run.Party.Leader;
        if (floor.FindNear(leader.At, HasRoomForRow, MaxDistanceFromLeader) is not { } middle) yield break;
        var leaderFirst = run.Party.Members.OrderBy(member => member != leader);
        Figure[] party = [.. leaderFirst.Select(member => cast.Find(member.Id)).OfType<Figure>()];
        var offsets = OffsetsInRow(party.Length);
        float seconds = StepTime * (1 + leader.At.StepsTo(middle));
        foreach (var (figure, offset) in party.Zip(offsets)) figure.Walk(Grid.PositionOf(middle) + Vector3.UnitX * offset, seconds);
        yield return new(cast.MoveTimeLeft);

        bool HasRoomForRow(Cell cell)
        {
            if (!floor.CanHoldItem(cell) || !floor.IsOpenAround(cell) || !floor.Sees(leader.At, cell)) return false;
            return !floor.Beings.Exists(being => being.Side != Side.Party && being.At.StepsTo(cell) <= 1);
        }
    }

    /// <summary>Returns the positions of the figures in a row, relative to its middle. The figures nearest to the middle come first.</summary>
    static IEnumerable<float> OffsetsInRow(int count)
    {
        const float MaxRowWidth = 1.7f;
        int gapCount = count - 1;
        float gap = MathF.Min(1, MaxRowWidth / MathF.Max(1, gapCount));
        return Enumerable.Range(0, count).Select(place => (place - gapCount / 2f) * gap).OrderBy(MathF.Abs);
    }

    /// <summary>Turns the figure to its target, and announces the skill if it has a cost. Plain attacks are not announced.</summary>
    IEnumerable<Pause> ShowSkill(Run run, Acted deed, Figure? figure, bool isSeen)
    {
        figure?.Face(deed.Facing);
        if (!isSeen || figure == null || run.Tables.Skills.Find(deed.Power) is not { Cost: > 0 } skill) return [];
        return run.Floor.Beings.Find(being => being.Id == deed.Who) is { } user ? Announce(run, skill, user, figure) : [];
    }

    /// <summary>Marks the cells that a skill reaches, and shows its name and its user, unless the options forbid it.</summary>
    IEnumerable<Pause> Announce(Run run, Skill skill, Being user, Figure figure)
    {
        StartSkill(run, skill, user, figure);
        if (!ShowsSkillsOf(run, figure, user.Id)) yield break;
        // Call Await before CUTIN__REQUEST_PLAY, because Await forgets answers that have already come. The run only waits at "yield return".
        var untilNameIsRead = Replies.Await(ToNativeCommand.CUTIN__FINISHED, figure.Id, SkillNameTime * PlaybackSpeed);
        const bool ClosesAtEnd = true;
        CUTIN__REQUEST_PLAY.Write(commands.Next(), figure.Id, user.Species.Name, skill.Name, ClosesAtEnd);
        yield return untilNameIsRead;
    }

    /// <summary>Marks the cells that a skill reaches. If the user is a member of the party, the user also speaks.</summary>
    void StartSkill(Run run, Skill skill, Being user, Figure figure)
    {
        if (core.Options.Value.ShowsReach) reticle.Show(run.Floor, skill, user, user.Facing);
        if (figure.Side == Side.Party) voices.Speak(figure.Creature, Saying.Attack);
    }

    /// <summary>Returns whether the options demand a picture or a cut-scene when this character uses a skill. Foes never have one.</summary>
    bool ShowsSkillsOf(Run run, Figure figure, int user)
    {
        bool isLeader = user == run.Party.Leader.Id;
        return figure.Side == Side.Party && core.Options.Value.ShowsSkillOf(isLeader);
    }

    /// <summary>Lets an item fly from one cell to another.</summary>
    IEnumerable<Pause> ShowThrow(ItemType type, Cell from, Cell to)
    {
        int model = Scenery.Create(type, Grid.PositionOf(from));
        for (float seconds = 0; seconds < FlightTime; seconds += FrameTime)
        {
            float progress = seconds / FlightTime;
            var ground = Vector3.Lerp(Grid.PositionOf(from), Grid.PositionOf(to), progress);
            // The item flies in an arc, and is highest in the middle.
            float height = 0.5f + progress * (1 - progress);
            MODEL__SET_POSITION.Write(commands.Next(), model, ground with { Y = height });
            yield return new(FrameTime);
        }
        Scenery.Destroy(model);
    }

    /// <summary>Returns whether the next event is the same for another character, so that no pause belongs between them.</summary>
    static bool HappensToOthersAtOnce(IReadOnlyList<LoggedEvent> loggedEvents, int index)
    {
        var gameEvent = loggedEvents[index].Event;
        if (gameEvent is not (Wounded or Missed or Healed or StatusBegan)) return false;
        // Find the next event. Ignore changes of skill points, which can come in between.
        var next = loggedEvents.Skip(index + 1).Select(logged => logged.Event).FirstOrDefault(later => later is not SpChanged);
        return next != null && next.GetType() == gameEvent.GetType() && IdOfAffectedBeing(next) != IdOfAffectedBeing(gameEvent);
    }

    IEnumerable<Pause> PlayCue(string name) => Cues.Find(name) is { } cue ? PlayCue(cue, figure: null) : [];

    /// <summary>Starts all parts of a cue. The returned pauses end when its film and its camera movement are over.</summary>
    IEnumerable<Pause> PlayCue(Cue cue, Figure? figure)
    {
        StartCue(cue, figure);
        return PlayFilmAndCameraRide(cue, figure);
    }

    /// <summary>Starts the motion, the effect, the sound and the voice of a cue.</summary>
    void StartCue(Cue cue, Figure? figure)
    {
        float secondsToNextEvent = cue.Rest;
        // The event after an attack is the wound. Play the attack at such a speed that its blow hits when the wound is shown.
        bool isAttack = cue.Motion == "attack" && secondsToNextEvent > 0;
        float motionSpeed = isAttack ? StrikeTime / secondsToNextEvent : 1;
        if (cue.Motion != "") figure?.Play(cue.Motion, motionSpeed, PlaybackSpeed);
        if (cue.Effect != "") sparks.Play(cue.Effect, figure?.Place ?? default, figure);
        if (cue.Shake > 0 && figure != null) MODEL__SET_SHAKE.Write(commands.Next(), figure.Id, cue.Shake, secondsToNextEvent);
        PlaySound(cue.Sound);
        if (figure?.Side == Side.Party) voices.Speak(figure.Creature, cue.Voice);
    }

    /// <summary>Plays the film and the camera movement of a cue. Meanwhile the buttons are hidden.</summary>
    IEnumerable<Pause> PlayFilmAndCameraRide(Cue cue, Figure? figure)
    {
        // A ride is a clip that moves the camera.
        bool hasRide = cue.Ride != "";
        if (cue.Film is { } newFilm) yield return LoadFilm((int)newFilm);
        if (cue.Film != null || hasRide) ShowDisplay(false);
        Pause? untilRideEnds = hasRide ? rides.Begin(cue.Ride, figure?.Place) : null;
        if (cue.Film is { } film) yield return PlayFilm((int)film);
        if (untilRideEnds != null) yield return untilRideEnds.Value;
        rides.LookAtParty();
        // Leave the buttons hidden after the end of the run.
        if (!core.Runs.IsOver) ShowDisplay(true);
    }

    Pause LoadFilm(int film)
    {
        var untilLoaded = Replies.Await(ToNativeCommand.ANIM__PRELOAD_END, film, FilmLimit);
        DUNGEON__ANIM_PRELOAD.Write(commands.Next(), film);
        return untilLoaded;
    }

    Pause PlayFilm(int film)
    {
        var untilPlayed = Replies.Await(ToNativeCommand.ANIM__PLAY_END, film, FilmLimit);
        DUNGEON__ANIM_PLAY.Write(commands.Next(), film);
        return untilPlayed;
    }

    /// <summary>Shows or hides the buttons, plates, grid and signs, which must not cover a film or a cut-scene.</summary>
    void ShowDisplay(bool isShown)
    {
        if (isDisplayShown == isShown) return;
        isDisplayShown = isShown;
        MENU__SET_VISIBLE_DUNGEON_HEADER_FOOTER.Write(commands.Next(), isShown);
        if (!isShown)
        {
            MENU__SET_VISIBLE_LOGWINDOW.Write(commands.Next(), false);
            POPUPDAMAGEGAUGE__CLOSE.Write(commands.Next(), 0);
            POPUPEXPERIENCEGAUGE__CLOSE.Write(commands.Next(), 0);
        }
        Scenery.CoverGrid(!isShown);
        foreach (var figure in cast.All) figure.ShowSigns(isShown);
    }

    /// <summary>Plays a sound or a piece of music. Music goes on until other music begins.</summary>
    void PlaySound(string name)
    {
        const int Channel = 0, FadeSeconds = 1;
        if (name.StartsWith("BGM_")) SOUND__PLAY_BGM.Write(commands.Next(), name, Channel, FadeSeconds);
        else if (name != "") SOUND__PLAY_SE.Write(commands.Next(), name);
    }
}
