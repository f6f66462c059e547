using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>The figures on the floor. A being gets its figure when the party first sees it.</summary>
sealed class Cast(CommandQueue commands, ControlIds ids)
{
    /// <summary>The figures by the ids of their beings.</summary>
    readonly Dictionary<int, Figure> figures = [];

    public IReadOnlyCollection<Figure> All => figures.Values;
    public Figure? Find(int being) => figures.GetValueOrDefault(being);

    /// <summary>Returns the id of the being at which the player points; 0 if there is none. Foes come before all others.</summary>
    /// <param name="models">The ids of the models under the finger, the nearest first.</param>
    /// <param name="except">A being that is never returned.</param>
    public int FindTouched(int[] models, Being except)
    {
        var touched = figures.Where(entry => entry.Key != except.Id && entry.Value.IsShown && models.Contains(entry.Value.Id));
        return touched.OrderBy(entry => entry.Value.Side != Side.Monsters).ThenBy(entry => Array.IndexOf(models, entry.Value.Id)).FirstOrDefault().Key;
    }

    /// <summary>Returns the id of the foe that a tap on this cell selects, even if it has just left; 0 if there is none.</summary>
    public int FindFoeAt(Cell cell)
    {
        var foes = figures.Where(entry => entry.Value is { Side: Side.Monsters, IsShown: true } && entry.Value.IsSelectedAt(cell));
        return foes.OrderBy(entry => (entry.Value.Place - Grid.PositionOf(cell)).LengthSquared()).FirstOrDefault().Key;
    }

    /// <summary>Seconds until all figures stand still.</summary>
    public float MoveTimeLeft => figures.Values.Max(figure => (float?)figure.MoveTimeLeft) ?? 0;

    /// <summary>Moves all figures to the cells of their beings, and shows only those that the party sees.</summary>
    public void UpdateFigures(Run run)
    {
        RemoveOutdated(run.Floor);
        AddNew(run);
        foreach (var being in run.Floor.Beings)
            if (Find(being.Id) is { } figure) Update(run, being, figure);
    }

    /// <summary>Removes the figures of beings that are gone, or that need a new figure after a change of their species.</summary>
    void RemoveOutdated(Floor floor)
    {
        var present = floor.Beings.Select(being => (being.Id, being.Species.Code)).ToHashSet();
        foreach (var (being, figure) in figures.ToArray())
            if (!present.Contains((being, figure.Code))) Remove(being);
    }

    /// <summary>Creates figures for the beings that the party sees for the first time.</summary>
    public void AddNew(Run run)
    {
        foreach (var being in run.Floor.Beings)
            if (Find(being.Id) == null && run.Sees(being)) figures[being.Id] = new(commands, ids.Take(), being, Looks.Of(run, being.Species), isShown: true);
    }

    static void Update(Run run, Being being, Figure figure)
    {
        figure.CircleAroundFeet = ColorOfCircleAroundFeet(run, being);
        figure.NextTurnSign = NextTurnOf(run, being);
        figure.IsShown = run.Sees(being);
        // A being that cannot act is shown asleep.
        figure.Sleeps = being.Bans.HasFlag(Bans.Act);
        figure.MaxHp = being.MaxHp;
        figure.IsUndead = being.Traits.HasFlag(Traits.Undead);
        figure.Statuses = being.Statuses.Select(active => active.Status.Code);
        // Some statuses do something when they end, such as an explosion. The figure shows the turns until then.
        figure.Countdown = TurnsUntilStatusTakesEffect(being);
        // When the run has ended, leave the party where it stands, because a picture is taken of it.
        if (run.Ending != null) return;
        bool isMoving = figure.MoveTimeLeft > 0;
        if (!isMoving && figure.Place != Grid.PositionOf(being.At)) figure.Put(being.At);
    }

    static Ring ColorOfCircleAroundFeet(Run run, Being being)
    {
        bool isControlledByPlayer = being == run.Guided;
        if (isControlledByPlayer) return Ring.Leader;
        return being.Side switch
        {
            Side.Party => Ring.Party,
            Side.Monsters => Ring.Monster,
            _ => Ring.Other,
        };
    }

    static NextTurn NextTurnOf(Run run, Being being)
    {
        if (run.Party.AllTakeOrders && being == run.Guided) return NextTurn.Now;
        if (being.Traits.HasFlag(Traits.Charged)) return NextTurn.Prepared;
        return being.Pace < TurnClock.Round ? NextTurn.Double : NextTurn.Usual;
    }

    /// <summary>Returns the turns until a status ends with an effect, such as an explosion; null if there is none.</summary>
    static int? TurnsUntilStatusTakesEffect(Being being)
    {
        var statusesWithEffectAtEnd = being.Statuses.Where(active => active.Status.Last != null);
        return statusesWithEffectAtEnd.Select(active => (int?)active.Turns).FirstOrDefault();
    }

    /// <summary>Lets time pass for the movements of all figures.</summary>
    /// <param name="seconds">Seconds since the last call.</param>
    public void AdvanceTime(float seconds)
    {
        foreach (var figure in figures.Values) figure.AdvanceTime(seconds);
    }

    public void Remove(int being)
    {
        if (!figures.Remove(being, out var figure)) return;
        FromNativeCommand.DESTROY_MODEL.Write(commands.Next(), figure.Id);
        ids.Free(figure.Id);
    }

    public void Clear()
    {
        foreach (int being in figures.Keys.ToArray()) Remove(being);
    }
}
