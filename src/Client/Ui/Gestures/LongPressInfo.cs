using System.Numerics;

namespace Quorlane.Client.Ui.Gestures;

/// <summary>The ring that fills during a long press on the floor of a dungeon. A sign in the ring shows what happens when it is full.</summary>
public sealed class LongPressInfo : Component
{
    float nowAmount;

    public Image orderGauge_ { get; set; } = null!;
    public Image moveGauge_ { get; set; } = null!;
    public Image infoGauge_ { get; set; } = null!;

    /// <summary>Returns which part of the time for a long press has passed, from 0 to 1; 0 while the player presses nothing.</summary>
    public float GetAmount() => nowAmount;

    /// <param name="mode">What the long press does when the ring is full: one of <see cref="KorvoConst.RemotePanelMode"/>; 0 hides the ring.</param>
    /// <param name="position">The position of the finger. The ring is drawn above it.</param>
    public void SetAmount(int mode, float amount, Vector3 position)
    {
        bool isHidden = mode == 0 || amount <= 0;
        nowAmount = isHidden ? 0 : amount;
        Object.Active = !isHidden;
        if (isHidden) return;
        Show(moveGauge_, mode == KorvoConst.RemotePanelMode.Walk);
        Show(infoGauge_, mode == KorvoConst.RemotePanelMode.Balloon);
        Show(orderGauge_, mode == KorvoConst.RemotePanelMode.OrderParty);
        Object.Position = position;
    }

    void Show(Image gauge, bool isShown)
    {
        gauge.Object.Parent!.Active = isShown;
        if (isShown) gauge.Fill = nowAmount;
    }
}
