using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

/// <summary>Shows the player's stamina, and the time until the next point of stamina.</summary>
public sealed class HeaderStamina : HeaderRow
{
    /// <summary>The height of the row without the countdown.</summary>
    const float Height = 46;
    /// <summary>The additional height that the countdown needs.</summary>
    const float CountdownHeight = 16;

    (int Now, int Max) shown = (-1, 0);

    /// <summary>The visible countdown: seconds until the next point of stamina; 0 while stamina is full.</summary>
    int countdown;

    public Label MainText { get; set; } = null!;
    public Label RecoveryText { get; set; } = null!;

    public override void Refresh()
    {
        var stamina = UiaData.Instance.Player.Stamina;
        var value = (Now: stamina.GetCurrent(), stamina.Max);
        if (value != shown) MainText.Text = $"{value.Now}/{value.Max}";
        shown = value;
        ShowCountdown(value.Now >= value.Max ? 0 : stamina.GetStaminaUpSec());
    }

    void ShowCountdown(int secondsLeft)
    {
        if (secondsLeft == countdown) return;
        countdown = secondsLeft;
        Object.Rect!.Size = Object.Rect.Size with { Y = secondsLeft == 0 ? Height : Height + CountdownHeight };
        RecoveryText.Text = secondsLeft == 0 ? "" : $"{SkUtil.ToMMSS(secondsLeft)}/{SkUtil.ToMMSS(UiaPlayer.CStamina._RecvSec())}";
    }
}
