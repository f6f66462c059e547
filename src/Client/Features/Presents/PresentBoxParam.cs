using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Presents;

/// <summary>A row in the present box, with a present that the player can take or has received.</summary>
public sealed class PresentBoxParam : Component
{
    /// <summary>The text that says why the player gets the present.</summary>
    public Label reason_ { get; set; } = null!;
    public Label itemName_ { get; set; } = null!;
    public Label TimeText { get; set; } = null!;
    public Label dateTime_ { get; set; } = null!;
    public RewardThumbnail rewardThumbnail_ { get; set; } = null!;
    public AppButton getButton_ { get; set; } = null!;
    public SceneObject stampImage_ { get; set; } = null!;

    /// <param name="receive">Called when the player taps the row or its button.</param>
    public void SetupPresent(UiaCacheInventory.CInventory present, Action receive)
    {
        // Despite its name, ItemValue is the type of the present.
        var type = (SkConst.PRESENT_TYPE)present.ItemValue;
        Show(present.Message, type, present.GetIndex(), present.ItemCount, isReceived: false);
        bool hasTimeLimit = present.ClosedAt > present.CreatedAt;
        TimeText.Text = Words.Of(hasTimeLimit ? PRESENT_BOX_WINDOW__TEXT_TIMELIMIT : PRESENT_BOX_WINDOW__TEXT_NO_LIMIT);
        dateTime_.Text = hasTimeLimit ? TextOfTimeUntil(present.ClosedAt) : "";
        // A tap on the row does the same as a tap on its button.
        UIUtility.SetEventListener(Get<AppButton>()!.Click, receive);
        UIUtility.SetEventListener(getButton_.Click, receive);
    }

    static string TextOfTimeUntil(DateTime end) => new XString.ID(MISSION_PARAM_PERIOD_TIMESPAN).Get().WithFutureTimeEx(end).GetString();

    public void SetupHistory(UiaPlayer.CPresentReceivedHistory.CRecord present)
    {
        Show(present.Message, present.GetPresentType(), (uint)present.GetIndex(), present.ItemCount, isReceived: true);
        TimeText.Text = Words.Of(PRESENT_BOX_WINDOW__TEXT_GET_TIME);
        dateTime_.Text = Words.Of(MISSION_PARAM_PERIOD_DATETIME, ("yy", present.ReceivedAt.Year), ("mm", present.ReceivedAt.Month), ("dd", present.ReceivedAt.Day));
    }

    void Show(string? message, SkConst.PRESENT_TYPE type, uint index, int count, bool isReceived)
    {
        reason_.Text = message ?? "";
        itemName_.Text = rewardThumbnail_.ShowPresent(type, index, count);
        stampImage_.Active = isReceived;
        getButton_.Object.Active = !isReceived;
        Get<AppButton>()!.Enabled = !isReceived;
    }
}
