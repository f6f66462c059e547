using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

/// <summary>A gauge over somebody in the world. It shows how much was lost or won, and then goes away unless it is to stay.</summary>
public sealed class DungeonPopupHPGaugeManager : Component
{
    const float LifeTime = 1;

    public void SetAmount(float src_amount, float dst_amount, ModelBase target, bool stay)
    {
        var gauge = Get<TrailGauge>()!;
        gauge.Jump(src_amount);
        gauge.GoTo(dst_amount);
        Get<OverModel>()!.Show(target, stay ? null : TrailGauge.AnimationTime + LifeTime);
    }
}
