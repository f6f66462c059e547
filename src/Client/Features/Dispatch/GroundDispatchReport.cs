using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>The base of all reports about a party on an errand: a part of a list, a dialog, or a screen of its own.</summary>
public abstract class GroundDispatchReport : HomecomingScreen, ScreenLocker.IModalEventHandler
{
    /// <summary>The party of the dialog, and callbacks that are called after the dialog has closed.</summary>
    public record Option
    {
        public int UnitIndex { get; set; } = -1;
        public Action<int>? OnImmediately { get; set; }
        public Action<int>? OnCancel { get; set; }
        public Action<int>? OnComplete { get; set; }
        public Action? OnClose { get; set; }
    }

    Action close_ = () => { };

    public GroundDispatchDialog Dialog { get; set; } = null!;

    protected abstract GroundDispatchDialog.DialogMode Mode { get; }
    protected int UnitIndex { get; private set; }

    /// <summary>The options of the dialog; null if the report is shown as a screen of its own instead of a dialog.</summary>
    protected Option? DialogOptions { get; private set; }

    protected override bool IsThere(FrameOption opt) => GroundDispatchUtil.IsAway(opt.GetIntParam("UnitIndex", -1));

    public override void OnStartFrame(FrameOption opt)
    {
        opt.IsWorldMap = true;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = FrameParticleType.Ash;
        opt.Caption = new XString.ID(QUEST_TOP__CAPSTION).Get();
        // The report is now shown as a screen and not as a dialog, so there are no dialog options.
        DialogOptions = null;
        Show(opt.GetIntParam("UnitIndex", -1));
    }

    /// <param name="close">Closes the dialog. If the dialog is a part of a list, closes the list.</param>
    public void Show(Option option, Action close)
    {
        DialogOptions = option;
        close_ = close;
        Show(option.UnitIndex);
    }

    public void OnModalBackKeyPushed() => OnClickClose();

    public void OnClickClose()
    {
        if (DialogOptions == null) GroundMain.BackToFrame("menu/MapMain");
        else Close(DialogOptions.OnClose);
    }

    protected static Promise Open<T>(string layout, Option option) where T : GroundDispatchReport =>
        Modal.Open<T>(layout, dialog => dialog.Show(option, () => ScreenLocker.Close(dialog)));

    /// <summary>Closes the dialog, and then calls the callback.</summary>
    protected void Close(Action? callback)
    {
        close_();
        callback?.Invoke();
    }

    protected void ShowResult(Action<int>? callback)
    {
        if (DialogOptions == null) GroundDispatchUtil.ShowResult(UnitIndex);
        else Close(() => callback?.Invoke(UnitIndex));
    }

    void Show(int unitIndex)
    {
        UnitIndex = unitIndex;
        Dialog.Show(unitIndex, Mode);
    }
}
