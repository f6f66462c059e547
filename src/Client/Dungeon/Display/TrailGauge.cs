namespace Quorlane.Client.Dungeon;

/// <summary>A gauge on which one sees what changes: what is lost stays as a trail that catches up, and what is won shows ahead.</summary>
public sealed class TrailGauge : Component
{
    public const float AnimationTime = 0.3f;

    Tween? change;

    /// <summary>What is there now.</summary>
    public Image hpGauge_ { get; set; } = null!;
    /// <summary>What is lost, and what comes back.</summary>
    public Image damageGauge_ { get; set; } = null!;
    public Image recoveryGauge_ { get; set; } = null!;

    /// <summary>Where it is, or is going.</summary>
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
        Jump(from);
        if (amount == from) return;
        Amount = amount;
        bool isLoss = amount < from;
        (isLoss ? damageGauge_ : recoveryGauge_).Fill = isLoss ? from : amount;
        if (isLoss) hpGauge_.Fill = amount;
        var moving = isLoss ? damageGauge_ : hpGauge_;
        change = Object.Tween(from, amount, AnimationTime, share => moving.Fill = share, Ease.Linear);
    }
}
