using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.lunet.graphics;

// What becomes of a model where no light falls.
public partial class NormalModel
{
    /// <summary>What becomes of it in the dark: nothing, it fades, or it is not seen at all.</summary>
    public enum SpotDependentType { NONE, COLOR, COLOR_AND_VISIBLE_OFF }

    SpotDependentType spot = SpotDependentType.COLOR_AND_VISIBLE_OFF, spotBefore = SpotDependentType.COLOR_AND_VISIBLE_OFF;
    float darkness, darknessBefore, spotDecayLength;
    bool isDarknessAsked = true;

    protected bool IsCutProduction { get; private set; }

    public void SetSpotDependent(SpotDependentType eType)
    {
        spotBefore = spot;
        spot = eType;
        isDarknessAsked = true;
        SpotVisibleOffMode = eType == SpotDependentType.COLOR_AND_VISIBLE_OFF;
    }

    public void ReturnSpotDependent() => SetSpotDependent(spotBefore);

    /// <summary>For what somebody else carries.</summary>
    public void CopySpotDependent(NormalModel model) => SetSpotDependent(model.spot);

    /// <summary>Large figures are seen from farther away.</summary>
    public void SetSpotDecayCorrectionLength(float fLength) => spotDecayLength = fLength;

    /// <summary>It is as bright as it is here.</summary>
    protected internal virtual Vector3 GetSpotCalcPosition() => TransformObject.WorldPosition;

    /// <summary>In a cut-scene everybody is seen in full light, and nothing lies on the ground.</summary>
    public override void SetCutProduction(bool bCutEnable)
    {
        IsCutProduction = bCutEnable;
        isDarknessAsked = true;
    }

    protected override bool OnUpdateMaterialSpotColor(ref bool bSpotDependent, ref float fOutRate)
    {
        bool isAsked = isDarknessAsked;
        isDarknessAsked = false;
        bool isChanged = SpotView.Utility_UpdateCalcMaterialSpotColor(GetSpotCalcPosition(), spotDecayLength, !IsCutProduction, ref darkness, ref darknessBefore);
        bSpotDependent = spot != SpotDependentType.NONE;
        fOutRate = darkness;
        return isChanged || isAsked;
    }
}
