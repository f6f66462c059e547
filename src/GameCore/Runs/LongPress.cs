using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Measures how long a finger has rested on a cell, for the gauge beside it.</summary>
sealed class LongPress
{
    const int FullGauge = 100;
    /// <summary>Below this the gauge stays hidden, so that short taps show none.</summary>
    const int ShownFrom = 20;

    static readonly double secondsOfLongTap = Tuning.Share(dg.probability.Index.UI_LONG_TAP_SECOND);

    (Cell? Cell, int HoldAction) last;
    double secondsRested;
    int shownGauge;

    /// <summary>Returns once whether the long tap is complete. For another one the finger has to rest anew.</summary>
    public bool TakeEnd()
    {
        if (secondsRested < secondsOfLongTap) return false;
        secondsRested = 0;
        return true;
    }

    /// <summary>Counts the time for which the finger rests. Returns the gauge in percent if it has changed, and null otherwise.</summary>
    /// <param name="cell">The cell under the finger; null while a long tap would do nothing.</param>
    /// <param name="holdAction">What the long tap will do. If that changes, the finger has to rest anew.</param>
    /// <param name="seconds">Less than have passed where the finger has to rest for more than one long tap.</param>
    public int? Rest(Cell? cell, int holdAction, float seconds)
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
