namespace Quorlane.Rules;

/// <summary>Decides which being acts next. Each being has a time for its next turn. Fast beings have less time between their turns.</summary>
public sealed class TurnClock
{
    /// <summary>The length of a round in units of this clock. A being of normal speed acts once in a round.</summary>
    public const int Round = 12;

    public int Now { get; private set; }
    public int Rounds => Now / Round;
    /// <summary>The number of rounds that the party has spent on its floor.</summary>
    public int RoundsHere { get; private set; }

    /// <summary>Returns the being that acts next. If several are due at the same time, the first of them in the floor's list acts first.</summary>
    public Being Next(Floor floor)
    {
        var next = floor.Beings[0];
        foreach (var being in floor.Beings)
            if (being.NextTurn < next.NextTurn) next = being;
        return next;
    }

    /// <summary>Moves the time forward to the given time, but at most to the end of the round. Returns whether a new round begins.</summary>
    internal bool Advance(int time)
    {
        int endOfRound = (Now / Round + 1) * Round;
        Now = Math.Max(Now, Math.Min(time, endOfRound));
        if (time < endOfRound) return false;
        RoundsHere++;
        return true;
    }

    internal void EnterFloor() => RoundsHere = 0;

    internal void Serialize(Snapshot snapshot)
    {
        Now = snapshot.Number(Now);
        RoundsHere = snapshot.Number(RoundsHere);
    }

    /// <summary>Returns the beings that will act next, in their order.</summary>
    public IReadOnlyList<Being> Forecast(Floor floor, int count)
    {
        var nextTurns = floor.Beings.Where(being => being.CanAct).Select(being => (Being: being, Time: being.NextTurn)).ToArray();
        var order = new List<Being>();
        while (nextTurns.Length > 0 && order.Count < count)
        {
            int first = 0;
            for (int i = 1; i < nextTurns.Length; i++)
                if (nextTurns[i].Time < nextTurns[first].Time) first = i;
            order.Add(nextTurns[first].Being);
            nextTurns[first].Time += nextTurns[first].Being.Pace;
        }
        return order;
    }
}
