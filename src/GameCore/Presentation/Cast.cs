using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>The figures on the floor. A being gets its figure when the party first sees it.</summary>
sealed class Cast(CommandQueue commands, ControlIds ids)
{
    readonly Dictionary<int, Figure> figures = [];

    public IReadOnlyCollection<Figure> All => figures.Values;
    public Figure? Find(int being) => figures.GetValueOrDefault(being);

    /// <summary>Returns the number of the being that the player points at; 0 if there is none. Foes come before all others.</summary>
    /// <param name="models">The numbers of the models under the finger, the nearest first.</param>
    /// <param name="except">A being that is never returned.</param>
    public int FindAmong(int[] models, Being except) => figures.Where(one => one.Key != except.Id && one.Value.IsShown && models.Contains(one.Value.Id))
        .OrderBy(one => one.Value.Side != Side.Monsters).ThenBy(one => Array.IndexOf(models, one.Value.Id)).FirstOrDefault().Key;

    /// <summary>Returns the number of the foe that the player means if his finger is on this cell, but on no figure; 0 if there is none.</summary>
    public int FindFoeAt(Cell cell) => figures.Where(one => one.Value is { Side: Side.Monsters, IsShown: true } && one.Value.IsMeantAt(cell))
        .OrderBy(one => (one.Value.Place - Grid.Of(cell)).LengthSquared()).FirstOrDefault().Key;

    /// <summary>Seconds until the last figure stands still.</summary>
    public float Left => figures.Values.Max(figure => (float?)figure.Left) ?? 0;

    /// <summary>Moves all figures to the cells of their beings, and shows only those that the party sees.</summary>
    public void Follow(Run run)
    {
        // Remove the figures of beings that are gone or have turned into another species. After a change, the being gets a new figure.
        foreach (int gone in figures.Select(one => (one.Key, one.Value.Code)).Except(run.Floor.Beings.Select(being => (being.Id, being.Species.Code))).Select(one => one.Item1).ToArray())
            Remove(gone);
        Meet(run);
        foreach (var being in run.Floor.Beings)
        {
            if (Find(being.Id) is not { } figure) continue;
            bool isSeen = run.Sees(being);
            figure.Ring = being == run.Guided ? Ring.Leader : RingOf(being.Side);
            figure.Next = run.Party.AllTakeOrders && being == run.Guided ? NextTurn.Now
                : being.Traits.HasFlag(Traits.Charged) ? NextTurn.Prepared : being.Pace < TurnClock.Round ? NextTurn.Double : NextTurn.Usual;
            figure.IsShown = isSeen;
            figure.Sleeps = being.Bans.HasFlag(Bans.Act);
            figure.MaxHp = being.MaxHp;
            figure.IsUndead = being.Traits.HasFlag(Traits.Undead);
            figure.Statuses = being.Statuses.Select(borne => borne.Status.Code);
            figure.Countdown = being.Statuses.Where(borne => borne.Status.Last != null).Select(borne => (int?)borne.Turns).FirstOrDefault();
            // After the end of the run, leave the party where it stands for its picture.
            if (run.Ending == null && figure.Left == 0 && figure.Place != Grid.Of(being.At)) figure.Put(being.At);
        }
    }

    /// <summary>Creates figures for the beings that the party sees for the first time.</summary>
    public void Meet(Run run)
    {
        foreach (var being in run.Floor.Beings)
            if (Find(being.Id) == null && run.Sees(being)) figures[being.Id] = new(commands, ids.Take(), being, Looks.Of(run, being.Species), isShown: true);
    }

    static Ring RingOf(Side side) => side switch { Side.Party => Ring.Party, Side.Monsters => Ring.Monster, _ => Ring.Other };

    public void Pass(float time)
    {
        foreach (var figure in figures.Values) figure.Pass(time);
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
