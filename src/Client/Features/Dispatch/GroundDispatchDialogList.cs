/*
 * Builds a scroll list in which each row hosts a whole errand dialog. It can run as a modal
 * through Open or as a frame through OnStartFrame, and both paths end in DoOpen. The scroll list
 * then asks CreateItem for rows, and each dialog gets Close as its callback. Only the modal path
 * sets isModal_, so Close does nothing in a frame.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>Shows a dialog for each party that is away on an errand. After an action in one dialog, all of them close.</summary>
public sealed class GroundDispatchDialogList : FrameBase, ScrollListBehaviour.IScrollListOwner, ScreenLocker.IModalEventHandler
{
    public sealed record Option : GroundDispatchReport.Option
    {
        public IReadOnlyList<int> UnitIndices { get; set; } = [];
    }

    Option option_ = new();
    bool isModal_;

    public PoolBehaviour Pool { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;

    public static Promise Open(Option option) => Modal.Open<GroundDispatchDialogList>("menu/DispatchDialogList", list =>
    {
        list.option_ = option;
        list.isModal_ = true;
        list.DoOpen(option.UnitIndices);
    });

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.IsWorldMap = true;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = FrameParticleType.Ash;
        DoOpen(opt.Param as IReadOnlyList<int> ?? []);
    }

    /// <summary>Shows a dialog for each of the parties. A single dialog is centred on the screen.</summary>
    public void DoOpen(IReadOnlyList<int> unitIndices)
    {
        // Half of the free height becomes the top margin: a canvas of 1000 and an item of 400 give
        // 300. An item taller than the canvas gives 0 instead of a negative margin.
        if (unitIndices.Count == 1) ScrollList.MarginTop = Math.Max(0, (int)(Screen.CanvasSize.Y - ScrollList.ItemHeight) / 2);
        ScrollList.SetItems(unitIndices.Cast<object>());
    }

    public void OnModalBackKeyPushed() => Close();

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = Pool.Create(ScrollList.ScrollView.Content, active: true);
        int unit = (int)item.Data!;
        // No remaining time means that the errand is finished. The layout is chosen when the row
        // is created.
        string layout = GroundDispatchUtil.GetRemainTime(unit) == 0 ? "menu/DispatchComplete" : "menu/DispatchProgress";
        // The copy gives each dialog its own unit index and leaves the shared option_ unchanged.
        Layouts.Create(layout, row)!.Get<GroundDispatchReport>()!.Show(option_ with { UnitIndex = unit }, Close);
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item)
    {
        // The row goes back to the pool, but its dialog does not. Without this, a reused row would
        // still hold the old dialog when CreateItem adds another. The dialog must be the row's
        // first child.
        item.Obj!.Children[0].Destroy();
        Pool.Release(item.Obj);
    }

    void Close()
    {
        if (isModal_) ScreenLocker.Close(this);
    }
}
