using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>The way that the ring tells. Held, it leads on past what juts in, and along a passage round all bends, but never back.</summary>
sealed class Dash(Run run, Scout scout, Direction way)
{
    readonly HashSet<Cell> trodden = [];

    public Direction Way => way;

    public Direction? Next(bool leadsRound)
    {
        trodden.Add(run.Actor.At);
        if (!leadsRound) return way;
        // How to set out, the ring says.
        var next = (trodden.Count > 1 ? scout.Onward(trodden) : null) ?? scout.Past(way);
        return trodden.Contains(run.Actor.At.Step(next)) ? null : next;
    }
}
