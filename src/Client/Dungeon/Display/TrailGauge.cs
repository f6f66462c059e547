namespace Quorlane.Client.Dungeon;

/// <summary>A gauge that makes changes visible: it still shows a lost part for a moment, and a gained part in advance.</summary>
public sealed class TrailGauge : Component
{
    public const float AnimationTime = 0.3f;

    Tween? change;

    /// <summary>The bar for the present value.</summary>
    public Image hpGauge_ { get; set; } = null!;
    /// <summary>Shows the part that was just lost. <see cref="recoveryGauge_"/> shows the part that was just gained.</summary>
    public Image damageGauge_ { get; set; } = null!;
    public Image recoveryGauge_ { get; set; } = null!;

    /// <summary>The value that the gauge shows, or is moving to, from 0 to 1.</summary>
    [NotAuthored] public float Amount { get; private set; } = 1;

    public void Jump(float amount)
    {
        change?.Stop();
        Amount = amount;
        hpGauge_.Fill = amount;
        damageGauge_.Fill = 0;
        recoveryGauge_.Fill = 0;
    }

    public void GoTo(float amount)
    {
        float from = Amount;
        // If an animation is still running, jump to its final value. The new animation begins there.
        Jump(from);
        if (amount == from) return;
        Amount = amount;
        bool isLoss = amount < from;
        if (isLoss)
        {
            damageGauge_.Fill = from;
            hpGauge_.Fill = amount;
        }
        else recoveryGauge_.Fill = amount;
        var movingBar = isLoss ? damageGauge_ : hpGauge_;
        change = Object.Tween(from, amount, AnimationTime, share => movingBar.Fill = share, Ease.Linear);
    }
}
