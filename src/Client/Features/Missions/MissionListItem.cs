using System.Numerics;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Missions;

/// <summary>A row in the list of missions: what to do, and the reward.</summary>
public sealed class MissionListItem : Component, IUpdate
{
    const int ButtonDelay = 3;
    static readonly Vector3 offScreen = new(2000, 0, 0);

    Vector3 buttonPos;
    int framesUntilButton;

    /// <summary>The name of the mission.</summary>
    public Label reason_ { get; set; } = null!;
    /// <summary>What the player has to do for the mission.</summary>
    public Label detail_ { get; set; } = null!;
    public Label itemName_ { get; set; } = null!;
    public Label dateTime_ { get; set; } = null!;
    public SceneObject stampImage_ { get; set; } = null!;
    public Image backImage_ { get; set; } = null!;
    public AppButton getButton_ { get; set; } = null!;
    public RewardThumbnail rewardThumbnail_ { get; set; } = null!;
    public SceneObject newBaloon_ { get; set; } = null!;

    public void Setup(KorvoMissionStateParameter mission)
    {
        bool isReceived = MissionList.IsReceived(mission);
        bool isAchieved = MissionList.IsAchieved(mission);
        bool isDone = isReceived || isAchieved;
        // Despite their names, reason_ shows the name of the mission, and dateTime_ shows the progress.
        reason_.Text = GameData.KorvoCharToString(mission.caption);
        reason_.Color = Theme.Color("paper").WithAlpha(isReceived ? 0.5f : 1);
        detail_.Text = GameData.KorvoCharToString(GameData.Instance.GetMissionStateString((int)mission.xid).expla);
        rewardThumbnail_.Show(MissionRewards.RewardOf(mission), isReceived);
        itemName_.Text = rewardThumbnail_.GetRewardGiftName();
        backImage_.Color = Theme.Color(isDone ? "mission-done" : "mission-open");
        dateTime_.Text = MissionImageWindowParam.ProgressOf(mission);
        dateTime_.Color = Theme.Color(isDone ? "amber" : "white");
        stampImage_.Active = isDone;
        getButton_.Object.Active = !isReceived;
        getButton_.Interactable = isAchieved;
        newBaloon_.Active = mission.newIconFlag != 0;
        // Hide the button for a few frames. The row may show another mission now, and a second tap would take its reward.
        framesUntilButton = ButtonDelay;
        getButton_.Object.Position = offScreen;
    }

    /// <summary>Shows the button now. After a change of the mission, it is hidden for a few frames.</summary>
    public void CancelButtonBusy()
    {
        framesUntilButton = 0;
        getButton_.Object.Position = buttonPos;
    }

    public void Update()
    {
        if (framesUntilButton == 0) return;
        framesUntilButton--;
        if (framesUntilButton == 0) CancelButtonBusy();
    }

    protected override void OnCreate() => buttonPos = getButton_.Object.Position;
}
