using Quorlane.Client.Features.Missions;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>What the player has won by the run, and for which merit.</summary>
public sealed class DialogResultReward : DialogContent<DialogResultReward.Param>
{
    public sealed record Param(IReadOnlyList<Winning> Won);

    /// <summary>As many as there are merits.</summary>
    public SceneObject[] Places { get; set; } = [];

    public static Promise<int> Open(IEnumerable<Winning> winnings)
    {
        SoundSystem.Instance.PlaySe("SE_SYS_REWARD");
        return Open("System/DialogResultReward", new([.. winnings.Where(winning => winning is { IsNew: true, Gift: not null })]),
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
