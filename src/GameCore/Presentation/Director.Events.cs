using System.Numerics;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

// Shows single events. Numbers and gauges over the characters' heads come from OverheadSigns.
sealed partial class Director
{
    /// <summary>The longest time in seconds for loading a short film, and for playing it.</summary>
    const float FilmLimit = 8;
    /// <summary>Seconds for reading the name of a skill. They do not depend on the speed of the game. The picture with the name closes while the skill begins.</summary>
    const float CutInTime = 0.9f;

    /// <summary>Seconds until a character who celebrates has raised his arms.</summary>
    const float CheerTime = 0.5f;

    /// <summary>Seconds from the start of an attack until it hits. All attack motions are made for this time.</summary>
    const float StrikeTime = 0.34f;

    static int? Subject(Event happened) => happened switch
    {
        Moved e => e.Who, Turned e => e.Who, Warped e => e.Who, Pushed e => e.Who, Vanished e => e.Who, Called e => e.Who, BossMet e => e.Who,
        Acted e => e.Who, Missed e => e.Who, Wounded e => e.Who, Healed e => e.Who, Fell e => e.Who, Revived e => e.Who, TrapSprung e => e.Who,
        StatusBegan e => e.Who, StatusEnded e => e.Who, Resisted e => e.Who, CountedDown e => e.Who, Seethed e => e.Who,
        SpChanged e => e.Who, ExperienceGained e => e.Who, LevelChanged e => e.Who,
        ItemUsed e => e.Who, ItemSentHome e => e.Who, Opened e => e.Who, _ => null,
    };

    IEnumerable<Pause> Show(Run run, Event happened, Figure? figure, bool isSeen)
    {
        switch (happened)
        {
            case FloorEntered:
                foreach (var pause in Enter(run)) yield return pause;
                break;
            case Moved e when isSeen: figure?.Walk(e.To, StepTime); break;
            case Moved e: figure?.Put(e.To); break;
            case Warped e: figure?.Put(e.To); break;
            case Pushed e when isSeen: figure?.Fly(e.To, FlightTime); break;
            case Pushed e: figure?.Put(e.To); break;
            case Turned e: figure?.Face(e.Facing); break;
            case Wounded when isSeen: figure?.Flash(); break;
            case Acted e:
                figure?.Face(e.Facing);
                if (isSeen && figure != null && run.Tables.Skills.Find(e.Power) is { } skill)
                    foreach (var pause in Announce(run, skill, e.Who, figure)) yield return pause;
                break;
            case ItemThrown e:
                foreach (var pause in Throw(run.Tables.Items[e.Type], e.From, e.To)) yield return pause;
                break;
            case Vanished e: cast.Remove(e.Who); break;
            case Marched e: cast.Find(e.Who)?.Walk(e.At, StepTime); break;
            case Remark { Place: { } place }: PointAt(place); break;
            case Ended e:
                // Hide the floor's name, because no other floor follows.
                BANNER__SET_VISIBLE.Write(commands.Next(), false);
                foreach (var pause in TellVictory(run)) yield return pause;
                foreach (var pause in TellEnd(run)) yield return pause;
                foreach (var pause in Return()) yield return pause;
                if (run.Result?.Prizes.Any(prize => prize is { Merit: Merit.BossDrop, IsWon: true }) == true)
                    foreach (var pause in Give("Treasure")) yield return pause;
                if (e.Outcome is not (Outcome.Clear or Outcome.Success)) break;
                foreach (var pause in LineUp(run)) yield return pause;
                foreach (var member in cast.All.Where(member => member.Side == Side.Party)) member.Triumph(Haste);
                // Take the picture for the results when all members have raised their arms.
                yield return new(CheerTime);
                SCREEN_SHOT__REQUEST.Write(commands.Next());
                break;
        }
    }

    /// <summary>
    /// Lets the party stand side by side with the leader in the middle, so that the picture for the results shows every face. If there is no room, all stay
    /// where they are.
    /// </summary>
    IEnumerable<Pause> LineUp(Run run)
    {
        const int Near = 4;
        const float Breadth = 1.7f;
        var floor = run.Floor;
        var leader = run.Party.Leader;
        if (floor.FindNear(leader.At, IsFree, Near) is not { } middle) yield break;
        Figure[] party = [.. run.Party.Members.OrderBy(member => member != leader).Select(member => cast.Find(member.Id)).OfType<Figure>()];
        float gap = MathF.Min(1, Breadth / MathF.Max(1, party.Length - 1));
        var places = Enumerable.Range(0, party.Length).Select(place => (place - (party.Length - 1) / 2f) * gap).OrderBy(MathF.Abs);
        foreach (var (figure, beside) in party.Zip(places)) figure.Walk(Grid.Of(middle) + Vector3.UnitX * beside, StepTime * (1 + leader.At.StepsTo(middle)));
        yield return new(cast.Left);

        bool IsFree(Cell cell) => floor.HasRoomFor(cell) && floor.IsOpenAround(cell) && floor.Sees(leader.At, cell)
            && !floor.Beings.Exists(being => being.Side != Side.Party && being.At.StepsTo(cell) <= 1);
    }

    /// <summary>Marks the cells that a skill reaches, and shows its name and its user. The player can switch off both in the options.</summary>
    IEnumerable<Pause> Announce(Run run, Skill skill, int who, Figure figure)
    {
        if (skill.Cost == 0 || run.Floor.Beings.Find(being => being.Id == who) is not { } being) yield break;
        Aim(run, skill, being, figure);
        if (!ShowsUser(run, figure, who)) yield break;
        var done = Replies.Await(ToNativeCommand.CUTIN__FINISHED, figure.Id, CutInTime * Haste);
        CUTIN__REQUEST_PLAY.Write(commands.Next(), figure.Id, being.Species.Name, skill.Name, true);
        yield return done;
    }

    void Aim(Run run, Skill skill, Being being, Figure figure)
    {
        if (core.Options.Value.ShowsReach) reticle.Show(run.Floor, skill, being, being.Facing);
        if (figure.Side == Side.Party) voices.Speak(figure.Creature, Saying.Attack);
    }

    bool ShowsUser(Run run, Figure figure, int who) => figure.Side == Side.Party && core.Options.Value.ShowsSkillOf(isLeader: who == run.Party.Leader.Id);

    IEnumerable<Pause> Throw(ItemType type, Cell from, Cell to)
    {
        int thing = Scenery.Create(type, Grid.Of(from));
        for (float flown = 0; flown < FlightTime; flown += 1 / 60f)
        {
            float part = flown / FlightTime;
            var place = Vector3.Lerp(Grid.Of(from), Grid.Of(to), part);
            MODEL__SET_POSITION.Write(commands.Next(), thing, place with { Y = 0.5f + part * (1 - part) });
            yield return new(1 / 60f);
        }
        Scenery.Destroy(thing);
    }

    /// <summary>
    /// Returns whether the next event is the same for another character, such as a second wound by the same blow. Both are then shown at the same moment.
    /// </summary>
    static bool IsOneOfMany(IReadOnlyList<Told> news, int at)
    {
        var happened = news[at].Event;
        if (happened is not (Wounded or Missed or Healed or StatusBegan)) return false;
        while (++at < news.Count && news[at].Event is SpChanged) { }
        return at < news.Count && news[at].Event.GetType() == happened.GetType() && Subject(news[at].Event) != Subject(happened);
    }

    IEnumerable<Pause> Give(string cue) => Cues.Find(cue) is { } found ? Give(found, null) : [];

    IEnumerable<Pause> Give(Cue cue, Figure? figure)
    {
        Start(cue, figure);
        return Roll(cue, figure);
    }

    void Start(Cue cue, Figure? figure)
    {
        // Change the speed of an attack so that it hits when the next event is shown. That event is the wound.
        if (cue.Motion != "") figure?.Play(cue.Motion, cue.Motion == "attack" && cue.Rest > 0 ? StrikeTime / cue.Rest : 1, Haste);
        if (cue.Effect != "") sparks.Play(cue.Effect, figure?.Place ?? default, figure);
        if (cue.Shake > 0 && figure != null) MODEL__SET_SHAKE.Write(commands.Next(), figure.Id, cue.Shake, cue.Rest);
        Sound(cue.Sound);
        if (figure?.Side == Side.Party) voices.Speak(figure.Creature, cue.Voice);
    }

    /// <summary>Plays the film and the camera ride of a cue. Meanwhile the buttons are hidden.</summary>
    IEnumerable<Pause> Roll(Cue cue, Figure? figure)
    {
        if (cue.Film is { } coming)
        {
            var loaded = Replies.Await(ToNativeCommand.ANIM__PRELOAD_END, (int)coming, FilmLimit);
            DUNGEON__ANIM_PRELOAD.Write(commands.Next(), (int)coming);
            yield return loaded;
        }
        if (cue.Film != null || cue.Ride != "") ShowDisplay(false);
        Pause? ridden = cue.Ride == "" ? null : rides.Begin(cue.Ride, figure?.Place);
        if (cue.Film is { } film)
        {
            var played = Replies.Await(ToNativeCommand.ANIM__PLAY_END, (int)film, FilmLimit);
            DUNGEON__ANIM_PLAY.Write(commands.Next(), (int)film);
            yield return played;
        }
        if (ridden is { } ride) yield return ride;
        rides.Return();
        // Leave the buttons hidden after the end of the run.
        if (!core.Runs.IsOver) ShowDisplay(true);
    }

    /// <summary>
    /// Shows or hides the buttons, the plates of the party, the grid and the signs over heads. They are hidden while a film or a cut-scene fills the screen.
    /// </summary>
    void ShowDisplay(bool isShown)
    {
        if (isDisplayShown == isShown) return;
        MENU__SET_VISIBLE_DUNGEON_HEADER_FOOTER.Write(commands.Next(), isDisplayShown = isShown);
        if (!isShown)
        {
            MENU__SET_VISIBLE_LOGWINDOW.Write(commands.Next(), false);
            POPUPDAMAGEGAUGE__CLOSE.Write(commands.Next(), 0);
            POPUPEXPERIENCEGAUGE__CLOSE.Write(commands.Next(), 0);
        }
        Scenery.CoverGrid(!isShown);
        foreach (var figure in cast.All) figure.ShowSigns(isShown);
    }
    bool isDisplayShown = true;

    /// <summary>Plays a sound or a piece of music. Music goes on until other music begins.</summary>
    void Sound(string name)
    {
        if (name.StartsWith("BGM_")) SOUND__PLAY_BGM.Write(commands.Next(), name, 0, 1);
        else if (name != "") SOUND__PLAY_SE.Write(commands.Next(), name);
    }
}
