using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.lunet;

// What concerns all models at once while a story or a skill is staged.
public sealed partial class SceneObjectManager
{
    readonly List<CharacterModel> aProductionAllColorChangeList_ = [];
    bool m_bAllColorRateFirstTouch;
    bool m_bGlobalShadowColorDirtyFlag;

    /// <summary>A cut-scene is on: nobody is dark, and nothing lies below anybody.</summary>
    public bool IsCutSceneProduction { get; private set; }

    public void SetAllCutProduction(bool bEnable)
    {
        IsCutSceneProduction = bEnable;
        foreach (var model in GetObjectList<ModelBase>()) model.SetCutProduction(bEnable);
    }

    /// <summary>Colours everything that takes part; black hides it.</summary>
    public void AllColorChange(Color color, float fSec)
    {
        ModelBase.AllMultMaterialColorRate.Linear(color, fSec);
        m_bAllColorRateFirstTouch = true;
    }

    /// <summary>From now on only those who are not named here take part.</summary>
    public void BeginProductionAllColorChangeCharacterModel(IReadOnlyCollection<CharacterModel>? ignoreList)
    {
        aProductionAllColorChangeList_.Clear();
        if (ignoreList == null) return;
        aProductionAllColorChangeList_.AddRange(GetCharacterModelList().Except(ignoreList));
        foreach (var character in aProductionAllColorChangeList_) character.SetAllMultMaterialColorRate(true);
    }

    public void EndProductionAllColorChangeCharacterModel()
    {
        foreach (var character in aProductionAllColorChangeList_) character.SetAllMultMaterialColorRate(false);
        aProductionAllColorChangeList_.Clear();
    }

    /// <summary>Tints the shaded sides of everybody in this place.</summary>
    public Color GlobalShadowColor { get; private set; } = Color.White;

    public void SetGlobalShadowColor(Color color)
    {
        GlobalShadowColor = color;
        m_bGlobalShadowColorDirtyFlag = true;
    }

    void UpdateSharedColor()
    {
        // Asked before the colour moves on, so that its last step still counts.
        ModelBase.AllMultMaterialColorRateFlag = m_bAllColorRateFirstTouch || ModelBase.AllMultMaterialColorRate.IsMove;
        ModelBase.AllMultMaterialColorRate.Tick();
        ModelBase.GhostRenderCount = 0;
        m_bAllColorRateFirstTouch = false;
    }

    void TellShadowColor()
    {
        if (!m_bGlobalShadowColorDirtyFlag) return;
        foreach (var frame in aTempUpdateList_) frame.OnUpdateGlobalShadowColor(GlobalShadowColor);
        m_bGlobalShadowColorDirtyFlag = false;
    }
}
