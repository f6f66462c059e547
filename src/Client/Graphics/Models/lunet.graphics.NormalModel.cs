using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.lunet.graphics;

/// <summary>A model that can flash, shake and stand on a ring or a shadow. Nearly everything that a player sees in the world is one.</summary>
public partial class NormalModel : ModelBase
{
    /// <summary>What lies on the ground below it.</summary>
    public enum MarkerType { NONE, CIRCLE }

    const float SHAKE_WIDTH = 0.015f;
    /// <summary>Flashes a second, each half a wave long.</summary>
    const float FlashSpeed = 2;

    readonly MarkerType m_eMarkerType;
    readonly GroundMark marker, shadow;
    readonly MoveFloat shakeWidth = new(SHAKE_WIDTH);
    Color addColor = Color.Black, overlayColor = new(0.5f, 0.5f, 0.5f);
    bool isAddColorChanged, isOverlayChanged, bShake_;
    int shakeStep;
    float flash = -1;

    protected NormalModel(int nativeControlId, string path, MarkerType eMarkerType = MarkerType.NONE, bool bOffsetNode = false)
        : base(nativeControlId, path, bOffsetNode)
    {
        m_eMarkerType = eMarkerType;
        marker = new(this);
        shadow = new(this, sinks: true);
    }

    public static NormalModel CreateFromNative(int nativeControlId, string path, MarkerType eMarkerType) => new(nativeControlId, path, eMarkerType);

    /// <summary>The player's choice between shadows does not concern it.</summary>
    public bool ShadowIgnoreOptionFlag { get; protected init; }

    /// <param name="id">1 for the player, 2 for the party, 3 for monsters.</param>
    /// <param name="fScaleX">Its size; a ring is as deep as it is wide.</param>
    public void ChangeMarker(int id, float fScaleX, float fScaleY)
    {
        shadow.Scale = new(fScaleX);
        if (m_eMarkerType == MarkerType.NONE) return;
        string whose = id switch { 1 => "Player", 2 => "Party", 3 => "Monster", _ => "Normal" };
        marker.Change($"{whose}CircleShadow", new(fScaleX));
    }

    public void SetMarkerVisible(bool bEnable) => ShowsMarker = bEnable;
    protected bool ShowsMarker { get; private set; }

    /// <summary>Lays a plain dark spot below it, for pictures without real shadows.</summary>
    protected void SetupCircleShadow(bool bItem) => shadowToCome = bItem ? "ItemShadow" : "CircleShadow";
    string shadowToCome = "";

    public void SetCircleShadow(bool bEnable)
    {
        showsShadow = bEnable;
        if (!bEnable || shadowToCome == "") return;
        shadow.Change(shadowToCome, shadow.Scale);
        shadowToCome = "";
    }
    bool showsShadow;

    public void SetAddColor(Color c)
    {
        addColor = c;
        isAddColorChanged = true;
    }

    /// <summary>A middle grey leaves its own colours as they are.</summary>
    public void SetOverlayMaterialConditionColor(Color color)
    {
        overlayColor = color;
        isOverlayChanged = true;
    }

    /// <summary>One that is on already is not begun anew.</summary>
    public void RequestDamageFlashing() => flash = MathF.Max(flash, 0);

    /// <param name="fShakeTime">Seconds until it has faded; with 0 it goes on until it is cleared.</param>
    public void SetEnableShake(float fShakeWidth, float fShakeTime)
    {
        shakeWidth.Set(fShakeWidth);
        if (fShakeTime > 0) shakeWidth.Linear(0, fShakeTime);
        bShake_ = true;
    }

    public void ClearShake() => bShake_ = false;

    public override void Update()
    {
        base.Update();
        bool onGround = IsVisibled && !IsCutProduction;
        marker.Update(onGround && ShowsMarker);
        shadow.Update(onGround && showsShadow);
        if (isAddColorChanged) OnUpdateMaterialAddColor(addColor);
        if (isOverlayChanged || flash >= 0) OnUpdateMaterialConditionColor(Flash(overlayColor));
        isAddColorChanged = isOverlayChanged = false;
    }

    protected virtual void OnUpdateMaterialAddColor(Color color) => SetLook("_AddColor", color);
    protected virtual void OnUpdateMaterialConditionColor(Color color) => SetLook("_Condition", color);

    /// <summary>To the right, back, to the left, and back.</summary>
    protected override void UpdateOffsetPosition()
    {
        if (bShake_) shakeWidth.Tick();
        float side = bShake_ ? (++shakeStep & 3) switch { 1 => 1, 3 => -1, _ => 0 } : 0;
        OffsetTransformObject!.Position = bShake_ ? OffsetTransformObject.Position with { X = side * shakeWidth.Get() } : Vector3.Zero;
    }

    protected override void OnTerminate()
    {
        marker.Destroy();
        shadow.Destroy();
        base.OnTerminate();
    }

    /// <summary>Brightens and comes back once.</summary>
    Color Flash(Color color)
    {
        if (flash < 0) return color;
        float bright = MathF.Sin(flash * MathF.Tau) * 0.5f + 0.5f;
        flash += FlashSpeed * Clock.Delta;
        if (flash < 0.5f) return color with { R = bright, G = bright, B = bright };
        flash = -1;
        isOverlayChanged = true;
        return color;
    }
}
