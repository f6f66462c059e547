using Quorlane.Client.Hub;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>The dialog about a party that is still away on its errand. Its buttons bring the party home early.</summary>
public sealed class GroundDispatchProgress : GroundDispatchReport
{
    protected override GroundDispatchDialog.DialogMode Mode => GroundDispatchDialog.DialogMode.Confirm;

    public static Promise Open(Option option) => Open<GroundDispatchProgress>("menu/DispatchProgress", option);

    public void OnClickImmediately() => Return(async () =>
    {
        if (await GroundDispatchUtil.ImmediatelyComplete(UnitIndex)) ShowResult(DialogOptions?.OnImmediately);
    });

    public void OnClickCancel() => Return(async () =>
    {
        if (!await GroundDispatchUtil.Cancel(UnitIndex)) return;
        await GroundDispatchUtil.TellCancel();
        if (DialogOptions == null) GroundMain.BackToFrame("menu/MapMain");
        else Close(() => DialogOptions.OnCancel?.Invoke(UnitIndex));
    });
}
