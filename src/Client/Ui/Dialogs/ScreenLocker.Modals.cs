using Quorlane.Client.Hub;

namespace Quorlane.Client.Ui.Dialogs;

public sealed partial class ScreenLocker
{
    const int ModalOrder = 5000, SystemOrder = 9000;

    readonly List<ModalInfo> modals_ = [];

    /// <summary>Lies over everything else, for messages of the system itself.</summary>
    public SceneObject? SystemCanvas { get; set; }

    /// <summary>How a modal is placed and drawn. Each preset is a new record that the caller may change.</summary>
    public sealed class Option
    {
        static readonly Color Shade = new(0, 0, 0, 0.85f);

        /// <summary>Lies over the hub with its header and footer instead of among its frames.</summary>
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

    /// <summary>One open modal.</summary>
    /// <param name="Obj">The barrier, which takes every touch beside the target.</param>
    /// <param name="Target">What is shown; none when only input is held back.</param>
    public sealed record ModalInfo(Option Option, SceneObject Obj, SceneObject? Target)
    {
        /// <summary>Rejects when all modals are dropped: nobody will answer any more, and whoever waits for it puts things away.</summary>
        public Promise<ModalInfo> OnClose { get; } = new();
        internal IModalEventHandler? Handler => Target.IsAlive() ? Target.Get<IModalEventHandler>() : null;
    }

    /// <summary>What is shown on a modal hears of these.</summary>
    public interface IModalEventHandler
    {
        void OnModalOpen() { }
        void OnModalClose() { }
        void OnModalBackKeyPushed();
    }

    /// <summary>The common dialog lies on top, with nothing but its message and buttons.</summary>
    public static bool IsOpenCommonDialog =>
        Instance.modals_ is [.., { Handler: CommonDialog { m_Option.PrefabName: CommonDialog.StandardLayout or CommonDialog.LayoutForGood } }];

    /// <summary>A window lies over the screen, and what is behind it can hardly be read.</summary>
    internal static bool IsShaded => Instance.modals_.Exists(modal => modal.Target != null && modal.Option.FilterColor != default);

    /// <summary>Nothing has opened over it.</summary>
    internal static bool IsTop(SceneObject shown) => Instance.modals_ is [.., var top] && top.Target == shown;

    /// <summary>Shows an object over a barrier, or holds back all input when there is none. Resolves when the modal is closed.</summary>
    public static Promise<ModalInfo> Modal(SceneObject? obj = null, Option? opt = null) =>
        Instance.DoModal(obj, opt ?? (obj == null ? Option.NONE : Option.FULL_MODAL));

    /// <summary>Closes the newest modal, whoever calls.</summary>
    public static void Unmodal(object? dummy = null) => Instance.Close(Instance.modals_.LastOrDefault());

    /// <summary>Closes this one, even if others have opened over it. Does nothing when it is closed already.</summary>
    internal static void Close(SceneObject shown) => Instance.Close(Instance.modals_.Find(modal => modal.Target == shown));
    internal static void Close(Component shown) => Close(shown.Object);

    /// <summary>Shows a layout until the player has tapped it.</summary>
    public static Promise<ModalInfo> WaitForTap(string path) => Dialogs.WaitForTap.Open(path);

    Promise<ModalInfo> DoModal(SceneObject? target, Option opt)
    {
        var parent = ParentFor(opt);
        var barrier = new SceneObject("ScreenBarrier", parent);
        barrier.Add<Image>().Color = opt.FilterColor;
        barrier.Rect!.Size = new(9999);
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
        modal.Obj.Destroy();
        if (modal.Option.DestroyOnClose) modal.Target?.Destroy();
    }

    /// <summary>Closes every modal without an answer, the newest first. What opens in answer to that stays.</summary>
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

    SceneObject ParentFor(Option opt) =>
        opt.SystemTopMost ? SystemCanvas ?? Object
        : opt.FullModal ? Object
        : GroundMain.Instance?.frameTop_ ?? Object;

    void MakeRoots()
    {
        Object.GetOrAdd<Canvas>().Order = ModalOrder;
        if (SystemCanvas != null) return;
        SystemCanvas = new SceneObject("SystemCanvas", Object);
        SystemCanvas.Add<Canvas>().Order = SystemOrder;
        SystemCanvas.Rect!.Fill();
    }
}
