using Quorlane.Client.Features.Missions;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>The dialog that shows which rewards the player has won in the run, and for what.</summary>
public sealed class DialogResultReward : DialogContent<DialogResultReward.Param>
{
    public sealed record Param(IReadOnlyList<RunReward> Won);

    /// <summary>The slots for the rewards, one for each reward that a run can bring.</summary>
    public SceneObject[] Places { get; set; } = [];

    public static Promise<int> Open(IEnumerable<RunReward> rewards)
    {
        SoundSystem.Instance.PlaySe("SE_SYS_REWARD");
        return Open("System/DialogResultReward", new([.. rewards.Where(reward => reward.HasNewGift)]),
            Words.Of(MESSAGE_MD_DUNGEON.DUNGEON_RESULT__DIALOG_CLEAR_REWARD), CommonDialog.Option.NEWS);
    }

    protected override void Fill(Param param)
    {
        var won = param.Won;
        for (int i = 0; i < Places.Length; i++)
        {
            Places[i].Active = i < won.Count;
            if (i >= won.Count) continue;
            var icon = Places[i].Part<RewardThumbnail>("RewardThumbnail");
            icon.ShowNumberYellow = won[i].IsDoubled;
            icon.Show(won[i].Gift!);
            Places[i].FindPath("Merit")!.Get<Label>()!.Text = Words.Of(won[i].Title);
            Places[i].FindPath("Name")!.Get<Label>()!.Text = icon.GetRewardGiftName();
        }
    }
}
