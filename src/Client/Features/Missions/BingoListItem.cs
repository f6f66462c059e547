/*
 * Fills one pooled reward row from a mission: BingoPresentDialog calls Setup for a row it has just
 * taken from its pool, and Setup writes to all the row's parts, so nothing remains from a mission
 * shown before.
 */
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Missions;

/// <summary>A row in the list of rewards for the lines of a bingo card.</summary>
public sealed class BingoListItem : Component
{
    public Label caption_ { get; set; } = null!;
    public Label itemName_ { get; set; } = null!;
    public Image backImage_ { get; set; } = null!;
    public RewardThumbnail rewardThumbnail_ { get; set; } = null!;
    public SceneObject acquisitionText_ { get; set; } = null!;

    public void Setup(KorvoMissionStateParameter mission)
    {
        bool isEarned = MissionList.IsAchieved(mission) || MissionList.IsReceived(mission);
        caption_.Text = GameData.KorvoCharToString(mission.caption);
        rewardThumbnail_.Show(MissionRewards.RewardOf(mission), MissionList.IsReceived(mission));
        // The name is read from the thumbnail, so Show must run first.
        itemName_.Text = rewardThumbnail_.GetRewardGiftName();
        backImage_.Color = Theme.Color(isEarned ? "bingo-earned" : "mission-open");
        acquisitionText_.Active = isEarned;
    }
}
