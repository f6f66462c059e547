using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Measures how long a finger has rested on a cell. A gauge beside the finger shows the time.</summary>
sealed class HoldTimer
{
    const int FullGauge = 100;
    /// <summary>Below this percentage the gauge stays hidden, so that it does not appear for short taps.</summary>
    const int ShownFrom = 20;

    static readonly double secondsOfLongTap = Tuning.FactorOf(dg.probability.Index.UI_LONG_TAP_SECOND);

    /// <summary>The last cell under the finger, and what a long tap there would do.</summary>
    (Cell? Cell, int LongTapEffect) lastTouch;
    double secondsRested;
    int shownGauge;

    /// <summary>Returns whether the finger has rested long enough for a long tap. If so, the time begins anew.</summary>
    public bool TakeCompletion()
    {
        if (secondsRested < secondsOfLongTap) return false;
        secondsRested = 0;
        return true;
    }

    /// <summary>Called in each frame. Returns the gauge in percent if it has changed, and null otherwise.</summary>
    /// <param name="cell">The cell under the finger; null while a long tap has no effect.</param>
    /// <param name="longTapEffect">What the long tap will do: one of the constants of <see cref="UnderFinger"/>.</param>
    /// <param name="seconds">The time to add. To make a long tap take longer, callers pass less than the real time.</param>
    public int? UpdateGauge(Cell? cell, int longTapEffect, float seconds)
    {
        // Keep counting while the finger stays on one cell and a long tap there has the same effect as before. Otherwise, start again from 0.
        bool staysSame = cell != null && lastTouch == (cell, longTapEffect);
        secondsRested = staysSame ? secondsRested + seconds : 0;
        lastTouch = (cell, longTapEffect);
        int gauge = Math.Min(FullGauge, (int)(secondsRested / secondsOfLongTap * FullGauge));
        // Hide the gauge at first, so that it does not appear for short taps.
        if (gauge < ShownFrom) gauge = 0;
        if (gauge == shownGauge) return null;
        shownGauge = gauge;
        return gauge;
    }
}
