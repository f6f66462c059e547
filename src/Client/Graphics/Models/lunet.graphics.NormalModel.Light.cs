using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.lunet.graphics;

// The brightness and visibility of a model in the dark parts of a floor.
public partial class NormalModel
{
    /// <summary>What happens to a model in the dark: nothing, it becomes darker, or it also becomes invisible.</summary>
    public enum SpotDependentType { NONE, COLOR, COLOR_AND_VISIBLE_OFF }

    SpotDependentType darkReaction = SpotDependentType.COLOR_AND_VISIBLE_OFF, previousDarkReaction = SpotDependentType.COLOR_AND_VISIBLE_OFF;
    float darkness, previousDarkness, extraSight;
    /// <summary>Whether the colour must be updated even if the darkness is the same.</summary>
    bool mustUpdate = true;

    protected bool IsInCutscene { get; private set; }

    public void SetSpotDependent(SpotDependentType eType)
    {
        previousDarkReaction = darkReaction;
        darkReaction = eType;
        mustUpdate = true;
        SpotVisibleOffMode = eType == SpotDependentType.COLOR_AND_VISIBLE_OFF;
    }

    public void ReturnSpotDependent() => SetSpotDependent(previousDarkReaction);

    /// <summary>Lets this model react to darkness like another model, such as the figure that carries it.</summary>
    public void CopySpotDependent(NormalModel model) => SetSpotDependent(model.darkReaction);

    /// <summary>Sets how much farther away the model can be seen in the dark than others, in metres. Large figures have a value above 0.</summary>
    public void SetSpotDecayCorrectionLength(float fLength) => extraSight = fLength;

    /// <summary>Returns the position that decides whether the model is in the dark. By default, this is the model's own position.</summary>
    protected internal virtual Vector3 GetSpotCalcPosition() => TransformObject.WorldPosition;

    /// <summary>Called when a cut-scene begins or ends. In between, the model is fully lit, and has no ring or shadow below it.</summary>
    public override void SetCutProduction(bool bCutEnable)
    {
        IsInCutscene = bCutEnable;
        mustUpdate = true;
    }

    protected override bool OnUpdateMaterialSpotColor(ref bool bSpotDependent, ref float fOutRate)
    {
        bool isDarknessChanged = MeasureDarkness();
        bool mustUpdateColor = isDarknessChanged || mustUpdate;
        mustUpdate = false;
        // Tell the caller whether the model reacts to darkness, and how dark it is around the model.
        bSpotDependent = darkReaction != SpotDependentType.NONE;
        fOutRate = darkness;
        return mustUpdateColor;
    }

    /// <summary>Calculates how dark it is around the model, and returns whether this has changed.</summary>
    bool MeasureDarkness()
    {
        // During a cut-scene, the model counts as lit, wherever it stands.
        bool canBeDark = !IsInCutscene;
        return SpotView.Utility_UpdateCalcMaterialSpotColor(GetSpotCalcPosition(), extraSight, canBeDark, ref darkness, ref previousDarkness);
    }
}
