using Quorlane.Client.Features.Missions;

namespace Quorlane.Client.Characters;

/// <summary>A row for one episode of a character.</summary>
public sealed class MemberEpisodeItem : Component
{
    [NotAuthored] public Action? OnChoose { get; set; }

    public Label Number { get; set; } = null!;
    public Label Title { get; set; } = null!;
    /// <summary>The text that says what the player must do before he can play the episode.</summary>
    public Label Task { get; set; } = null!;
    public SceneObject NewBalloon { get; set; } = null!;
    public SceneObject PlayMark { get; set; } = null!;
    /// <summary>A mark that is visible until the player has received the reward for the episode.</summary>
    public SceneObject GiftMark { get; set; } = null!;

    public void Choose() => OnChoose?.Invoke();

    public void Set(int number, KorvoMissionStateParameter episode, Action choose)
    {
        OnChoose = choose;
        Number.Text = $"{number}";
        Title.Text = MemberEpisodeWindow.TitleOf(episode);
        // "expla" says what the player must do before he can play the episode.
        Task.Text = GameData.KorvoCharToString(GameData.Instance.GetMissionStateString((int)episode.xid).expla);
        NewBalloon.Active = episode.newIconFlag != 0;
        PlayMark.Active = MissionList.IsAchieved(episode);
        GiftMark.Active = !MissionList.IsReceived(episode);
    }
}
