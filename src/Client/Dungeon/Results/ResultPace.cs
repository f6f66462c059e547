using Quorlane.Client.Ui.Motion;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>The time that the results take. A tap ends whatever they wait for.</summary>
public sealed class ResultPace
{
    bool isHurried;

    public void Hurry() => isHurried = true;

    public async Routine Beat(float seconds)
    {
        isHurried = false;
        for (double end = Clock.Now + seconds; Clock.Now < end && !isHurried;) await Wait.NextFrame;
    }

    public async Routine Count(CountNumber number, long to)
    {
        number.Value = to;
        for (isHurried = false; number.IsAnime && !isHurried;) await Wait.NextFrame;
        number.Finish();
    }
}
