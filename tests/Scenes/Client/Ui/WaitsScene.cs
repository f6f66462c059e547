/*
 * Goes through the waits one after another and checks that each blocks the screen and then frees
 * it. Open creates the loading animation and a layout whose note and button cover appear with a
 * delay, so the constructor's steps first wait for both. After that come the closed button, two
 * ways to end a wait for a tap, and the loading mark, which is left running at the end.
 */
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows what players see while they have to wait: for a tap, for the end of a task, or for a feature that is not available yet.</summary>
sealed class WaitsScene : ClientScene
{
    /// <summary>
    /// Set when a wait for a tap resolves. Shared by both rounds of the loop.
    /// </summary>
    bool goesOn;

    public WaitsScene()
    {
        Until("the card has come", () => Canvas.Find("Note") != null);
        // The closed button gets its cover only after a while, and a tap before that would not
        // meet it.
        Until("the closed button has its cover", () => Canvas.Find("CBT_DIALOG_BUTTON") != null);
        Tap("Closed");
        Until("it says why", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.4f);
        Look("a closed button");
        Tap("OkButton");
        Until("it is over", () => !ScreenLocker.IsModaled);

        // The same wait is ended once by each input, since both must resolve its promise.
        foreach (string answer in new[] { "a tap", "the back key" })
        {
            Do("wait for a tap", () => ScreenLocker.WaitForTap("system/WaitForTap").Done(_ => goesOn = true));
            Until("it waits", () => Scenes.FindObject("Anywhere") != null);
            Wait(0.2f);
            if (answer == "a tap")
            {
                Look("a wait for a tap");
                Tap("Anywhere");
            }
            else Do("press back", Player.PressBack);
            Check($"{answer} ends it", () => goesOn && Scenes.FindObject("Anywhere") == null && !ScreenLocker.IsModaled);
            // Without this the second round would find the flag set by the first, and its check
            // would no longer prove that the back key works.
            Do("", () => goesOn = false);
        }

        Do("load", () => Mark.startLoadingAnimation(default));
        Wait(0.3f);
        Check("nothing can be touched", () => ScreenLocker.IsModaled && Scenes.FindObject("Valve") is { ActiveInTree: true });
        Do("end", () => Mark.endLoadingAnimation());
        // The pattern accepts both a mark that has been removed and one that is only inactive.
        Check("it is gone", () => !ScreenLocker.IsModaled && Scenes.FindObject("Valve") is not { ActiveInTree: true });
        Do("load again", () => Mark.startLoadingAnimation(default));
        Wait(0.6f);
    }

    static LoadingAnimationManager Mark => LoadingAnimationManager.Instance;

    protected override void Open()
    {
        base.Open();
        // Must come before the steps, which reach the animation through its Instance.
        LoadingAnimationManager.CreateInstance(true);
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <image style="header"><text style="header-title" text="待つとき"/></image>
              <image style="card" anchor="top wide" margin="24 0" height="260" at="0 -120">
                <button name="Closed" style="button-main" component="UIUpdateCloseButton" opendialog="yes" width="352"><text style="button-text" text="闘技場"/></button>
              </image>
              <node component="LoadedBehaviour" assetname="system/Note" placecenter="yes" at="0 -60"/>
            </layout>
            """);
    }
}
