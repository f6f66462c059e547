using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

/// <summary>A gauge over a model in the dungeon, which usually shows a change for a moment and then disappears.</summary>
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
