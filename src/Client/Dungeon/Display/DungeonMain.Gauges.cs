using System.Numerics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

// Gauges and marks over figures. Each figure has at most one of each kind.
public sealed partial class DungeonMain
{
    readonly Dictionary<(SceneObject Kind, int Model), SceneObject> gauges = [];

    // What they are copied from.
    public SceneObject popupHPGauge_ { get; set; } = null!;
    public SceneObject popupExperienceGauge_ { get; set; } = null!;
    /// <summary>In the tower levels are its own, and so is the gauge's look.</summary>
    public SceneObject popupBabelGauge_ { get; set; } = null!;
    public SceneObject bossHPGauge_ { get; set; } = null!;

    public void CreatePopupHPGauge(float from, float to, Vector3 position, ModelBase model) => Pop(popupHPGauge_, from, to, model, stay: false);
    public void ClearPopupHPGauge() => Clear(popupHPGauge_);

    public void CreatePopupExperienceGauge(float from, float to, bool stay, Vector3 position, int type, ModelBase model) =>
        Pop(type == 0 ? popupExperienceGauge_ : popupBabelGauge_, from, to, model, stay);

    public void ClearPopupExperienceGauge(ModelBase? model)
    {
        Clear(popupExperienceGauge_, model?.NativeControlId);
        Clear(popupBabelGauge_, model?.NativeControlId);
    }

    public void ShowBossHPGauge(int controlId, int hp, int maxHp, int damage, int effect, Vector3 position, ModelBase model, int[] pins)
    {
        if (maxHp > 0) getBossGauge(controlId).SetAmount(hp, maxHp, damage, pins, model);
    }

    public void HideBossHPGauge(int controlId) => Clear(bossHPGauge_, controlId);

    public void ShowBossOverDriveGauge(int controlId, int hp, int maxHp, int damage, int effect, int restTurn, Vector3 position, ModelBase model)
    {
        if (maxHp > 0) getBossGauge(controlId).SetAmountOverDrive(hp, maxHp, damage, (DungeonBossHPGaugeManager.EffectType)effect, restTurn, model);
    }

    DungeonBossHPGaugeManager getBossGauge(int id) => GaugeOf(bossHPGauge_, id).Get<DungeonBossHPGaugeManager>()!;

    void Pop(SceneObject kind, float from, float to, ModelBase model, bool stay) =>
        GaugeOf(kind, model.NativeControlId).Get<DungeonPopupHPGaugeManager>()!.SetAmount(from, to, model, stay);

    SceneObject GaugeOf(SceneObject kind, int model)
    {
        if (gauges.TryGetValue((kind, model), out var gauge) && gauge.IsAlive) return gauge;
        // Those that went by themselves would keep hold of their figures, and of all that belongs to these.
        foreach (var (key, old) in gauges)
            if (!old.IsAlive) gauges.Remove(key);
        return gauges[(kind, model)] = kind.Copy(kind.Parent!);
    }

    /// <param name="model">None for all.</param>
    void Clear(SceneObject kind, int? model = null)
    {
        foreach (var key in gauges.Keys.Where(key => key.Kind == kind && (model ?? key.Model) == key.Model).ToArray())
            if (gauges.Remove(key, out var gauge) && gauge.IsAlive) gauge.Destroy();
    }
}
