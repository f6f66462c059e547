namespace Quorlane.Client.Ui.Dialogs;

/// <summary>What a <see cref="CommonDialog"/> has beside its message and its buttons, filled with what the caller hands over. It stands at the top of the layout.</summary>
public abstract class DialogContent<TParam> : Component, CommonDialog.ICustomCommonDialog
{
    /// <param name="option">The buttons, and how the dialog lies over the screen; one button that closes it if not given.</param>
    /// <returns>The number of the button that closed the dialog.</returns>
    public static Promise<int> Open(string layout, TParam param, string message, CommonDialog.Option? option = null)
    {
        option ??= CommonDialog.Option.NOTICE_CLOSE;
        option.PrefabName = layout;
        option.CustomParam = param;
        return CommonDialog.Open(option, message);
    }

    public void OnOpen(CommonDialog.Option opt) => Fill((TParam)opt.CustomParam!);

    /// <inheritdoc cref="CommonDialog.ICustomCommonDialog.OnClosing"/>
    public virtual bool OnClosing(int buttonId) => true;

    /// <summary>Comes before anybody sees the dialog.</summary>
    protected abstract void Fill(TParam param);
}
