using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>A finger that rests on a cell. After a while the party follows it, somebody or something there is explained, or all members want orders.</summary>
sealed class LongPress
{
    const int Whole = 100;
    /// <summary>A short tap shows no gauge.</summary>
    const int ShownFrom = 20;

    static readonly double seconds = Tuning.Share(dg.probability.Index.UI_LONG_TAP_SECOND);

    (Cell? At, int Meaning) last;
    double rested;
    int told;

    /// <summary>The time is up. For anything more the finger has to rest anew.</summary>
    public bool TakeEnd()
    {
        if (rested < seconds) return false;
        rested = 0;
        return true;
    }

    /// <summary>Follows the finger. Answers in hundredths how much of the time is to be shown, if that has changed.</summary>
    /// <param name="meaning">What will come of it. For something else it has to rest anew.</param>
    public int? Rest(Cell? cell, int meaning, float time)
    {
        rested = cell != null && last == (cell, meaning) ? rested + time : 0;
        last = (cell, meaning);
        int share = Math.Min(Whole, (int)(rested / seconds * Whole));
        if (share < ShownFrom) share = 0;
        if (share == told) return null;
        told = share;
        return share;
    }

    /// <summary>What will come of it, one of <see cref="RemotePanelMode"/>. Friends let a finger through to where they stand, as they do with a tap.</summary>
    public static int MeaningOf(Run run, Spot spot, Cell cell)
    {
        if (spot is { Who: 0, IsOnGuided: true }) return RemotePanelMode.OrderParty;
        return run.StrangerAt(cell) != null || run.Floor.ItemAt(cell) is { IsSeen: true } ? RemotePanelMode.Balloon : RemotePanelMode.Walk;
    }
}
