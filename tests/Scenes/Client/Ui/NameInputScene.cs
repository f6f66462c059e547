/*
 * Drives the name dialog through its modes and checks both its answer and the text it leaves in
 * its options. Ask opens the dialog and waits for it, Refuse tries one bad name and leaves the
 * dialog open with an empty field, and Answer closes it and compares the result. The dialog in use
 * is shared through the two fields below, so only one can be under way at a time.
 */
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Asks for the names of the player and of a party. Enters names that the game refuses, and then confirms a valid one.</summary>
sealed class NameInputScene : ClientScene
{
    /// <summary>
    /// The very options object that the dialog received. The dialog writes the entered name back
    /// into InputText, where Answer reads it.
    /// </summary>
    CommonDialogNameInput.Option option = new();
    Promise<int> answer = new();

    public NameInputScene()
    {
        Ask("the player's name", new() { Mode = CommonDialogNameInput.Mode.INPUT, ButtonOk = "決定" }, "はじめまして！\n学園の名簿に書く名前を教えてください。");
        Refuse("", "an empty name");
        Refuse("　 ", "a name of spaces");
        Refuse("とてもながいなまえですね", "a name that is too long");
        Do("write a sign that no name can have", () => Write("<アカリ"));
        // The whole text stays out, not just the sign. The field was empty before, because Refuse
        // cleared it.
        Check("the field does not take it", () => Field.Text == "");
        Do("write a name", () => Write("アカリ"));
        Look("a name");
        Answer("OkButton", 0, "アカリ");

        Ask("to confirm it", new() { Mode = CommonDialogNameInput.Mode.INPUT_CONFIRM, ButtonOk = "決定", ButtonCancel = "書きなおす", InputText = "アカリ" }, "名前の確認\nこの名前でよろしいですか？");
        // In confirm mode typing must change nothing: the answer below still expects the name
        // without the added sign.
        Do("write more", () => Write("ン"));
        Look("the confirmation");
        Answer("YesButton", 0, "アカリ");

        Ask("a party's name", new() { Mode = CommonDialogNameInput.Mode.INPUT, ButtonYes = "決定", ButtonCancel = "もどる", InputText = "ランタン隊" }, "パーティの名前\n新しい名前を入力してください。");
        Do("write a sign that no name can have", () => Write("{"));
        Check("the old name stays", () => Field.Text == "ランタン隊");
        // Going back gives 1 and empties InputText, although the dialog was opened with a name in
        // it.
        Answer(null, 1, "");
        Ask("a party's name", new() { Mode = CommonDialogNameInput.Mode.INPUT, ButtonYes = "決定", ButtonCancel = "もどる", InputText = "ランタン隊" }, "パーティの名前\n新しい名前を入力してください。");
    }

    static TextInput Field => Scenes.FindComponent<CommonDialogNameInput>()!.Field;

    void Ask(string what, CommonDialogNameInput.Option option, string message)
    {
        Do($"ask for {what}", () => answer = CommonDialogNameInput.Open(this.option = Copy(option), message));
        // The dialog may exist while the screen is still locked, and input would then be lost, so
        // both conditions have to hold.
        Until("it is open", () => ScreenLocker.Instance.lockCount_ == 0 && Scenes.FindComponent<CommonDialogNameInput>() != null);
        Wait(0.5f);
    }

    // Copy the options, because the dialog changes them and the scene can run several times.
    static CommonDialogNameInput.Option Copy(CommonDialogNameInput.Option option) =>
        new() { Mode = option.Mode, ButtonOk = option.ButtonOk, ButtonYes = option.ButtonYes, ButtonCancel = option.ButtonCancel, InputText = option.InputText };

    /// <summary>
    /// Sets the text directly instead of typing it, so a name reaches the OK button whatever the
    /// field would do with its keys.
    /// </summary>
    void Refuse(string name, string what)
    {
        Do($"write {what}", () => Field.Text = name);
        Tap("OkButton");
        Until("it is refused", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.4f);
        Look(what);
        Do("close the notice", Player.PressBack);
        Until("the name can be mended", () => !ScreenLocker.IsOpenCommonDialog);
        Wait(0.2f);
        // A refusal must keep the text, the focus and the open promise, so that the player can
        // correct the name.
        Check("it is still there, and the player can write on", () => Field.Text == name && Field.IsFocused && !answer.IsSettled);
        Do("", () => Field.Text = "");
    }

    /// <summary>
    /// Taps first, because typed text needs a field with the focus.
    /// </summary>
    static async Routine Write(string text)
    {
        await Player.Tap(Field.Object);
        await Player.Type(text);
    }

    /// <summary>
    /// Closes the dialog by the named button, or by the back key if button is null. Expected is 0
    /// for a confirmed name and 1 for going back.
    /// </summary>
    void Answer(string? button, int expected, string name)
    {
        if (button != null) Tap(button);
        else Do("press back", Player.PressBack);
        Until("it has closed", () => answer.IsSettled);
        Check($"the answer is {expected}", () => answer.Value == expected && option.InputText == name);
        Wait(0.2f);
    }
}
