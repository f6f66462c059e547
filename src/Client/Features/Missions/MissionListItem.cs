using System.Numerics;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Missions;

/// <summary>A row in the list of missions: what to do, and the reward.</summary>
public sealed class MissionListItem : Component, IUpdate
{
    const int FramesAside = 3;

    Vector3 buttonPos;
    int buttonDelay;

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
        reason_.Text = GameData.KorvoCharToString(mission.caption);
        reason_.Color = Theme.Color("paper").WithAlpha(isReceived ? 0.5f : 1);
        detail_.Text = GameData.KorvoCharToString(GameData.Instance.GetMissionStateString((int)mission.xid).expla);
        rewardThumbnail_.Show(MissionRewards.RewardOf(mission), isReceived);
        itemName_.Text = rewardThumbnail_.GetRewardGiftName();
        backImage_.Color = Theme.Color(isReceived || isAchieved ? "mission-done" : "mission-open");
        dateTime_.Text = MissionImageWindowParam.ProgressOf(mission);
        dateTime_.Color = Theme.Color(isReceived || isAchieved ? "amber" : "white");
        stampImage_.Active = isReceived || isAchieved;
        getButton_.Object.Active = !isReceived;
        getButton_.Interactable = isAchieved;
        newBaloon_.Active = mission.newIconFlag != 0;
        // Move the button off the screen for a few frames. The row may show another mission now, and a second tap would take its reward too.
        buttonDelay = FramesAside;
        getButton_.Object.Position = new(2000, 0, 0);
    }

    /// <summary>Moves the button back to its place at once.</summary>
    public void CancelButtonBusy()
    {
        buttonDelay = 0;
        getButton_.Object.Position = buttonPos;
    }

    public void Update()
    {
        if (buttonDelay > 0 && --buttonDelay == 0) CancelButtonBusy();
    }

    protected override void OnCreate() => buttonPos = getButton_.Object.Position;
}
