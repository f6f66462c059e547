/*
 * Goes through the birthday dialog with an empty field, an impossible month and a valid date, then
 * asks twice more. The promise in answer is replaced with each request, and later steps wait for
 * it to resolve. It gives 0 when the birthday is settled and 1 when the player leaves. Write and
 * Ask wait for the dialog to be unlocked before anything is typed or tapped.
 */
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Asks for the player's birthday until the answer is a possible date. After that, the game does not ask again.</summary>
sealed class BirthdayScene : ClientScene
{
    Promise<int> answer = new();

    public BirthdayScene()
    {
        Ask();
        Look("empty");
        Tap("YesButton");
        // Confirming without a year puts the focus on the year field and sends nothing on.
        Check("the empty field waits", () => Dialog!.m_FinputFieldYear.IsFocused);
        Tap("Terms");
        Until("the terms can be read", () => Scenes.FindComponent<DialogWebView>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("the terms");
        Do("go back", Player.PressBack);
        // Month 13 can be typed; it is refused only after confirming.
        Write("2001", "13");
        Look("filled in");
        Tap("YesButton");
        Until("the server refuses it", () => Message.Contains("使えません"));
        Wait(0.5f);
        Look("a month that there is not");
        Do("close the notice", Player.PressBack);
        Write("2001", "4");
        Tap("YesButton");
        Until("it is to be confirmed", () => Message.Contains("2001年4月"));
        Wait(0.5f);
        Look("the last question");
        Tap("YesButton");
        Until("it is kept", () => answer.IsResolved);
        Check("the game knows the zone", () => answer.Value == 0 && UiaData.Instance.Player.AgeZone is { IsRegistered: true, ZoneName: "adult" });
        // The birthday is registered by now, so this request resolves with 0 and opens no dialog.
        Do("ask again", () => answer = UiaData.Instance.UpdateBirthDay(isRegisteredCheck: true));
        Until("nobody need answer", () => answer is { IsResolved: true, Value: 0 } && Dialog == null);
        // Without the check for a registered birthday the dialog opens again, which allows leaving
        // it with no to be tried.
        Do("ask in any case", () => answer = UiaData.Instance.UpdateBirthDay(isRegisteredCheck: false));
        Until("it asks", () => Dialog != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Tap("NoButton");
        Until("the player got away", () => answer is { IsResolved: true, Value: 1 });
    }

    static BirthdayDialog? Dialog => Scenes.FindComponent<BirthdayDialog>();
    /// <summary>
    /// Joins main text and title, so a step need not know which one holds the words. Without a
    /// dialog both are null, and joining them gives an empty text that Contains can search.
    /// </summary>
    static string Message => Scenes.FindComponent<CommonDialog>()?.m_textMainText.Text + Scenes.FindComponent<CommonDialog>()?.m_textTitleText.Text;

    void Ask()
    {
        Do("ask", () => answer = UiaData.Instance.UpdateBirthDay(isRegisteredCheck: true));
        Until("it asks", () => Dialog != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
    }

    void Write(string year, string month)
    {
        Until("it asks", () => Dialog != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Do($"write {year} and {month}", async () =>
        {
            await Player.Tap(Dialog!.m_FinputFieldYear.Object);
            // The extra x must not end up in the year: the later question has to read 2001年4月.
            await Player.Type(year + "x");
            await Player.Tap(Dialog!.m_FinputFieldMonth.Object);
            await Player.Type(month);
        });
    }
}
