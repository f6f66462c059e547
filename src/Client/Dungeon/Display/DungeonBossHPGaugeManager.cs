using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

/// <summary>The life gauge over a boss. During overdrive, a second gauge shows how much damage is needed to stun the boss.</summary>
public sealed class DungeonBossHPGaugeManager : Component
{
    public enum EffectType { None, Damage, Break, Full, Activate }

    const float LifeTime = 1, Dimmed = 0.5f;

    int shownRestTurn = -1;

    public TrailGauge HpGaugeObj { get; set; } = null!;
    public TrailGauge OdGaugeObj { get; set; } = null!;
    public SceneObject[] kusabiOverDrive { get; set; } = [];
    public Label OverDriveRestTurn { get; set; } = null!;
    /// <summary>One particle effect for each <see cref="EffectType"/> except None.</summary>
    public Particles[] effectParticle { get; set; } = [];

    // Clearer names for the members above, which the layout fills.
    TrailGauge LifeGauge => HpGaugeObj;
    TrailGauge OverdriveGauge => OdGaugeObj;
    SceneObject[] MarksOnLifeGauge => kusabiOverDrive;
    Label RoundsLeftText => OverDriveRestTurn;

    /// <summary>Shows on the life gauge how much life a boss loses. During overdrive, <see cref="SetAmountOverDrive"/> is called instead.</summary>
    /// <param name="overdriveLives">The amounts of life at which the boss goes into overdrive. The gauge has a mark at each of them, but none for 0.</param>
    public void SetAmount(int hp, int maxhp, int damage, int[] overdriveLives, ModelBase target)
    {
        float gaugeWidth = LifeGauge.Object.Rect!.Size.X;
        foreach (var (index, mark) in MarksOnLifeGauge.Index())
        {
            int lifeAtMark = overdriveLives.ElementAtOrDefault(index);
            mark.Active = lifeAtMark > 0;
            if (!mark.Active) continue;
            float partOfLife = (float)lifeAtMark / maxhp;
            // Positions are relative to the middle of the gauge.
            mark.Position = new((partOfLife - 0.5f) * gaugeWidth, mark.Position.Y, 0);
        }
        LifeGauge.Object.FadeTo(1, seconds: 0);
        OverdriveGauge.Object.Active = false;
        ShowDamage(LifeGauge, hp, maxhp, damage, target);
    }

    /// <summary>Shows on the overdrive gauge how much damage is still needed to stun a boss in overdrive.</summary>
    /// <param name="rest_turn">How many rounds are left until the boss uses its strongest skill.</param>
    public void SetAmountOverDrive(int hp, int maxhp, int damage, EffectType effect, int rest_turn, ModelBase target)
    {
        LifeGauge.Object.FadeTo(Dimmed, seconds: 0);
        OverdriveGauge.Object.Active = true;
        RoundsLeftText.Text = $"{rest_turn}";
        // Here, "hp" is not the life of the boss, but the damage that is still needed to stun it.
        ShowDamage(OverdriveGauge, points: hp, maxPoints: maxhp, damage, target);
        if (rest_turn != shownRestTurn) RoundsLeftText.Get<Animator>()!.Play("OverDrive_Gauge");
        shownRestTurn = rest_turn;
        foreach (var particles in effectParticle) particles.Clear();
        // There are no particles for the first value, which is None.
        int particleIndex = (int)effect - 1;
        if (effect != EffectType.None && particleIndex < effectParticle.Length) effectParticle[particleIndex].Play();
    }

    void ShowDamage(TrailGauge gauge, int points, int maxPoints, int damage, ModelBase target)
    {
        Get<OverModel>()!.Show(target, TrailGauge.AnimationTime + LifeTime);
        gauge.Jump((float)points / maxPoints);
        gauge.GoTo((float)(points - damage) / maxPoints);
    }
}
