using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Measures how long a finger has rested on a cell, for the gauge beside it.</summary>
sealed class LongPress
{
    const int FullGauge = 100;
    /// <summary>Below this percentage the gauge stays hidden, so that it does not appear for short taps.</summary>
    const int ShownFrom = 20;

    static readonly double secondsOfLongTap = Tuning.FactorOf(dg.probability.Index.UI_LONG_TAP_SECOND);

    (Cell? Cell, int HoldAction) last;
    double secondsRested;
    int shownGauge;

    /// <summary>Returns whether the long tap is complete, and restarts the time if so.</summary>
    public bool TakeCompletion()
    {
        if (secondsRested < secondsOfLongTap) return false;
        secondsRested = 0;
        return true;
    }

    /// <summary>Called in each frame. Returns the gauge in percent if it has changed, and null otherwise.</summary>
    /// <param name="cell">The cell under the finger; null while a long tap has no effect.</param>
    /// <param name="holdAction">The effect of the long tap. If it changes, the time restarts.</param>
    /// <param name="seconds">The time to add. To make the player hold the finger longer, callers give less than the real time.</param>
    public int? UpdateGauge(Cell? cell, int holdAction, float seconds)
    {
        bool staysSame = cell != null && last == (cell, holdAction);
        secondsRested = staysSame ? secondsRested + seconds : 0;
        last = (cell, holdAction);
        int gauge = Math.Min(FullGauge, (int)(secondsRested / secondsOfLongTap * FullGauge));
        if (gauge < ShownFrom) gauge = 0;
        if (gauge == shownGauge) return null;
        shownGauge = gauge;
        return gauge;
    }
}
