using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.lunet;

// Changes that affect all models at once during a cut-scene or a skill.
public sealed partial class SceneObjectManager
{
    readonly List<CharacterModel> includedFigures = [];
    bool isColorChangeNew;
    bool hasShadowColorChanged;

    /// <summary>Whether a cut-scene is playing. Meanwhile, figures are fully lit, and have no rings or shadows below them.</summary>
    public bool IsCutSceneProduction { get; private set; }

    public void SetAllCutProduction(bool bEnable)
    {
        IsCutSceneProduction = bEnable;
        foreach (var model in GetObjectList<ModelBase>()) model.SetCutProduction(bEnable);
    }

    /// <summary>Tints all models within fSec seconds. Figures are only tinted if BeginProductionAllColorChangeCharacterModel was called.</summary>
    public void AllColorChange(Color color, float fSec)
    {
        ModelBase.AllMultMaterialColorRate.Linear(color, fSec);
        isColorChangeNew = true;
    }

    /// <summary>Lets AllColorChange tint all current figures except those in ignoreList. Without this call, AllColorChange tints no figures.</summary>
    /// <param name="ignoreList">The figures that are not tinted; null to tint no figures at all.</param>
    public void BeginProductionAllColorChangeCharacterModel(IReadOnlyCollection<CharacterModel>? ignoreList)
    {
        includedFigures.Clear();
        if (ignoreList == null) return;
        includedFigures.AddRange(GetCharacterModelList().Except(ignoreList));
        foreach (var character in includedFigures) character.SetAllMultMaterialColorRate(true);
    }

    public void EndProductionAllColorChangeCharacterModel()
    {
        foreach (var character in includedFigures) character.SetAllMultMaterialColorRate(false);
        includedFigures.Clear();
    }

    /// <summary>The colour of the shaded sides of all models in the current dungeon.</summary>
    public Color GlobalShadowColor { get; private set; } = Color.White;

    public void SetGlobalShadowColor(Color color)
    {
        GlobalShadowColor = color;
        hasShadowColorChanged = true;
    }

    void UpdateSharedColor()
    {
        // Tell the models whether their tint changes in this frame. Ask before Tick, because its last step already sets IsMove to false.
        ModelBase.AllMultMaterialColorRateFlag = isColorChangeNew || ModelBase.AllMultMaterialColorRate.IsMove;
        ModelBase.AllMultMaterialColorRate.Tick();
        ModelBase.GhostRenderCount = 0;
        isColorChangeNew = false;
    }

    void TellShadowColor()
    {
        if (!hasShadowColorChanged) return;
        foreach (var frame in updatedObjects) frame.OnUpdateGlobalShadowColor(GlobalShadowColor);
        hasShadowColorChanged = false;
    }
}
