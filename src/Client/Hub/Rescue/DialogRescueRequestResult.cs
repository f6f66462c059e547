using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Hub;

/// <summary>The dialog that tells the player that the call for rescue was sent, and offers a link to it for friends.</summary>
public sealed class DialogRescueRequestResult : Component
{
    const float FadeTime = 0.5f;

    public static Promise<int> Open()
    {
        Fader.Instance.Fadein(Fader.ColorType.BLACK, FadeTime, FadeConst.Pattern.TOP);
        var option = CommonDialog.Option.NEWS;
        option.PrefabName = "System/DialogRescueRequestResult";
        return CommonDialog.Open(option, Words.Of(DEFEAT_RESULT__RESCUE_REQUEST_DONE_CAPTION) + "\n" + Words.Of(DEFEAT_RESULT__RESCUE_REQUEST_DONE_MESSAGE));
    }

    public void OnButtonClickShare() => Share();

    /// <summary>Copies a text with a link to the clipboard. The link opens the game and shows this call for rescue.</summary>
    public static void Share()
    {
        var call = UiaData.Instance.Player.RescueRequest;
        var difficulty = GroundMapMain.GetDifficultyDisplayInfo(call.GetDungeonDataInfo().Difficulty);
        Clipboard.Text = Words.Of(SNS_RESCUE_REQUEST, ("dungeon0", $"{call.GetDungeonName()}({Words.Of(difficulty.MessageId)})"), ("url_rescue", call.RescueUrl ?? ""));
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(DEFEAT_RESULT__RESCUE_REQUEST_COPIED, ("text", Clipboard.Text)));
    }
}
