/*
 * Opens a notice with a message of several lines and gives it half a second to appear.
 */
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Scenes;

sealed class CommonDialogScene : ClientScene
{
    Promise<int> answer = new();

    public CommonDialogScene()
    {
        Show("notice", () => CommonDialog.Option.NOTICE_CLOSE, "倉庫がいっぱいです\nこれ以上アイテムを持ち帰れません。\n使わないアイテムを整理してください。");
    }

    /// <summary>
    /// The option comes as a function so that it is read when the step runs, not while the
    /// constructor lists the steps.
    /// </summary>
    void Show(string name, Func<CommonDialog.Option> option, string message)
    {
        Do(name, async () =>
        {
            answer = CommonDialog.Open(option(), message);
            await Engine.Wait.Seconds(0.5f);
        });
    }
}
