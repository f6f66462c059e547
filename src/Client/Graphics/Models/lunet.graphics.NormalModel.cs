using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.lunet.graphics;

/// <summary>A model from a file, which can move, shake and flash.</summary>
public class NormalModel : ModelBase
{
    /// <summary>What lies on the ground below it.</summary>
    public enum MarkerType { NONE, CIRCLE }

    /// <summary>What becomes of it in the dark: nothing, it fades, or it is not seen at all.</summary>
    public enum SpotDependentType { NONE, COLOR, COLOR_AND_VISIBLE_OFF }

    const float FlashTime = 0.2f;
    static readonly Color flashColor = new(0.9f, 0.25f, 0.2f, 0);

    readonly SceneObject body;
    readonly MarkerType markerType;
    readonly MoveColor flash = new(Color.Clear);
    Color addColor = Color.Clear;
    float shakeWidth, shakeSec, shakeRest;
    readonly GroundMark marker;
    SpotDependentType spot = SpotDependentType.COLOR_AND_VISIBLE_OFF, spotBefore = SpotDependentType.COLOR_AND_VISIBLE_OFF;
    float darkness, darknessBefore, spotDecayLength;

    protected NormalModel(int nativeControlId, string path, MarkerType markerType = MarkerType.NONE)
        : base(nativeControlId, path[(path.LastIndexOf('/') + 1)..])
    {
        this.markerType = markerType;
        marker = new(this);
        body = Models.Create(path, Root);
        Player = body.Add<ClipPlayer>();
    }

    protected ClipPlayer Player { get; }

    public void SetAddColor(Color color)
    {
        addColor = color;
        SetLook("_AddColor", color);
    }

    public void SetOverlayMaterialConditionColor(Color color) => SetLook("_Condition", color);
    public void RequestDamageFlashing()
    {
        flash.Set(flashColor);
        flash.Linear(Color.Clear, FlashTime);
    }

    /// <param name="fSec">It weakens until then; with 0 it goes on.</param>
    public void SetEnableShake(float fWidth, float fSec) => (shakeWidth, shakeSec, shakeRest) = (fWidth, fSec, fSec);

    public void ClearShake()
    {
        shakeWidth = 0;
        body.Position = Vector3.Zero;
    }

    /// <param name="id">1 for the player, 2 for the party, 3 for monsters.</param>
    public void ChangeMarker(int id, float fScaleX, float fScaleY)
    {
        if (markerType == MarkerType.NONE) return;
        string name = id switch { 1 => "Player", 2 => "Party", 3 => "Monster", _ => "Normal" };
        marker.Change(name + "CircleShadow", new(fScaleX));
    }

    public void SetMarkerVisible(bool bVisible) => ShowsMarker = bVisible;
    protected bool ShowsMarker { get; private set; }

    public void SetSpotDependent(SpotDependentType eType) => (spotBefore, spot) = (spot, eType);
    public void ReturnSpotDependent() => SetSpotDependent(spotBefore);

    /// <summary>Large figures are seen from farther away.</summary>
    protected void SetSpotDecayCorrectionLength(float fLength) => spotDecayLength = fLength;

    /// <summary>It is as bright as it is here.</summary>
    protected virtual Vector3 GetSpotCalcPosition() => Root.WorldPosition;

    protected override float UpdateDarkness(out bool hides)
    {
        SpotView.Utility_UpdateCalcMaterialSpotColor(GetSpotCalcPosition(), spotDecayLength, true, ref darkness, ref darknessBefore);
        hides = spot == SpotDependentType.COLOR_AND_VISIBLE_OFF;
        return spot == SpotDependentType.NONE ? 0 : darkness;
    }

    public override void Update()
    {
        base.Update();
        if (flash.IsMove)
        {
            flash.Tick();
            SetLook("_AddColor", Color.FromVector(addColor.Vector + flash.Get().Vector));
        }
        if (shakeWidth != 0) Shake();
        marker.Update(ShowsMarker);
    }

    protected override void OnTerminate()
    {
        marker.Destroy();
        base.OnTerminate();
    }

    void Shake()
    {
        if (shakeSec > 0 && (shakeRest -= Clock.Delta) <= 0)
        {
            ClearShake();
            return;
        }
        float width = shakeSec > 0 ? shakeWidth * shakeRest / shakeSec : shakeWidth;
        body.Position = new(body.Position.X > 0 ? -width : width, 0, 0);
    }
}
