using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Motion;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>The time that the results take. A tap ends whatever they wait for.</summary>
public sealed class ResultPace
{
    /// <summary>The player did not want to wait for the last thing.</summary>
    public bool IsHurried { get; private set; }

    public void Hurry() => IsHurried = true;

    public async Routine Beat(float seconds)
    {
        IsHurried = false;
        for (double end = Clock.Now + seconds; Clock.Now < end && !IsHurried;) await Wait.NextFrame;
    }

    public async Routine Count(CountNumber number, long to)
    {
        number.Value = to;
        for (IsHurried = false; number.IsAnime && !IsHurried;) await Wait.NextFrame;
        number.Finish();
    }

    /// <summary>Shows something short, once.</summary>
    public static SceneObject Flash(string layout, SceneObject over)
    {
        var flash = Layouts.Create(layout, over);
        flash.Get<Animator>()!.WaitForFinish().Finally(flash.Destroy);
        return flash;
    }
}
