using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

/// <summary>
/// The life gauge over a boss. When the life falls to a mark on the gauge, the boss goes into overdrive. During overdrive, a second gauge shows how much damage
/// is still needed to stun the boss.
/// </summary>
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

    /// <param name="overdriveMarks">The life points at which the boss goes into overdrive, one value for each mark; 0 hides the mark.</param>
    public void SetAmount(int hp, int maxhp, int damage, int[] overdriveMarks, ModelBase target)
    {
        float width = HpGaugeObj.Object.Rect!.Size.X;
        foreach (var (index, mark) in kusabiOverDrive.Index())
        {
            mark.Active = index < overdriveMarks.Length && overdriveMarks[index] > 0;
            if (!mark.Active) continue;
            float partOfLife = (float)overdriveMarks[index] / maxhp;
            // Positions are relative to the middle of the gauge.
            mark.Position = new((partOfLife - 0.5f) * width, mark.Position.Y, 0);
        }
        HpGaugeObj.Object.FadeTo(1, 0);
        OdGaugeObj.Object.Active = false;
        ShowDamage(HpGaugeObj, hp, maxhp, damage, target);
    }

    /// <param name="rest_turn">How many rounds are left until the boss uses its strongest skill. The party prevents this by emptying the second gauge.</param>
    public void SetAmountOverDrive(int hp, int maxhp, int damage, EffectType effect, int rest_turn, ModelBase target)
    {
        HpGaugeObj.Object.FadeTo(Dimmed, 0);
        OdGaugeObj.Object.Active = true;
        OverDriveRestTurn.Text = $"{rest_turn}";
        ShowDamage(OdGaugeObj, hp, maxhp, damage, target);
        if (rest_turn != shownRestTurn) OverDriveRestTurn.Get<Animator>()!.Play("OverDrive_Gauge");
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
