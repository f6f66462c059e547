using System.Numerics;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>
/// Shows a run on the client: the floor with all beings and items, and then each event of a turn, one after the other. After each event there is a pause. The
/// run waits until everything was shown.
/// </summary>
sealed partial class Director
{
    /// <summary>Seconds for a step, and seconds for which a pushed character or a thrown item flies.</summary>
    const float StepTime = 8f / 60, FlightTime = 0.2f;

    readonly Core core;
    readonly CommandQueue commands;
    readonly ControlIds ids = new();
    readonly Cast cast;
    readonly Loads loads;
    readonly Light light;
    readonly Chart chart;
    readonly Reticle reticle;
    readonly Sparks sparks;
    readonly OverheadSigns signs;
    readonly Voices voices;
    readonly Rides rides;
    readonly Cutscenes cutscenes;

    /// <summary>The numbers of the bosses whose entrance was already shown.</summary>
    readonly HashSet<int> greeted = [];

    IEnumerator<Pause>? show;
    Pause rest;
    float rested, passed;

    public Director(Core core)
    {
        this.core = core;
        commands = core.Commands;
        cast = new(commands, ids);
        Scenery = new(commands, ids);
        sparks = new(commands, ids);
        loads = new(commands, Replies);
        light = new(commands);
        chart = new(commands);
        reticle = new(commands);
        signs = new(commands);
        voices = new(core, commands);
        rides = new(commands, Replies);
        cutscenes = new(commands, Replies);
    }

    public Scenery Scenery { get; }
    public Replies Replies { get; } = new();

    /// <summary>Whether something is being shown. The run waits until this is false.</summary>
    public bool IsBusy => show != null;

    /// <summary>How many times faster than usual the run is shown.</summary>
    public float Haste { get; set; } = 1;

    /// <summary>The place at which the camera looks for a while, away from the party; null while it looks at the party.</summary>
    public Vector3? Shown => rides.Target;

    /// <summary>Called for each event at the moment when the player sees it.</summary>
    public Action<Event>? Happened { get; set; }

    /// <summary>Returns the place where the player sees a being now. The being may still be on the way to its cell.</summary>
    public Vector3 PlaceOf(Being being) => cast.Find(being.Id)?.Place ?? Grid.Of(being.At);

    /// <summary>Returns the number of the being that has one of these models. If there is none, returns the foe at this cell, or 0.</summary>
    public int FindTouched(int[] models, Cell ground, Being except) => cast.FindAmong(models, except) is var who and not 0 ? who : cast.FindFoeAt(ground);

    public bool IsTouched(int[] models, Being being) => cast.Find(being.Id) is { } figure && models.Contains(figure.Id);

    /// <summary>Begins to show a run, on the floor where it is now.</summary>
    public void Open(Run run)
    {
        // Show the map at the start of each run, even if the player has hidden it before.
        chart.IsShown = true;
        bossesTold = 0;
        isCurtainDown = false;
        Begin(Enter(run, hasSetOut: false).Concat(Explain(run)));
    }

    public void Play(Run run, IReadOnlyList<Told> news) => Begin(Tell(run, news));

    public void Close()
    {
        show = null;
        Clear();
        loads.ReleaseAll();
        voices.ReleaseAll();
    }

    public void ShowMap(bool isShown) => chart.IsShown = isShown;

    /// <summary>Marks a being for a moment, so that the player finds it on the screen.</summary>
    public void PointAt(int being)
    {
        if (cast.Find(being) is { IsShown: true } figure && Cues.Find("Pointed") is { } cue) sparks.Play(cue.Effect, figure.Place, figure);
    }

    public void PointAt(Cell cell)
    {
        if (Cues.Find("Pointed") is { } cue) sparks.Play(cue.Effect, Grid.Of(cell), null);
    }

    /// <summary>Marks the cells that a skill would reach if the player confirmed it now. null hides the marks.</summary>
    public void ShowReachOf(Run run, Command? deed)
    {
        if (deed == considered) return;
        HideReach();
        considered = deed;
        if (deed is { Act: Act.Skill } skill && core.Options.Value.ShowsReach)
            reticle.Show(run.Floor, run.Actor.ChosenSkills.ElementAt(skill.What), run.Actor, skill.Facing ?? run.Actor.Facing, least: 1);
    }
    Command? considered;

    /// <summary>Hides the marks on the floor. If a skill menu is open, its marks appear again after this.</summary>
    void HideReach()
    {
        considered = null;
        reticle.Hide();
    }

    /// <summary>Called when the client reports that an effect is over.</summary>
    public void End(int effect) => sparks.End(effect);

    /// <param name="time">Seconds since the last call.</param>
    /// <param name="shown">Seconds since the last call as the picture counts them, which can be slower.</param>
    public void AdvanceTime(float time, float shown)
    {
        rested += time * Haste;
        passed += time * Haste;
        silent += shown;
        cast.Pass(time * Haste);
        sparks.Pass(time);
        voices.Pass(time);
    }

    /// <summary>Continues until the next pause that is not over yet.</summary>
    public void Update()
    {
        while (show != null && (rested >= rest.Seconds || rest.Until?.Invoke() == true))
        {
            // If this pause took too long, shorten the next one by the same time. Otherwise a walk would not be smooth.
            rested = rest.Until == null ? rested - rest.Seconds : 0;
            if (show.MoveNext()) rest = show.Current;
            else show = null;
        }
    }

    void Begin(IEnumerable<Pause> next)
    {
        show = next.GetEnumerator();
        rest = default;
        passed = 0;
        rested = MathF.Min(rested, StepTime / 2);
    }

    IEnumerable<Pause> Tell(Run run, IReadOnlyList<Told> news)
    {
        for (int i = 0; i < news.Count; i++)
        {
            var (happened, line) = news[i];
            var who = Subject(happened);
            var figure = who == null ? null : cast.Find(who.Value);
            bool isSeen = who == null || figure?.IsShown == true;
            string whose = figure switch { { Side: Side.Party } => "party", { IsBoss: true } => "boss", _ => "" };
            bool isStaged = staged.Remove(happened);
            var cue = isSeen && !isStaged ? Cues.For(run.Tables, happened, whose) : null;
            // Wait until all characters have finished their steps, so that a blow meets them on their cells.
            if (cue is { Rest: > 0 }) yield return new(cast.Left);
            // Write the line about a skill only after its announcement, which already tells the name.
            if (happened is not Acted) Say(line);
            var deed = cue is { Scene: not "" } && ShowsUser(run, figure!, who!.Value) ? happened as Acted : null;
            foreach (var pause in deed != null ? Perform(run, deed, cue!.Scene, figure!, news.Skip(i + 1)) : Show(run, happened, figure, isSeen)) yield return pause;
            if (happened is Acted) Say(line);
            if (figure != null && isSeen) signs.Show(run, happened, figure, isStaged);
            Happened?.Invoke(happened);
            if (deed != null) continue;
            // Show the surroundings before a film begins, and after a character was moved to a far place.
            if (happened is Warped || cue?.Film != null) See(run);
            if (cue == null) continue;
            Start(cue, figure);
            if (!IsOneOfMany(news, i)) yield return new(cue.Rest);
            // Remove foes that have fallen. Party members stay, because they may be revived at once.
            if (happened is Fell && figure is { Side: not Side.Party }) cast.Remove(who!.Value);
            foreach (var pause in Roll(cue, figure)) yield return pause;
        }
        HideReach();
        Follow(run);
        foreach (var pause in Greet(run)) yield return pause;
        foreach (var pause in TellVictory(run)) yield return pause;
        foreach (var pause in Return()) yield return pause;
        foreach (var pause in Explain(run)) yield return pause;
        // Let each turn take at least the time of a step, even if there was nothing to see.
        yield return new(MathF.Max(cast.Left, StepTime - passed));

        void Say(string? line)
        {
            if (line == null) return;
            MENU__ADD_STRING_LOGWINDOW.Write(commands.Next(), line, 0);
            silent = 0;
        }
    }

    /// <summary>Introduces a boss when a member of the party sees him for the first time.</summary>
    IEnumerable<Pause> Greet(Run run)
    {
        var being = run.Floor.Beings.Find(being => being.Species.Boss && run.Sees(being.At) && cast.Find(being.Id) is { IsShown: true });
        if (being == null || !greeted.Add(being.Id)) yield break;
        core.Runs.Play?.MarkSeen(being.Id);
        var boss = cast.Find(being.Id)!;
        foreach (var pause in Ask(run, "appear_boss")) yield return pause;
        foreach (var pause in Return()) yield return pause;
        foreach (var pause in Cues.Find($"Boss {boss.Code}") is { } own ? Introduce(own.Scene, boss) : Cues.Find("Boss") is { } cue ? Give(cue, boss) : []) yield return pause;
        foreach (var pause in Give("Challenge")) yield return pause;
    }

    /// <summary>Updates everything on the screen to the present state of the run.</summary>
    public void Follow(Run run)
    {
        cast.Follow(run);
        See(run);
        ShowGrid(run);
        sparks.Surround(from figure in cast.All where figure.IsShown from status in figure.Statuses
            let aura = Cues.AuraOf(status) where aura != null select (figure, aura));
        chart.Follow(run);
    }

    /// <summary>Shows or hides the grid, by the player's option.</summary>
    public void ShowGrid(Run run) => Scenery.ShowGrid(run.Floor, core.Options.Value.ShowsGrid);

    /// <summary>Shows the surroundings of the party, and the beings that have come into sight.</summary>
    void See(Run run)
    {
        cast.Meet(run);
        Scenery.Follow(run);
        light.Follow(run);
    }

    void Clear()
    {
        cast.Clear();
        greeted.Clear();
        staged.Clear();
        Scenery.Clear();
        sparks.Clear();
        rides.Stop();
        light.Clear();
        HideReach();
        ShowDisplay(true);
    }
}
