/*
 * Opens the dialogs of the title one after another and checks the number that each tested button
 * gives back. The first step waits for the title, which Open loads after clearing the stored
 * values and making a new core. Ask handles the usual round of question, picture, tap and answer,
 * and keeps the promise in answer; the steps that use Enter or Escape fill and read that field
 * themselves. The options line and list are fields because later checks read InputText from the
 * same objects that the dialogs were given.
 */
using Quorlane.Client;
using Quorlane.Client.Boot;
using Quorlane.Client.Features.Accounts;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Shows the messages and questions of the title, where the game's usual dialogs do not exist yet.</summary>
sealed class BootDialogsScene : TestScene
{
    /// <summary>
    /// InputText is filled in beforehand and the scene types nothing, so the later check expects
    /// this same name after the player agrees.
    /// </summary>
    readonly BootstrapCommonDialog.Option line = new() { Mode = BootstrapCommonDialog.Mode.INPUT, ButtonOk = "決定", ButtonCancel = "やめる", InputText = "アルト" };
    /// <summary>
    /// The first part of a pair is its key and the second its caption. Tapping "C" must leave "C"
    /// in InputText, not "深い階".
    /// </summary>
    readonly BootstrapCommonDialog.Option list = new()
    {
        Mode = BootstrapCommonDialog.Mode.SCROLL, StringList = [("A", "はじめの一歩"), ("C", "深い階"), ("D", "学園の夜"), ("E", "空の見える庭"), ("F", "最後の弁"), ("G", "おまけ")],
    };

    /// <summary>
    /// Holds the promise of the latest question. The next question replaces it, so an answer has to
    /// be checked before another dialog opens.
    /// </summary>
    Promise<int> answer = new();

    public BootDialogsScene()
    {
        Until("the title is there", () => BootstrapBase.Instance is Bootstrap { IsTitleReady: true });

        Ask("notice", () => BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.NOTICE_CLOSE, "番号をコピーしました\nお問い合わせのときに、お使いください。"), "Ok", 0);
        Ask("one line", () => BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.CONFIRM_YES_NO, "もう一度つなぎますか？"), "No", 1);
        Ask("destroying", () =>
            BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.REVERSE_CONFIRM_NO_YES, Words.Of(MESSAGE_MD_BOOTSTRAP.BEGIN_ANEW__DIALOG)), "ReverseYes", 0);
        Ask("writing", () => BootstrapCommonDialog.Open(line, "名前\nだれの冒険ですか？"), "Yes", 0);
        Check("what was written is known", () => line.InputText == "アルト");
        // This round does without Ask, because no button is tapped: Enter in the input field has
        // to give 0, as the button "Yes" did.
        Do("ask for it again", () => answer = BootstrapCommonDialog.Open(line, "名前\nだれの冒険ですか？"));
        Wait(0.4f);
        Do("press Enter", () => Scenes.FindComponent<BootstrapCommonDialog>()!.m_inputField.Entered.Invoke());
        Until("that agrees, too", () => answer.IsSettled && answer.Value == 0);
        // The number 0 says that a choice was made, and the next check finds out which one from
        // list.InputText.
        Ask("choosing", () => BootstrapCommonDialog.Open(list, "記録をえらぶ\nどこから始めますか？"), "C", 0);
        Check("what was chosen is known", () => list.InputText == "C");

        Ask("caution", () => BootstrapCautionDialog.Open(BootstrapCautionDialog.Option.NOTICE, "メンテナンス中です\n12月24日 15:00まで、お休みします。\n\nまた遊びに来てください。\n"), "Ok", 0);
        Ask("warning", () => BootstrapCautionDialog.Open(BootstrapCautionDialog.Option.CONFIRM, Words.Of(MESSAGE_MD_BOOTSTRAP.TITLE_MENU_CACHE_CLEAR__DIALOG)), "No", 1);
        Ask("terms", BootstrapUserPolicyDialog.Open, "Yes", 0);
        Ask("ban", BootstrapAccountBanDialog.Open, "Close", 0);
        Ask("end of the trial", () => BootstrapBetaFinishDialog.Open("遊んでくれて、ありがとうございました。\nつづきは、もうすぐです。"), "Close", 0);

        Ask("reminder to leave the account somewhere", DialogTakeOverInfo.Open, "Later", DialogTakeOverInfo.Later);
        Ask("prepared players", FixedDataStartDialog.Open, "Player2", 2);

        // The loop gives each pass its own variable, so the lambda still opens the dialog for its
        // own problem when the step runs later.
        foreach (var problem in (MESSAGE_MD_COMMON[])[MESSAGE_MD_COMMON.SAVE_UNREADABLE, MESSAGE_MD_COMMON.SAVE_READ_ONLY, MESSAGE_MD_COMMON.SAVE_MISSING])
            Ask($"{problem}", () => BootstrapDataDialog.Open(problem), "Button1", BootstrapDataDialog.LookAgain);

        // Escape has to count as a refusal: it gives 1, the number that "No" gave for the same
        // option above.
        Do("ask once more", () => answer = BootstrapCautionDialog.Open(BootstrapCautionDialog.Option.CONFIRM, "たいへんです\n本当にいいですか？"));
        Do("press Escape", Player.PressBack);
        Until("nothing was agreed to", () => answer.IsSettled && answer.Value == 1);

        Do("miss a part of the game", () => BootstrapBase.Instance!.Fail(Words.Of(MESSAGE_MD_BOOTSTRAP.PART_MISSING, ("msg", "ui.bundle"))));
        Look("no way in");
    }

    protected override void Open()
    {
        KeyValueStore.Shared.Clear();
        EntryPoints.Core = new();
        Scenes.Load("BootstrapMain");
    }

    /// <summary>
    /// The wait lets the dialog appear before the picture and the tap. For "one line" the tap on
    /// "No" must settle the promise with 1; a different number leaves Until waiting. Value is read
    /// after IsSettled, so an open question is not asked for its result.
    /// </summary>
    void Ask(string what, Func<Promise<int>> ask, string button, int number)
    {
        Do($"ask: {what}", () => answer = ask());
        Wait(0.4f);
        Look(what);
        Tap(button);
        Until($"the answer is {number}", () => answer.IsSettled && answer.Value == number);
    }
}
