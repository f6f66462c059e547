using System.Numerics;
using Quorlane.Client.lunet.graphics;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

// Gauges over figures. Each figure has at most one of each kind.
public sealed partial class DungeonMain
{
    readonly Dictionary<(SceneObject Kind, int Model), DungeonPopupHPGaugeManager> gauges = [];

    // What they are copied from.
    public SceneObject popupHPGauge_ { get; set; } = null!;
    public SceneObject popupExperienceGauge_ { get; set; } = null!;
    public SceneObject bossHPGauge_ { get; set; } = null!;

    public void CreatePopupHPGauge(float from, float to, Vector3 position, ModelBase model) =>
        GaugeOf(popupHPGauge_, model.NativeControlId).SetAmount(from, to, model, stay: false);
    public void ClearPopupHPGauge() => Clear(popupHPGauge_);

    public void CreatePopupExperienceGauge(float from, float to, bool stay, Vector3 position, int type, ModelBase model) =>
        GaugeOf(popupExperienceGauge_, model.NativeControlId).SetAmount(from, to, model, stay);
    public void ClearPopupExperienceGauge(ModelBase? model) => Clear(popupExperienceGauge_, model?.NativeControlId);

    public void ShowBossHPGauge(int controlId, int hp, int maxHp, int damage, int effect, Vector3 position, ModelBase model, int[] pins)
    {
        if (maxHp <= 0) return;
        var gauge = GaugeOf(bossHPGauge_, controlId);
        gauge.Get<DungeonBossHPGaugeManager>()!.SetPins(pins, maxHp);
        gauge.SetAmount((float)hp / maxHp, (float)(hp - damage) / maxHp, model, stay: true);
    }

    public void HideBossHPGauge(int controlId) => Clear(bossHPGauge_, controlId);

    /// <summary>Belongs to the gauge of its life, and is shown from the first blow on.</summary>
    public void ShowBossOverDriveGauge(int controlId, int hp, int maxHp, int damage, int effect, int restTurn, Vector3 position, ModelBase model)
    {
        if (maxHp > 0 && gauges.TryGetValue((bossHPGauge_, controlId), out var gauge) && gauge.IsAlive)
            gauge.Get<DungeonBossHPGaugeManager>()!.SetAmountOverDrive((float)(hp - damage) / maxHp, restTurn);
    }

    DungeonPopupHPGaugeManager GaugeOf(SceneObject kind, int model)
    {
        if (gauges.TryGetValue((kind, model), out var gauge) && gauge.IsAlive) return gauge;
        var copy = kind.Copy(kind.Parent!);
        copy.Active = true;
        return gauges[(kind, model)] = copy.Get<DungeonPopupHPGaugeManager>()!;
    }

    /// <param name="model">None for all.</param>
    void Clear(SceneObject kind, int? model = null)
    {
        foreach (var key in gauges.Keys.Where(key => key.Kind == kind && (model ?? key.Model) == key.Model).ToArray())
            if (gauges.Remove(key, out var gauge) && gauge.IsAlive) gauge.Object.Destroy();
    }
}
