using Quorlane.Client.Features.Missions;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>The rewards that the player can win in the dungeon. Those that were won in this run are highlighted one after the other.</summary>
public sealed class ResultRewards : Component
{
    const float PopTime = 0.3f;

    Winning[] winnings = [];

    public SceneObject[] Places { get; set; } = [];

    public void Prepare(Winning[] all, dg.dungeon.DataInfo dungeon)
    {
        winnings = all;
        for (int i = 0; i < Places.Length; i++)
        {
            var place = Places[i];
            var winning = winnings[i];
            var icon = place.Part<RewardThumbnail>("RewardThumbnail");
            place.Part<Label>("Text").Text = Words.Of(winning.Title);
            place.Part("FinishedMark").Active = false;
            icon.ShowDisable = !winning.IsNew;
            icon.ShowNumberYellow = winning.IsDoubled;
            if (winning.Gift != null) icon.Show(winning.Gift, isDim: !winning.IsNew);
            else if (dungeon.Reward(winning.Kind) is { } reward)
            {
                if (reward.magicCount != 0) icon.Vestrel = reward.magicCount;
                else icon.Reward = reward;
            }
            else icon.Object.Active = false;
            place.Part("NoReward").Active = !icon.Object.Active;
            place.Part("Missed").Active = winning.IsMissed && icon.Object.Active;
        }
    }

    public async Routine ShowWon(ResultPace pace)
    {
        for (int i = 0; i < Places.Length; i++)
        {
            if (winnings[i].IsOld) Places[i].Part("FinishedMark").Active = true;
            if (!winnings[i].IsNew) continue;
            Places[i].Part("New").Active = true;
            Places[i].PunchScale(0.2f, PopTime);
            SoundSystem.Instance.PlaySe("SE_SYS_RESULT_ITEM_GET");
            await pace.Beat(PopTime);
        }
    }
}
