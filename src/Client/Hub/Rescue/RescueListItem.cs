using Quorlane.Client.Features.Friends;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>A row in the list of calls for rescue. It shows the player who calls, the dungeon, and the reward for helping.</summary>
public sealed class RescueListItem : Component
{
    Action? onHelp;

    public Label DungeonNameText { get; set; } = null!;
    public Label RewardText { get; set; } = null!;
    public Label StartFloorText { get; set; } = null!;
    public Label DeadFloorText { get; set; } = null!;
    public Label LevelText { get; set; } = null!;
    public Label LimitTimeText { get; set; } = null!;
    public AppButton RescueButton { get; set; } = null!;
    public Label AreaNumberText { get; set; } = null!;
    public Image AreaTerrainImage { get; set; } = null!;
    public FriendListItem2 FriendListItem { get; set; } = null!;
    public SceneObject BoostMark { get; set; } = null!;
    public DifficultyPlate DifficultyPanel { get; set; } = null!;

    /// <summary>Whether an event now raises the reward for helping.</summary>
    public static bool BoostEnabled { get; set; }

    public void OnHelpClick() => onHelp?.Invoke();

    public void SetRescueCall(UiaCacheRescueCall.CRescueCall call, Action help)
    {
        onHelp = help;
        var request = call.RescueRequest;
        var dungeon = request.GetDungeonDataInfo();
        var area = request.GetAreaDataInfo();
        Object.Name = $"RescueListItem:{request.RescueId}";
        DungeonNameText.Text = request.GetDungeonName();
        LevelText.Text = $"{request.Difficulty}";
        StartFloorText.Text = $"{request.StartFloorIndex}";
        DeadFloorText.Text = $"{request.DeadFloorIndex}";
        RewardText.Text = $"{request.GetRewardPoint():N0}";
        LimitTimeText.Text = PresentationUtil.DateTimeToSpanString(request.ExpiredAt, PresentationUtil.SpanStringType.None);
        // FillNumber is the number of the area; 0 if it has none. Sort[1] is the number of the dungeon in this area.
        AreaNumberText.Text = area.FillNumber != 0 ? $"{area.FillNumber}-{dungeon.Sort[1]}" : $"{dungeon.Sort[1]}";
        AreaTerrainImage.Sprite = IconManager.GetUiICon($"Ui_Icon_ItemAreaIcon_{dungeon.TerrainIndex}");
        DifficultyPanel.Show(dungeon.Difficulty, isOneOfSeveral: !area.IsEvent);
        BoostMark.Active = BoostEnabled;
        RescueButton.Object.Part<Label>("Text").Text = Words.Of(MAP_RESCUE_LIST__BUTTON_RESQUE_EXECUTION);
        FriendListItem.SetUser(call.OtherPlayer);
    }
}
