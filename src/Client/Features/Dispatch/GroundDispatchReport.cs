using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>A dialog about one party that is away. It stands in a list, over a screen, or as a screen of its own.</summary>
public abstract class GroundDispatchReport : HomecomingScreen, ScreenLocker.IModalEventHandler
{
    /// <summary>What somebody who opens the dialog wants to hear. As a screen of its own it goes on by itself.</summary>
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

    /// <summary>None on a screen of its own.</summary>
    protected Option? Opener { get; private set; }

    protected override bool IsThere(FrameOption opt) => GroundDispatchUtil.IsAway(opt.GetIntParam("UnitIndex", -1));

    public override void OnStartFrame(FrameOption opt)
    {
        opt.IsWorldMap = true;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = FrameParticleType.Ash;
        opt.Caption = new XString.ID(QUEST_TOP__CAPSTION).Get();
        Opener = null;
        Show(opt.GetIntParam("UnitIndex", -1));
    }

    /// <param name="close">Takes away what the dialog stands in.</param>
    public void Show(Option option, Action close)
    {
        Opener = option;
        close_ = close;
        Show(option.UnitIndex);
    }

    public void OnModalBackKeyPushed() => OnClickClose();

    public void OnClickClose()
    {
        if (Opener == null) GroundMain.BackToFrame("menu/MapMain");
        else Close(Opener.OnClose);
    }

    protected static Promise Open<T>(string layout, Option option) where T : GroundDispatchReport =>
        Modal.Open<T>(layout, dialog => dialog.Show(option, () => ScreenLocker.Close(dialog)));

    /// <summary>Those who have opened the dialog hear of it when it is gone.</summary>
    protected void Close(Action? tell)
    {
        close_();
        tell?.Invoke();
    }

    protected void ShowResult(Action<int>? tell)
    {
        if (Opener == null) GroundDispatchUtil.ShowResult(UnitIndex);
        else Close(() => tell?.Invoke(UnitIndex));
    }

    void Show(int unitIndex)
    {
        UnitIndex = unitIndex;
        Dialog.Show(unitIndex, Mode);
    }
}
