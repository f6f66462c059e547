/*
 * Checks who receives taps and the back key under each kind of lock. Taps on the button are
 * counted, while back keys, modal events and resolved promises are written to one log in the order
 * in which they arrive. The steps compare that log with the expected words, and Heard empties it
 * for the next comparison. The counter is never reset, so each expected number of taps includes
 * the earlier ones.
 */
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows a screen with a button, and locks it in all ways that the game has.</summary>
sealed class ScreenLockerScene : ClientScene
{
    int taps;
    string heard = "";

    public ScreenLockerScene()
    {
        Tap("Main");
        Check("an open screen is touched", () => taps == 1);

        Do("lock", ScreenLocker.Lock);
        Tap("Main");
        Do("press back", Player.PressBack);
        Check("a locked screen answers nothing", () => taps == 1 && heard == "");
        Do("unlock", ScreenLocker.Unlock);
        // Waits instead of checking at once, as input need not be back at the moment of unlocking.
        Until("input comes back", () => ScreenLocker.IsEventSystemEnabled);
        Tap("Main");
        Check("it is touched again", () => taps == 2);

        Do("press back", Player.PressBack);
        Check("the newest handler answers", () => Heard("panel"));
        Do("disable the back key", () => ScreenLocker.Instance.BackKeyDisabled = true);
        Do("press back", Player.PressBack);
        Do("enable it", () => ScreenLocker.Instance.BackKeyDisabled = false);
        Check("nobody has answered", () => Heard(""));

        // A modal without an object: it blocks taps and back keys, and has no listener to hear
        // them.
        Do("open a barrier", () => ScreenLocker.Modal(null, ScreenLocker.Option.FULL_MODAL).Done(_ => Hear("closed")));
        Tap("Main");
        Do("press back", Player.PressBack);
        Check("a barrier lets nothing through", () => ScreenLocker.IsLocked && taps == 2 && heard == "");
        Do("close it", () => ScreenLocker.Unmodal());
        Check("its promise has resolved", () => Heard("closed") && !ScreenLocker.IsModaled);

        Do("open a modal", OpenCard);
        Tap("Main");
        Do("press back", Player.PressBack);
        // "open" comes from opening the card and "back" from the key. Neither handler of the scene
        // may add its word.
        Check("only the modal answers", () => taps == 2 && !ScreenLocker.IsLocked && Heard("open back"));
        Do("close it", () => ScreenLocker.Unmodal());
        Check("it hears first, then those who wait; then it is gone", () => Heard("close closed") && Scenes.FindObject("Card of the modal") == null);

        Do("open a modal", OpenCard);
    }

    protected override void Open()
    {
        base.Open();
        Layouts.Create("ground/Controls", Canvas).Find("Main")!.Get<Button>()!.Click.Add(() => taps++);
        // The order matters: the panel is pushed last, so it is the one expected to answer.
        ScreenLocker.PushBackKeyHandler(() => Hear("scene"));
        ScreenLocker.PushBackKeyHandler(() => Hear("panel"));
    }

    /// <summary>
    /// Opens a card whose listener writes to the scene's log. DestroyOnClose lets the steps check
    /// that the card is gone after closing.
    /// </summary>
    void OpenCard()
    {
        var card = Layouts.Create("system/Note");
        card.Name = "Card of the modal";
        card.Add<Listener>().Hear = Hear;
        var option = ScreenLocker.Option.FULL_MODAL;
        option.DestroyOnClose = true;
        ScreenLocker.Modal(card, option).Done(_ => Hear("closed"));
    }

    /// <summary>
    /// Trim removes the leading space of the first word: an empty log and "open" give "open", and
    /// "back" then gives "open back".
    /// </summary>
    void Hear(string what) => heard = $"{heard} {what}".Trim();

    /// <summary>
    /// Compares the log and empties it, whatever the result. A second call in the same check would
    /// therefore see an empty log.
    /// </summary>
    bool Heard(string all)
    {
        bool same = heard == all;
        heard = "";
        return same;
    }

    sealed class Listener : Component, ScreenLocker.IModalEventHandler
    {
        public Action<string> Hear { get; set; } = _ => { };
        public void OnModalOpen() => Hear("open");
        public void OnModalClose() => Hear("close");
        public void OnModalBackKeyPushed() => Hear("back");
    }
}
