using System.Numerics;

namespace Quorlane.Client.Hub;

/// <summary>The party has fallen: shall others be asked to come? Who declines is asked once more, as that costs something.</summary>
public sealed class DialogRescueRequest : Component, CommonDialog.ICustomCommonDialog
{
    public void OnOpen(CommonDialog.Option opt) => opt.BackKeyCallback = OnButtonClickNo;

    public void OnButtonClickNo()
    {
        Object.Scale = Vector3.Zero;
        DialogRescueRequestLastConfirm.Open().Done(button =>
        {
            if (button != 0)
            {
                Object.Scale = Vector3.One;
                return;
            }
            GameData.AnswerYesNo(false, 192);
            Get<CommonDialog>()!.Close(1);
        });
    }
}
