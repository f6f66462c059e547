using System.Numerics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

// Gauges and marks over the models in the dungeon. Each model has at most one of each kind.
public sealed partial class DungeonMain
{
    readonly Dictionary<(SceneObject Template, int ModelId), SceneObject> gauges = [];

    // The templates. Each gauge over a model is a copy of one of them.
    public SceneObject popupHPGauge_ { get; set; } = null!;
    public SceneObject popupExperienceGauge_ { get; set; } = null!;
    /// <summary>The experience gauge that is shown in the tower ("Babel") instead of the usual one.</summary>
    public SceneObject popupBabelGauge_ { get; set; } = null!;
    public SceneObject bossHPGauge_ { get; set; } = null!;

    public void CreatePopupHPGauge(float from, float to, Vector3 position, ModelBase model) => ShowPopupGauge(popupHPGauge_, from, to, model, stay: false);
    public void ClearPopupHPGauge() => RemoveGauges(popupHPGauge_);

    public void CreatePopupExperienceGauge(float from, float to, bool stay, Vector3 position, int type, ModelBase model) =>
        ShowPopupGauge(type == 0 ? popupExperienceGauge_ : popupBabelGauge_, from, to, model, stay);

    public void ClearPopupExperienceGauge(ModelBase? model)
    {
        RemoveGauges(popupExperienceGauge_, model?.NativeControlId);
        RemoveGauges(popupBabelGauge_, model?.NativeControlId);
    }

    public void ShowBossHPGauge(int controlId, int hp, int maxHp, int damage, int effect, Vector3 position, ModelBase model, int[] pins)
    {
        if (maxHp > 0) getBossGauge(controlId).SetAmount(hp, maxHp, damage, pins, model);
    }

    public void HideBossHPGauge(int controlId) => RemoveGauges(bossHPGauge_, controlId);

    public void ShowBossOverDriveGauge(int controlId, int hp, int maxHp, int damage, int effect, int restTurn, Vector3 position, ModelBase model)
    {
        if (maxHp > 0) getBossGauge(controlId).SetAmountOverDrive(hp, maxHp, damage, (DungeonBossHPGaugeManager.EffectType)effect, restTurn, model);
    }

    DungeonBossHPGaugeManager getBossGauge(int id) => GetOrCreateGauge(bossHPGauge_, id).Get<DungeonBossHPGaugeManager>()!;

    void ShowPopupGauge(SceneObject template, float from, float to, ModelBase model, bool stay) =>
        GetOrCreateGauge(template, model.NativeControlId).Get<DungeonPopupHPGaugeManager>()!.SetAmount(from, to, model, stay);

    SceneObject GetOrCreateGauge(SceneObject template, int modelId)
    {
        if (gauges.TryGetValue((template, modelId), out var gauge) && gauge.IsAlive) return gauge;
        // Remove destroyed gauges from the dictionary. Otherwise they would stay in memory together with their models.
        foreach (var (key, old) in gauges)
            if (!old.IsAlive) gauges.Remove(key);
        gauge = template.Copy(template.Parent!);
        gauges[(template, modelId)] = gauge;
        return gauge;
    }

    /// <param name="modelId">The id of the model whose gauge is removed; null to remove the gauges of all models.</param>
    void RemoveGauges(SceneObject template, int? modelId = null)
    {
        var removed = gauges.Where(entry => entry.Key.Template == template && (modelId == null || entry.Key.ModelId == modelId)).ToArray();
        foreach (var (key, gauge) in removed)
        {
            gauges.Remove(key);
            if (gauge.IsAlive) gauge.Destroy();
        }
    }
}
