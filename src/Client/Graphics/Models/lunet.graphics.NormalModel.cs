using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.lunet.graphics;

/// <summary>A model that can also flash and shake, and can have a ring and a shadow on the ground.</summary>
public partial class NormalModel : ModelBase
{
    /// <summary>The kinds of marks on the ground below a model.</summary>
    public enum MarkerType { NONE, CIRCLE }

    const float SHAKE_WIDTH = 0.015f;
    /// <summary>The speed of a flash, in sine waves per second. A flash lasts for half a wave.</summary>
    const float FlashSpeed = 2;

    readonly MarkerType markerType;
    readonly GroundMark marker, shadow;
    readonly MoveFloat shakeWidth = new(SHAKE_WIDTH);
    Color addColor = Color.Black, overlayColor = new(0.5f, 0.5f, 0.5f);
    bool isAddColorChanged, isOverlayChanged, isShaking;
    int shakeStep;
    /// <summary>How far the current flash has come, from 0 to 0.5, which is half a sine wave. Negative if the model does not flash.</summary>
    float flashPhase = -1;

    protected NormalModel(int nativeControlId, string path, MarkerType eMarkerType = MarkerType.NONE, bool bOffsetNode = false)
        : base(nativeControlId, path, bOffsetNode)
    {
        markerType = eMarkerType;
        marker = new(this);
        shadow = new(this, sinks: true);
    }

    public static NormalModel CreateFromNative(int nativeControlId, string path, MarkerType eMarkerType) => new(nativeControlId, path, eMarkerType);

    /// <summary>Whether the model keeps its kind of shadow when the player chooses between simple and real shadows.</summary>
    public bool ShadowIgnoreOptionFlag { get; protected init; }

    /// <param name="id">The ring on the ground below the model: 1 for the leader, 2 for other members of the party, 3 for monsters.</param>
    /// <param name="fScaleX">The size of the ring and of the shadow. Both are round, so fScaleY has no effect.</param>
    public void ChangeMarker(int id, float fScaleX, float fScaleY)
    {
        shadow.Scale = new(fScaleX);
        if (markerType == MarkerType.NONE) return;
        string owner = id switch { 1 => "Player", 2 => "Party", 3 => "Monster", _ => "Normal" };
        marker.Change($"{owner}CircleShadow", new(fScaleX));
    }

    public void SetMarkerVisible(bool bEnable) => ShowsMarker = bEnable;
    protected bool ShowsMarker { get; private set; }

    /// <summary>Prepares the simple shadow below the model, for players who have turned real shadows off.</summary>
    protected void SetupCircleShadow(bool bItem) => pendingShadowModel = bItem ? "ItemShadow" : "CircleShadow";
    /// <summary>The name of the simple shadow's model, until the shadow is created on first use.</summary>
    string pendingShadowModel = "";

    public void SetCircleShadow(bool bEnable)
    {
        showsShadow = bEnable;
        if (!bEnable || pendingShadowModel == "") return;
        shadow.Change(pendingShadowModel, shadow.Scale);
        pendingShadowModel = "";
    }
    bool showsShadow;

    public void SetAddColor(Color c)
    {
        addColor = c;
        isAddColorChanged = true;
    }

    /// <summary>Sets the colour that tints the model. Medium grey leaves the model unchanged.</summary>
    public void SetOverlayMaterialConditionColor(Color color)
    {
        overlayColor = color;
        isOverlayChanged = true;
    }

    /// <summary>Lets the model flash once. A running flash is not restarted.</summary>
    public void RequestDamageFlashing() => flashPhase = MathF.Max(flashPhase, 0);

    /// <param name="fShakeTime">Seconds until the shaking has faded away; 0 to shake until <see cref="ClearShake"/> is called.</param>
    public void SetEnableShake(float fShakeWidth, float fShakeTime)
    {
        shakeWidth.Set(fShakeWidth);
        if (fShakeTime > 0) shakeWidth.Linear(0, fShakeTime);
        isShaking = true;
    }

    public void ClearShake() => isShaking = false;

    public override void Update()
    {
        base.Update();
        bool showsMarks = IsVisibled && !IsInCutscene;
        marker.Update(showsMarks && ShowsMarker);
        shadow.Update(showsMarks && showsShadow);
        if (isAddColorChanged) OnUpdateMaterialAddColor(addColor);
        if (isOverlayChanged || flashPhase >= 0) ApplyOverlayColor(AdvanceFlash(overlayColor));
        isAddColorChanged = false;
        isOverlayChanged = false;
    }

    protected virtual void OnUpdateMaterialAddColor(Color color) => SetMaterialValue("_AddColor", color);
    protected virtual void ApplyOverlayColor(Color color) => SetMaterialValue("_Condition", color);

    /// <summary>Moves a shaking model by one step per frame: to the right, to the middle, to the left, to the middle.</summary>
    protected override void UpdateOffsetPosition()
    {
        if (!isShaking)
        {
            OffsetTransformObject!.Position = Vector3.Zero;
            return;
        }
        shakeWidth.Tick();
        shakeStep = (shakeStep + 1) % 4;
        // The steps are middle, right, middle, left.
        float side = shakeStep switch { 1 => 1, 3 => -1, _ => 0 };
        OffsetTransformObject!.Position = OffsetTransformObject.Position with { X = side * shakeWidth.Get() };
    }

    protected override void OnTerminate()
    {
        marker.Destroy();
        shadow.Destroy();
        base.OnTerminate();
    }

    /// <summary>Advances a running flash by one frame, and returns the tint for this frame. Without a flash, returns the given colour.</summary>
    Color AdvanceFlash(Color color)
    {
        const float NoFlash = -1, EndOfFlash = 0.5f;
        if (flashPhase < 0) return color;
        // While flashPhase goes from 0 to 0.5, the tint goes from the normal grey of 0.5 to white and back, in half a sine wave.
        float brightness = MathF.Sin(flashPhase * MathF.Tau) * 0.5f + 0.5f;
        flashPhase += FlashSpeed * Clock.Delta;
        if (flashPhase < EndOfFlash) return color with { R = brightness, G = brightness, B = brightness };
        flashPhase = NoFlash;
        return color;
    }
}
