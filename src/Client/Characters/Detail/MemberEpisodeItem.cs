using Quorlane.Client.Features.Missions;

namespace Quorlane.Client.Characters;

/// <summary>An episode in the list of somebody's.</summary>
public sealed class MemberEpisodeItem : Component
{
    [NotAuthored] public Action? OnChoose { get; set; }

    public Label Number { get; set; } = null!;
    public Label Title { get; set; } = null!;
    /// <summary>What has to be done for it.</summary>
    public Label Task { get; set; } = null!;
    public SceneObject NewBalloon { get; set; } = null!;
    public SceneObject PlayMark { get; set; } = null!;
    /// <summary>It has something to give.</summary>
    public SceneObject GiftMark { get; set; } = null!;

    public void Choose() => OnChoose?.Invoke();

    public void Set(int number, KorvoMissionStateParameter episode, Action choose)
    {
        OnChoose = choose;
        Number.Text = $"{number}";
        Title.Text = MemberEpisodeWindow.TitleOf(episode);
        Task.Text = GameData.KorvoCharToString(GameData.Instance.GetMissionStateString((int)episode.xid).expla);
        NewBalloon.Active = episode.newIconFlag != 0;
        PlayMark.Active = MissionList.IsAchieved(episode);
        GiftMark.Active = !MissionList.IsReceived(episode);
    }
}
