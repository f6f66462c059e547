using System.Numerics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

// Gauges and marks over the figures in the dungeon. Each figure has at most one of each kind.
public sealed partial class DungeonMain
{
    readonly Dictionary<(SceneObject Kind, int Model), SceneObject> gauges = [];

    // The templates. Each gauge over a figure is a copy of one of them.
    public SceneObject popupHPGauge_ { get; set; } = null!;
    public SceneObject popupExperienceGauge_ { get; set; } = null!;
    /// <summary>The experience gauge for the tower, where characters have separate levels.</summary>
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
        // Remove gauges that have already destroyed themselves. Otherwise they would keep their figures in memory.
        foreach (var (key, old) in gauges)
            if (!old.IsAlive) gauges.Remove(key);
        return gauges[(kind, model)] = kind.Copy(kind.Parent!);
    }

    /// <param name="model">The figure's number; null to remove the gauges of all figures.</param>
    void Clear(SceneObject kind, int? model = null)
    {
        foreach (var key in gauges.Keys.Where(key => key.Kind == kind && (model ?? key.Model) == key.Model).ToArray())
            if (gauges.Remove(key, out var gauge) && gauge.IsAlive) gauge.Destroy();
    }
}
