using System.Numerics;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>
/// Lets the client show a run: who and what there is on a floor, and what happens, one thing after the other. It goes on step by step: each time it
/// says how long to rest, and the run waits until all was seen.
/// </summary>
sealed partial class Director
{
    /// <summary>Seconds for a step, and for somebody who is pushed or a thing that is thrown.</summary>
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

    /// <summary>Whose entrance was shown, by their numbers in the run.</summary>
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

    /// <summary>Until it is over, the run waits.</summary>
    public bool IsBusy => show != null;

    /// <summary>How much faster than usual things happen.</summary>
    public float Haste { get; set; } = 1;

    /// <summary>What the camera shall look at for a while, away from the party.</summary>
    public Vector3? Shown => rides.Target;

    /// <summary>Called for each thing when one sees it.</summary>
    public Action<Event>? Happened { get; set; }

    /// <summary>Where somebody is seen now.</summary>
    public Vector3 PlaceOf(Being being) => cast.Find(being.Id)?.Place ?? Grid.Of(being.At);

    /// <summary>Who is the first of some models, or else the foe on that ground; or 0.</summary>
    public int FindTouched(int[] models, Cell ground, Being except) => cast.FindAmong(models, except) is var who and not 0 ? who : cast.FindFoeAt(ground);

    public bool IsTouched(int[] models, Being being) => cast.Find(being.Id) is { } figure && models.Contains(figure.Id);

    /// <summary>Shows the floor of a run as it is now.</summary>
    public void Open(Run run)
    {
        // Every run begins with the map.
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

    /// <summary>Lets one see who is meant.</summary>
    public void PointAt(int being)
    {
        if (cast.Find(being) is { IsShown: true } figure && Cues.Find("Pointed") is { } cue) sparks.Play(cue.Effect, figure.Place, figure);
    }

    public void PointAt(Cell cell)
    {
        if (Cues.Find("Pointed") is { } cue) sparks.Play(cue.Effect, Grid.Of(cell), null);
    }

    /// <summary>Shows where a skill would go that the player thinks of.</summary>
    public void ShowReachOf(Run run, Command? deed)
    {
        if (deed == considered) return;
        HideReach();
        considered = deed;
        if (deed is { Act: Act.Skill } skill && core.Options.Value.ShowsReach)
            reticle.Show(run.Floor, run.Actor.ChosenSkills.ElementAt(skill.What), run.Actor, skill.Facing ?? run.Actor.Facing, least: 1);
    }
    Command? considered;

    /// <summary>Hides the marks, and forgets which skill they were for, so that an open skill menu shows them again.</summary>
    void HideReach()
    {
        considered = null;
        reticle.Hide();
    }

    /// <summary>The client tells that an effect is over.</summary>
    public void End(int effect) => sparks.End(effect);

    /// <param name="time">Seconds since the last time, in which nothing stood still.</param>
    /// <param name="shown">And those of the picture.</param>
    public void AdvanceTime(float time, float shown)
    {
        rested += time * Haste;
        passed += time * Haste;
        silent += shown;
        cast.Pass(time * Haste);
        sparks.Pass(time);
        voices.Pass(time);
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
            // A blow finds everybody where the steps before it have led.
            if (cue is { Rest: > 0 }) yield return new(cast.Left);
            // The picture of a deed tells its name already.
            if (happened is not Acted) Say(line);
            var deed = cue is { Scene: not "" } && ShowsUser(run, figure!, who!.Value) ? happened as Acted : null;
            foreach (var pause in deed != null ? Perform(run, deed, cue!.Scene, figure!, news.Skip(i + 1)) : Show(run, happened, figure, isSeen)) yield return pause;
            if (happened is Acted) Say(line);
            if (figure != null && isSeen) signs.Show(run, happened, figure, isStaged);
            Happened?.Invoke(happened);
            if (deed != null) continue;
            // What is announced so loudly, and where somebody suddenly is, should also be seen.
            if (happened is Warped || cue?.Film != null) See(run);
            if (cue == null) continue;
            Start(cue, figure);
            if (!IsOneOfMany(news, i)) yield return new(cue.Rest);
            // Friends may rise again at once.
            if (happened is Fell && figure is { Side: not Side.Party }) cast.Remove(who!.Value);
            foreach (var pause in Roll(cue, figure)) yield return pause;
        }
        HideReach();
        Follow(run);
        foreach (var pause in Greet(run)) yield return pause;
        foreach (var pause in TellVictory(run)) yield return pause;
        foreach (var pause in Return()) yield return pause;
        foreach (var pause in Explain(run)) yield return pause;
        // Also turns in which nothing is to be seen take their time.
        yield return new(MathF.Max(cast.Left, StepTime - passed));

        void Say(string? line)
        {
            if (line == null) return;
            MENU__ADD_STRING_LOGWINDOW.Write(commands.Next(), line, 0);
            silent = 0;
        }
    }

    /// <summary>Whoever is great appears in due form when the party first sees him with its own eyes.</summary>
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

    /// <summary>Brings everybody and everything to where the run has them now.</summary>
    public void Follow(Run run)
    {
        cast.Follow(run);
        See(run);
        ShowGrid(run);
        sparks.Surround(from figure in cast.All where figure.IsShown from status in figure.Statuses
            let aura = Cues.AuraOf(status) where aura != null select (figure, aura));
        chart.Follow(run);
    }

    /// <summary>As the player likes it.</summary>
    public void ShowGrid(Run run) => Scenery.ShowGrid(run.Floor, core.Options.Value.ShowsGrid);

    /// <summary>Shows the place around the party, and who has come into sight there.</summary>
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
