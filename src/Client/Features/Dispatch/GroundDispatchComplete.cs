namespace Quorlane.Client.Features.Dispatch;

/// <summary>The dialog about a party that has finished its errand. A button brings the party home.</summary>
public sealed class GroundDispatchComplete : GroundDispatchReport
{
    protected override GroundDispatchDialog.DialogMode Mode => GroundDispatchDialog.DialogMode.Complete;

    public static Promise Open(Option option) => Open<GroundDispatchComplete>("menu/DispatchComplete", option);

    public void OnClickComplete() => Return(async () =>
    {
        if (await GroundDispatchUtil.BringHome(UnitIndex)) ShowResult(DialogOptions?.OnComplete);
    });
}
