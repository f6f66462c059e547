using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>The base class of dialogs and other windows over a screen. Must be on the top object of its layout.</summary>
public abstract class Modal : Component, ScreenLocker.IModalEventHandler
{
    /// <param name="option">How the modal covers the screen; null for <see cref="ScreenLocker.Option.FULL_MODAL"/>.</param>
    /// <returns>Resolves when the modal is closed. Rejects if the layout is missing or cannot be filled, or if <see cref="ScreenLocker.UnlockAll"/> closes the modal.</returns>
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

    /// <summary>Closes the modal. Does nothing if it is already closed.</summary>
    public void Close() => ScreenLocker.Close(this);

    public virtual void OnModalOpen() { }
    public virtual void OnModalClose() { }
    public virtual void OnModalBackKeyPushed() => Close();
}

/// <summary>The base class of modals that end with an answer, such as a choice of the player.</summary>
public abstract class Modal<TAnswer> : Modal
{
    (bool IsGiven, TAnswer Value) answer;

    /// <summary>The answer if the modal closes without a choice, for example when the player presses the back key.</summary>
    protected abstract TAnswer BackAnswer { get; }

    /// <summary>Opens a modal and waits for its answer.</summary>
    /// <returns>The answer. Rejects if the layout is missing or cannot be filled, or if <see cref="ScreenLocker.UnlockAll"/> closes the modal.</returns>
    protected static new Promise<TAnswer> Open<T>(string layout, Action<T> fill, ScreenLocker.Option? option = null) where T : Modal<TAnswer>
    {
        // Set by RememberAndFill as soon as the modal exists, and read by ReadAnswer when the modal has closed.
        Modal<TAnswer> openedModal = null!;
        return Modal.Open<T>(layout, RememberAndFill, option).Then(_ => ReadAnswer());

        TAnswer ReadAnswer() => openedModal.answer.IsGiven ? openedModal.answer.Value : openedModal.BackAnswer;

        void RememberAndFill(T modal)
        {
            openedModal = modal;
            fill(modal);
        }
    }

    protected void Close(TAnswer value)
    {
        answer = (true, value);
        Close();
    }
}
