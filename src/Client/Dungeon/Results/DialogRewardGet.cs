/*
 * Shows a message of the mascot and, if Param carries one, a reward with its picture and name.
 * Open plays the sound and hands Param to the dialog, and Fill puts it into the layout.
 */
using Quorlane.Client.Features.Missions;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>The dialog in which the mascot gives the player a reward, or only says something.</summary>
public sealed class DialogRewardGet : DialogContent<DialogRewardGet.Param>
{
    public sealed record Param(KorvoGiftRewardResult? Reward, string DivuMessage);

    public SceneObject RewardSheet { get; set; } = null!;
    public RewardThumbnail Thumbnail { get; set; } = null!;
    public Label RewardName { get; set; } = null!;
    public Label DivuText { get; set; } = null!;

    public static Promise<int> Open(Param param, string message)
    {
        SoundSystem.Instance.PlaySe("SE_SYS_REWARD");
        return Open("System/DialogRewardGet", param, message, CommonDialog.Option.NEWS);
    }

    protected override void Fill(Param param)
    {
        DivuText.Text = param.DivuMessage;
        // Without a reward the sheet is hidden, and its thumbnail and name are left unfilled.
        RewardSheet.Active = param.Reward != null;
        if (param.Reward == null) return;
        Thumbnail.Show(param.Reward);
        // The name is read from the thumbnail, so Show has to come first.
        RewardName.Text = Thumbnail.GetRewardGiftName();
    }
}
