using System.Numerics;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Features.Dialogs;

/// <summary>The party has fallen: shall others be asked to come? Who declines is asked once more, as that costs something.</summary>
public sealed class DialogRescueRequest : Component, CommonDialog.ICustomCommonDialog
{
    public sealed class Param
    {
        public required KorvoAskRescueRequestMenuParameter param { get; init; }
    }

    public void OnOpen(CommonDialog.Option opt) => opt.BackKeyCallback = OnButtonClickNo;

    /// <summary>Does not show yet what would be lost.</summary>
    [Pending]
    public void OnButtonClickNo()
    {
        Object.Scale = Vector3.Zero;
        var question = Words.Of(DEFEAT_RESULT__DEFEAT_CAPTION) + "\n" + Words.Of(DEFEAT_RESULT__DEFEAT_MESSAGE);
        CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, question).Done(button =>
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
