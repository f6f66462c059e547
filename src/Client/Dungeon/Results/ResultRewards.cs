using Quorlane.Client.Features.Missions;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>The rewards that the player can win in the dungeon. Those that were won in this run are highlighted one after the other.</summary>
public sealed class ResultRewards : Component
{
    const float PopTime = 0.3f;

    RunReward[] rewards = [];

    public SceneObject[] Places { get; set; } = [];

    public void Prepare(RunReward[] allRewards, dg.dungeon.DataInfo dungeon)
    {
        rewards = allRewards;
        for (int i = 0; i < Places.Length; i++)
        {
            var slot = Places[i];
            var reward = rewards[i];
            var icon = slot.Part<RewardThumbnail>("RewardThumbnail");
            slot.Part<Label>("Text").Text = Words.Of(reward.Title);
            slot.Part("FinishedMark").Active = false;
            icon.ShowDisable = !reward.IsNew;
            icon.ShowNumberYellow = reward.IsDoubled;
            ShowReward(icon, reward, dungeon);
            bool hasReward = icon.Object.Active;
            slot.Part("NoReward").Active = !hasReward;
            slot.Part("Missed").Active = reward.IsMissed && hasReward;
        }
    }

    /// <summary>Shows what the player has won. If that is nothing, shows what the dungeon offers.</summary>
    static void ShowReward(RewardThumbnail icon, RunReward reward, dg.dungeon.DataInfo dungeon)
    {
        if (reward.Gift != null)
        {
            icon.Show(reward.Gift, isDim: !reward.IsNew);
            return;
        }
        // The player got nothing for this achievement. Show what the dungeon offers for it.
        var offered = dungeon.Reward(reward.Kind);
        if (offered == null)
        {
            icon.Object.Active = false;
            return;
        }
        // If the reward is premium currency, show its amount. "Magic" and "Vestrel" both stand for this currency.
        if (offered.magicCount != 0) icon.Vestrel = offered.magicCount;
        else icon.Reward = offered;
    }

    public async Routine MarkWonRewards(ResultPace pace)
    {
        for (int i = 0; i < Places.Length; i++)
        {
            if (rewards[i].IsOld) Places[i].Part("FinishedMark").Active = true;
            if (!rewards[i].IsNew) continue;
            Places[i].Part("New").Active = true;
            Places[i].PunchScale(0.2f, PopTime);
            SoundSystem.Instance.PlaySe("SE_SYS_RESULT_ITEM_GET");
            await pace.WaitSeconds(PopTime);
        }
    }
}
