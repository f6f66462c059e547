using System.Numerics;

namespace Quorlane.Client.Hub;

/// <summary>The dialog after a defeat that offers to call for help. A "no" costs items, so it asks twice.</summary>
public sealed class DialogRescueRequest : Component, CommonDialog.ICustomCommonDialog
{
    public void OnOpen(CommonDialog.Option opt) => opt.BackKeyCallback = OnButtonClickNo;

    public void OnButtonClickNo()
    {
        // Hide this dialog while the next one asks whether the player accepts the defeat.
        Object.Scale = Vector3.Zero;
        DialogRescueRequestLastConfirm.Open().Done(button =>
        {
            bool acceptsDefeat = button == 0;
            if (!acceptsDefeat)
            {
                Object.Scale = Vector3.One;
                return;
            }
            const int No = 1;
            // The number by which the game core recognises that the answer comes from this dialog.
            const int RescueDialog = 192;
            GameData.AnswerYesNo(false, callSite: RescueDialog);
            Get<CommonDialog>()!.Close(No);
        });
    }
}
