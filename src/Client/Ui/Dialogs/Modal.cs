using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>
/// What opens over a screen. The component stands at the top of its layout, which is filled before anybody sees it. It closes by <see cref="Close"/>,
/// by the back key, or because somebody else closes the newest modal; its object ends with it.
/// </summary>
public abstract class Modal : Component, ScreenLocker.IModalEventHandler
{
    /// <param name="option">How it lies over the screen; as a full modal if not given.</param>
    /// <returns>Resolves when it is closed. Rejects when there is no such layout or filling it fails; the screen can then be used as before.</returns>
    protected internal static Promise<ScreenLocker.ModalInfo> Open<T>(string layout, Action<T> fill, ScreenLocker.Option? option = null) where T : Component =>
        ResourceCache.CreateAsComponent<T>(layout).WithScreenLock().Then(modal =>
        {
            try { fill(modal); }
            catch
            {
                modal.Object.Destroy();
                throw;
            }
            option ??= ScreenLocker.Option.FULL_MODAL;
            option.DestroyOnClose = true;
            return ScreenLocker.Modal(modal.Object, option);
        });

    /// <summary>Only the first call counts.</summary>
    public void Close() => ScreenLocker.Close(this);

    public virtual void OnModalOpen() { }
    public virtual void OnModalClose() { }
    public virtual void OnModalBackKeyPushed() => Close();
}

/// <summary>What opens over a screen and ends with one answer.</summary>
public abstract class Modal<TAnswer> : Modal
{
    (bool IsGiven, TAnswer Value) answer;

    /// <summary>The answer of the back key, and of whoever else closes it without a choice.</summary>
    protected abstract TAnswer BackAnswer { get; }

    /// <inheritdoc cref="Modal.Open"/>
    /// <returns>The answer, once it is closed. Rejects when there is no such layout or filling it fails; the screen can then be used as before.</returns>
    protected static new Promise<TAnswer> Open<T>(string layout, Action<T> fill, ScreenLocker.Option? option = null) where T : Modal<TAnswer>
    {
        Modal<TAnswer> opened = null!;
        return Modal.Open<T>(layout, modal => fill((T)(opened = modal)), option)
            .Then(_ => opened.answer.IsGiven ? opened.answer.Value : opened.BackAnswer);
    }

    protected void Close(TAnswer value)
    {
        answer = (true, value);
        Close();
    }
}
