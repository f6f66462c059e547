/*
 * Turns through the tips by touch in both directions and then waits for them to go on by
 * themselves. The steps build on each other, because each check counts from the tip that the taps
 * before it have reached.
 */
using Quorlane.Client.Boot;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows all tips that players can read while the game loads.</summary>
sealed class BootTipsScene : TestScene
{
    /// <summary>
    /// Must equal the number of tips: nine taps on "Right" have to lead from index 0 back to 0.
    /// </summary>
    const int Count = 9;

    public BootTipsScene()
    {
        Do("open", () => Tips.Open());
        Wait(1);
        for (int i = 0; i < Count; i++)
        {
            Look($"tip {i + 1}");
            Tap("Right");
            Wait(0.4f);
        }
        Check("it begins again", () => Tips.CurrentTips == 0);
        Tap("Left");
        Wait(0.4f);
        Check("the last one lies before the first", () => Tips.CurrentTips == Count - 1);
        // With the 0.4 seconds above, about 9.4 have passed since the tap on "Left". That is less
        // than ten, so index 8 must still be showing.
        Wait(9);
        Check("a touch gives ten more seconds", () => Tips.CurrentTips == Count - 1);
        Until("then the next one comes by itself", () => Tips.CurrentTips == 0);
        Check("whoever is busy elsewhere goes on", () => Pointers.Enabled);
        Do("close", () => Tips.Close());
        Wait(0.5f);
        Check("it is closed", () => !Tips.Object.Active && Pointers.Enabled);
    }

    BootstrapTips Tips => Canvas.Find("Tips")!.Get<BootstrapTips>()!;

    protected override void Open() =>
        Show("""<layout anchor="fill"><use layout="ground/Backdrop"/><use layout="main/BootstrapTips" name="Tips" active="no"/></layout>""");
}
