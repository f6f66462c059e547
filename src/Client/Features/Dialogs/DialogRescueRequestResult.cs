/*
 * Fades the screen in from black and opens a notice made of a caption and a message, joined by a
 * line break.
 */
using Quorlane.Client.Graphics;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Features.Dialogs;

/// <summary>After the run: others know now that a party waits for them.</summary>
public static class DialogRescueRequestResult
{
    const float FadeTime = 0.5f;

    public static Promise<int> Open()
    {
        // The fade is not awaited, so the dialog is requested at once and not half a second later.
        Fader.Instance.Fadein(Fader.ColorType.BLACK, FadeTime, FadeConst.Pattern.TOP);
        return CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(DEFEAT_RESULT__RESCUE_REQUEST_DONE_CAPTION) + "\n" + Words.Of(DEFEAT_RESULT__RESCUE_REQUEST_DONE_MESSAGE));
    }
}
