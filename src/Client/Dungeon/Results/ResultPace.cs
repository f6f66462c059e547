using Quorlane.Client.Ui.Motion;

namespace Quorlane.Client.Dungeon;

/// <summary>Controls how long the results wait for animations. A tap ends the present wait.</summary>
public sealed class ResultPace
{
    bool isHurried;

    public void Hurry() => isHurried = true;

    /// <summary>Waits for some seconds. A tap ends the wait.</summary>
    /// <returns>Whether the player has tapped and does not want to wait.</returns>
    public async Routine<bool> WaitSeconds(float seconds)
    {
        isHurried = false;
        double end = Clock.Now + seconds;
        while (Clock.Now < end && !isHurried) await Wait.NextFrame;
        return isHurried;
    }

    public async Routine Count(CountNumber number, long to)
    {
        number.Value = to;
        isHurried = false;
        while (number.IsAnime && !isHurried) await Wait.NextFrame;
        number.Finish();
    }

    /// <summary>Plays the animation of a layout once, and removes it afterwards.</summary>
    public static SceneObject Flash(string layout, SceneObject over)
    {
        var flash = Layouts.Create(layout, over);
        flash.Get<Animator>()!.WaitForFinish().Finally(flash.Destroy);
        return flash;
    }
}
