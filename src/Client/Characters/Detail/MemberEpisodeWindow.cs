using Quorlane.Client.Features.Missions;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The window that offers to play an episode or, if it is locked, to go to its dungeon.</summary>
public sealed class MemberEpisodeWindow : Modal<bool>
{
    public Label Title { get; set; } = null!;
    public Label Text { get; set; } = null!;
    /// <summary>A text about the episode, or what the player must do before he can play it.</summary>
    public Label Detail { get; set; } = null!;
    public SceneObject Reward { get; set; } = null!;
    public RewardThumbnail RewardIcon { get; set; } = null!;
    public Label RewardText { get; set; } = null!;
    public SceneObject PlayButton { get; set; } = null!;
    public SceneObject ChallengeButton { get; set; } = null!;

    protected override bool BackAnswer => false;

    /// <param name="number">The number of the episode in the character's list, starting at 1.</param>
    public static Promise<bool> Open(int number, KorvoMissionStateParameter episode) =>
        Open<MemberEpisodeWindow>("menu/memberEpisodeWindow", window => window.Show(number, episode));

    public static string TitleOf(KorvoMissionStateParameter episode) => GameData.Instance.GetStoryText(GameData.Instance.ConvertKorvoString(episode.dramaAsciiTextId), "TITLE");

    public void Agree() => Close(true);

    void Show(int number, KorvoMissionStateParameter episode)
    {
        bool isAchieved = MissionList.IsAchieved(episode);
        var texts = GameData.Instance.GetMissionStateString((int)episode.xid);
        Title.Text = Words.Of(MISSION_CATEGORY_EPISODE_STR) + number;
        Text.Text = TitleOf(episode);
        // "divu" is a text about the episode. "expla" says what the player must do before he can play it.
        Detail.Text = GameData.KorvoCharToString(isAchieved ? texts.divu : texts.expla);
        PlayButton.Active = isAchieved;
        ChallengeButton.Active = !isAchieved;
        Reward.Active = !MissionList.IsReceived(episode);
        var reward = MissionRewards.RewardOf(episode);
        RewardIcon.Show(reward);
        RewardText.Text = MissionRewards.TextOf(reward);
    }
}
