using Quorlane.Client.Hub;

namespace Quorlane.Client.Ui.Dialogs;

public sealed partial class ScreenLocker
{
    const int ModalOrder = 5000, SystemOrder = 9000;
    /// <summary>The width and height of a barrier, which is larger than any screen.</summary>
    const int BarrierSize = 9999;

    readonly List<ModalInfo> modals_ = [];

    /// <summary>The modal that was opened last; null if none is open.</summary>
    static ModalInfo? NewestModal => Instance.modals_.LastOrDefault();

    /// <summary>The canvas for modals that must cover even all other modals, such as messages of the system.</summary>
    public SceneObject? SystemCanvas { get; set; }

    /// <summary>How a modal covers the screen. Each preset returns a new object that the caller may change.</summary>
    public sealed class Option
    {
        static readonly Color Shade = new(0, 0, 0, 0.85f);

        /// <summary>Whether the modal also covers the header and the footer of the hub. Otherwise, they can still be used.</summary>
        public bool FullModal { get; set; }
        public Color FilterColor { get; set; }
        public bool Animation { get; set; }
        public bool DestroyOnClose { get; set; }
        public bool SystemTopMost { get; set; }

        public static Option NONE => new() { FullModal = true };
        public static Option MODAL => new() { FilterColor = Shade };
        public static Option FULL_MODAL => new() { FullModal = true, FilterColor = Shade };
        public static Option ANIMATION_MODAL => new() { FilterColor = Shade, Animation = true };
        public static Option SYSTEM_MODAL => new() { FullModal = true, FilterColor = Shade, SystemTopMost = true };
    }

    /// <summary>A modal that is open.</summary>
    /// <param name="Obj">The barrier behind <c>Target</c>, which covers the screen and catches all touches.</param>
    /// <param name="Target">The object that is shown; null if the modal only blocks input.</param>
    public sealed record ModalInfo(Option Option, SceneObject Obj, SceneObject? Target)
    {

        /// <summary>
        /// Resolves when the modal is closed. Rejects if <see cref="UnlockAll"/> closes it without an answer, so that waiting code can clean up.
        /// </summary>
        public Promise<ModalInfo> OnClose { get; } = new();
        internal bool HasTarget => Target.IsAlive();
        internal IModalEventHandler? Handler => Target.IsAlive() ? Target.Get<IModalEventHandler>() : null;
    }

    /// <summary>Implemented by a component on a modal, to react when the modal opens or closes, or when the player presses the back key.</summary>
    public interface IModalEventHandler
    {
        void OnModalOpen() { }
        void OnModalClose() { }
        void OnModalBackKeyPushed();
    }

    /// <summary>Whether the newest modal is a <see cref="CommonDialog"/> with one of the standard layouts.</summary>
    public static bool IsOpenCommonDialog =>
        NewestModal?.Handler is CommonDialog { m_Option.PrefabName: CommonDialog.StandardLayout or CommonDialog.LayoutForGood };

    /// <summary>Whether a modal darkens the screen behind it.</summary>
    internal static bool IsShaded => Instance.modals_.Exists(modal => modal.Target != null && modal.Option.FilterColor != default);

    /// <summary>Returns whether the newest modal shows this object, so that no other modal covers it.</summary>
    internal static bool IsTop(SceneObject shown) => NewestModal is { } modal && modal.Target == shown;

    /// <summary>Shows an object and blocks everything behind it. Without an object, blocks all input. Resolves when the modal is closed.</summary>
    public static Promise<ModalInfo> Modal(SceneObject? obj = null, Option? opt = null) =>
        Instance.DoModal(obj, opt ?? (obj == null ? Option.NONE : Option.FULL_MODAL));

    /// <summary>Closes the newest modal, even if other code has opened it.</summary>
    public static void Unmodal(object? dummy = null) => Instance.Close(NewestModal);

    /// <summary>Closes the modal that shows this object, even if there are newer modals over it. Does nothing if it is already closed.</summary>
    internal static void Close(SceneObject shown) => Instance.Close(Instance.modals_.Find(modal => modal.Target == shown));
    internal static void Close(Component shown) => Close(shown.Object);

    /// <summary>Shows a layout until the player taps it.</summary>
    public static Promise<ModalInfo> WaitForTap(string path) => Dialogs.WaitForTap.Open(path);

    Promise<ModalInfo> DoModal(SceneObject? target, Option opt)
    {
        var parent = ParentFor(opt);
        var barrier = new SceneObject("ScreenBarrier", parent);
        barrier.Add<Image>().Color = opt.FilterColor;
        barrier.Rect!.Size = new(BarrierSize);
        var modal = new ModalInfo(opt, barrier, target);
        modals_.Add(modal);
        target?.SetParent(parent, keepWorld: false);
        modal.Handler?.OnModalOpen();
        return modal.OnClose;
    }

    void Close(ModalInfo? modal)
    {
        if (modal == null) return;
        modals_.Remove(modal);
        modal.Handler?.OnModalClose();
        modal.OnClose.Resolve(modal);
        // Obj is the barrier that has blocked the screen. Target is what the modal has shown, such as a dialog.
        modal.Obj.Destroy();
        if (modal.Option.DestroyOnClose) modal.Target?.Destroy();
    }

    /// <summary>Closes all modals without an answer, the newest first. Modals that open in response stay open.</summary>
    internal void DropModals()
    {
        ModalInfo[] dropped = [.. modals_];
        modals_.Clear();
        foreach (var modal in dropped.Reverse())
        {
            modal.Target?.Destroy();
            modal.Obj.Destroy();
            modal.OnClose.Reject(new OperationCanceledException("Somebody has dropped all modals."));
        }
    }

    SceneObject ParentFor(Option opt)
    {
        if (opt.SystemTopMost) return SystemCanvas ?? Object;
        if (opt.FullModal) return Object;
        return GroundMain.Instance?.frameTop_ ?? Object;
    }

    void MakeRoots()
    {
        Object.GetOrAdd<Canvas>().Order = ModalOrder;
        if (SystemCanvas != null) return;
        SystemCanvas = new SceneObject("SystemCanvas", Object);
        SystemCanvas.Add<Canvas>().Order = SystemOrder;
        SystemCanvas.Rect!.Fill();
    }
}
