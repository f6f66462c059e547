/*
 * Runs the game's common dialogs one after another, and checks the answer that comes back and the
 * locks that stay behind. The constructor only queues steps. The step that Open queues stores the
 * running dialog in the fields option and answer, and the steps of Answer read them, so an Answer
 * belongs to the Open before it. The last two dialogs are opened while locks are held, so they are
 * closed by hand: Answer would demand a lock count of 0. Row, Use and Discharge build the options
 * for dialogs with their own layouts.
 */
using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Items;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows all kinds of common dialogs, and answers them with their buttons and with the back key.</summary>
sealed class CommonDialogScene : ClientScene
{
    const string Question = "探索をやめますか？\n手に入れたアイテムは持ち帰れますが、\nこの階の進み具合は失われます。";
    const string Rules = "地下に入る前に\n門の先では、一歩進むごとに仲間のお腹がすいていきます。食べ物を忘れずに持っていきましょう。\n\n"
        + "・倒れると、拾ったアイテムの半分を失います。\n・同じ階に長くとどまると、強い魔物がやってきます。\n・光るバルブに触れると、いつでも学園へもどれます。\n\n"
        + "くわしくは図書室の「はじめての地下探索」を読んでください。";

    /// <summary>
    /// Replaced by the step of each Open. The checks read the field when they run, so they see the
    /// dialog that is open then.
    /// </summary>
    CommonDialog.Option option = new();
    Promise<int> answer = new();

    public CommonDialogScene()
    {
        // The options are passed as a function, so they are built when the step runs and not while
        // the constructor queues it.
        Open("a notice", () => CommonDialog.Option.NOTICE_CLOSE, "倉庫がいっぱいです\nこれ以上アイテムを持ち帰れません。\n使わないアイテムを整理してください。");
        Answer("OkButton", 0);
        Open("one line", () => CommonDialog.Option.NOTICE_YES, "通信が終わりました。");
        Answer(null, 0);
        Open("a long notice", () => CommonDialog.Option.SYSTEM_NOTICE_CLOSE, Rules);
        Answer("OkButton", 0);

        Open("a question", () => CommonDialog.Option.CONFIRM_YES_NO, Question);
        Answer("YesButton", 0);
        Open("another question", () => CommonDialog.Option.CONFIRM_OK_CANCEL, Question);
        Answer("NoButton", 1);
        Open("a question", () => CommonDialog.Option.CONFIRM_YES_NO, Question);
        // The back key must give 1, the same answer as NoButton, so leaving a question counts as a
        // refusal.
        Answer(null, 1);

        Open("an input", () => CommonDialog.Option.INPUT_FIELD, "チームの名前\n新しい名前を入力してください。");
        Write("ランタン隊");
        Answer("YesButton", 0);
        Check("the name was taken over", () => option.InputText == "ランタン隊");
        Open("an input", () => CommonDialog.Option.INPUT_FIELD, "チームの名前\n新しい名前を入力してください。");
        // Typed text must not reach InputText when the dialog is cancelled, so the check below
        // expects an empty string.
        Write("とても長くてこの欄にはとても入りきらないような名前");
        Answer("NoButton", 1);
        Check("nothing was taken over", () => option.InputText == "");

        Open("a caution", () => CommonDialog.Option.CAUTION, "装備できません\nこの武器を持つには、レベル20が必要です。");
        Answer("OkButton", 0);

        Open("three buttons", () => Row("閉じる", "広げる", "売る"), "倉庫がいっぱいです\nどうしますか？");
        Answer("Button2", 2);
        Open("two buttons with details", () => Row("やめる", "買う", details: ["所持金  1,200ベリン", "購入後  200ベリン"]), "ランタンを買いますか？");
        // The answer 2 is no button here, for the two buttons count as 0 and 1. It comes from the
        // backKeyCloseType that Row sets.
        Answer(null, 2);

        Open("an item to use", () => Use("System/CommonDialogHomeItemExcute", new CommonDialogHomeItem.Param
        {
            effectText = "元気のしずく", beforeItemText = "3", afterItemText = "2", item = Item.FromIndex(Const.ItemIndex.STAMINA_POTION_01),
        }), "アイテムを使う\nスタミナを回復しますか？");
        // In this layout YesButton answers 1 and not 0 as in the plain question. The 0 is left for
        // the back key, as Use sets it.
        Answer("YesButton", 1);
        Open("a character in hospital", () => Use("System/DialogRecovery", Discharge(missing: false)), "早めに退院\n退院届を使って、すぐに退院させますか？");
        Answer(null, 0);
        Open("nothing to use", () => Use("System/DialogRecovery", Discharge(missing: true)), "入院中です\n退院届を持っていません。退院の時間を待ちましょう。");
        Answer("OkButton", 0);

        // Without a function for the options, Open builds the friend request itself. Its buttons
        // count from 0, but the texts show the refusal first.
        Open("a friend request", null, "フレンド申請\nいっしょに戦った仲間に申請しますか？");
        Answer("Button1", 0);

        // Two ordinary locks and one for the tutorial give the two counters different values, so
        // the check after closing can tell whether both were restored.
        Do("hold locks", () => { ScreenLocker.Lock(); ScreenLocker.Lock(); ScreenLocker.LockForTutorial(); });
        Open("an error", () => new() { ButtonOk = "再接続", UnlockForErrorDialog = true }, "通信エラー\nサーバーに接続できませんでした。\n電波のよい場所でやり直してください。");
        Check("it can be touched", () => !ScreenLocker.IsLocked);
        Tap("OkButton");
        Until("it has closed", () => answer.IsSettled);
        Check("the locks are back", () => ScreenLocker.Instance is { lockCount_: 2, lockCountTutorial_: 1 });
        // Brings the counters back to zero, because the next part holds one lock and expects to
        // find exactly that one again.
        Do("let them go", () => ScreenLocker.Instance.ForceUnlock());

        Do("hold a lock", ScreenLocker.Lock);
        Open("a question in between", () => CommonDialog.Option.CONFIRM_YES_NO.WithUnlock(), Question);
        // The callback removes itself when it is called. One press of the back key therefore uses
        // it up and leaves the dialog open, which the check below confirms.
        Do("replace the back key's answer", () => option.BackKeyCallback = () => option.BackKeyCallback = null);
        Do("press back", Player.PressBack);
        Check("it is still open", () => ScreenLocker.IsOpenCommonDialog && ScreenLocker.Instance.lockCount_ == 0);
        Tap("NoButton");
        Until("it has closed", () => answer.IsSettled);
        // The dialog lifted the lock while it was open, with a count of 0, and must restore it on
        // closing.
        Check("the lock is back", () => ScreenLocker.Instance.lockCount_ == 1);
    }

    protected override void Open()
    {
        base.Open();
        Layouts.Create("ground/Controls", Canvas);
    }

    /// <summary>
    /// With no third text there are two buttons. The back key answers 2 in either case, so with
    /// three buttons it equals the last one, and with two it differs from both.
    /// </summary>
    static CommonDialog.Option Row(string first, string second, string? third = null, string[]? details = null) => new()
    {
        Mode = CommonDialog.Mode.CUSTOM, PrefabName = "System/CommonDialogMulti", backKeyCloseType = 2,
        ButtonTexts = third == null ? [first, second] : [first, second, third], MessageTexts = details,
    };

    static CommonDialog.Option Use(string layout, object param)
    {
        // Without an item there is nothing to confirm, so the notice with its single OkButton
        // takes the place of the yes or no question.
        var option = param is DialogRecovery.Param { noItemMode_: true } ? CommonDialog.Option.NOTICE_CLOSE : CommonDialog.Option.CONFIRM_YES_NO;
        option.PrefabName = layout;
        option.CustomParam = param;
        option.backKeyCloseType = 0;
        return option;
    }

    /// <summary>
    /// The counts are given and not calculated here, so they have to agree: 5 before, 1 used, 4
    /// after.
    /// </summary>
    static DialogRecovery.Param Discharge(bool missing) =>
        new() { beforeNum_ = 5, afterNum_ = 4, useNum_ = 1, item_ = Item.FromIndex(Const.ItemIndex.DISCHARGE_ONE), noItemMode_ = missing };

    /// <summary>Adds steps that open a dialog and take a picture of it.</summary>
    /// <param name="request">Returns the options of the dialog; null for the dialog that sends a friend request.</param>
    void Open(string name, Func<CommonDialog.Option>? request, string message)
    {
        Do($"open {name}", async () =>
        {
            option = request?.Invoke() ?? Row("申請しない", "申請する");
            if (request == null) option.PrefabName = "System/CommonDialogFriendRequest";
            answer = request == null ? CommonDialog.OpenFriendRequest(option, message, new UiaOtherPlayer(new()), true) : CommonDialog.Open(option, message);
            // A dialog can take input once its modal layer is up and no lock is left.
            bool CanBeAnswered() => ScreenLocker.IsModaled && !ScreenLocker.IsLocked;
            // A dialog that settles by itself may never reach that state, so a settled answer ends
            // the wait too. Otherwise the step would hang.
            await Engine.Wait.For(() => CanBeAnswered() || answer.IsSettled);
            await Engine.Wait.Seconds(0.4f);
        });
        Look(name);
    }

    void Write(string text)
    {
        Tap("InputField");
        Do($"write {text}", () => Player.Type(text));
        Look("an input with text");
    }

    /// <summary>Adds steps that answer the dialog, and check which answer the game receives.</summary>
    /// <param name="button">The button that answers the dialog; null for the back key.</param>
    void Answer(string? button, int id)
    {
        if (button != null) Tap(button);
        else Do("press back", Player.PressBack);
        // The value is read only after the promise has settled. The check then also demands that
        // the dialog left no lock and no modal layer to disturb the next one.
        Until("it has closed", () => answer.IsSettled);
        Check($"the answer is {id}, and nothing is locked", () => answer.Value == id && ScreenLocker.Instance.lockCount_ == 0 && !ScreenLocker.IsModaled);
    }
}
