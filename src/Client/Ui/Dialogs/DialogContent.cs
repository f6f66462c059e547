namespace Quorlane.Client.Ui.Dialogs;

/// <summary>The base class for additional parts of a <see cref="CommonDialog"/>. Must be on the top object of the layout.</summary>
public abstract class DialogContent<TParam> : Component, CommonDialog.ICustomCommonDialog
{
    /// <param name="option">The buttons of the dialog, and how it covers the screen; null for a single button that closes it.</param>
    /// <returns>The id of the button that closed the dialog.</returns>
    public static Promise<int> Open(string layout, TParam param, string message, CommonDialog.Option? option = null)
    {
        option ??= CommonDialog.Option.NOTICE_CLOSE;
        option.PrefabName = layout;
        option.CustomParam = param;
        return CommonDialog.Open(option, message);
    }

    public void OnOpen(CommonDialog.Option opt) => Fill((TParam)opt.CustomParam!);

    /// <summary>Returns whether this button may close the dialog.</summary>
    public virtual bool OnClosing(int buttonId) => true;

    /// <summary>Shows the data. Called before the dialog is visible.</summary>
    protected abstract void Fill(TParam param);
}
