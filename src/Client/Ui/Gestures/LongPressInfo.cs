using System.Numerics;

namespace Quorlane.Client.Ui.Gestures;

/// <summary>How long the player has pressed on a place of the dungeon, and what will come of it.</summary>
public sealed class LongPressInfo : Component
{
    float nowAmount;

    public Image orderGauge_ { get; set; } = null!;
    public Image moveGauge_ { get; set; } = null!;
    public Image infoGauge_ { get; set; } = null!;

    /// <summary>The share of the time that has passed; 0 while nothing is pressed.</summary>
    public float GetAmount() => nowAmount;

    /// <param name="mode">One of <see cref="KorvoConst.RemotePanelMode"/>, or 0 for none.</param>
    /// <param name="position">Where the finger is. The ring is seen above it.</param>
    public void SetAmount(int mode, float amount, Vector3 position)
    {
        nowAmount = mode == 0 ? 0 : MathF.Max(0, amount);
        Object.Active = nowAmount > 0;
        if (nowAmount == 0) return;
        Show(moveGauge_, mode == KorvoConst.RemotePanelMode.Walk);
        Show(infoGauge_, mode == KorvoConst.RemotePanelMode.Balloon);
        Show(orderGauge_, mode == KorvoConst.RemotePanelMode.OrderParty);
        Object.Position = position;
    }

    void Show(Image gauge, bool isMeant)
    {
        gauge.Object.Parent!.Active = isMeant;
        if (isMeant) gauge.Fill = nowAmount;
    }
}
