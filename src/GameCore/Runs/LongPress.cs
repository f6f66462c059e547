using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>How long a finger has rested where it is, as the gauge beside it shows.</summary>
sealed class LongPress
{
    const int Whole = 100;
    /// <summary>A short tap shows no gauge.</summary>
    const int ShownFrom = 20;

    /// <summary>Seconds of a long tap.</summary>
    static readonly double longTap = Tuning.Share(dg.probability.Index.UI_LONG_TAP_SECOND);

    (Cell? At, int Wish) last;
    double secondsRested;
    int told;

    /// <summary>The time is up. For anything more the finger has to rest anew.</summary>
    public bool TakeEnd()
    {
        if (secondsRested < longTap) return false;
        secondsRested = 0;
        return true;
    }

    /// <summary>Follows the finger. Returns in hundredths how much of the time is to be shown, if that has changed.</summary>
    /// <param name="cell">None while nothing can come of it.</param>
    /// <param name="wish">What will come of it. For something else it has to rest anew.</param>
    /// <param name="time">Seconds, or only a part of them where it has to rest longer.</param>
    public int? Rest(Cell? cell, int wish, float time)
    {
        secondsRested = cell != null && last == (cell, wish) ? secondsRested + time : 0;
        last = (cell, wish);
        int share = Math.Min(Whole, (int)(secondsRested / longTap * Whole));
        if (share < ShownFrom) share = 0;
        if (share == told) return null;
        told = share;
        return share;
    }
}
