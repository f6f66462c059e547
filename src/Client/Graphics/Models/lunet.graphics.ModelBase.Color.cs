using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.lunet.graphics;

// The colour of a model, which the game core, skills, story scenes and darkness can change.
public abstract partial class ModelBase
{
    const float GhostAlpha = 0.5f;
    /// <summary>How much of its brightness a model loses in full darkness, from 0 to 1.</summary>
    const float DarkLoss = 0.75f;

    readonly ShaderValues materialValues = new();
    Vector4 baseColor = Vector4.One, colorRate = Vector4.One;
    GraphicsSystem.LayerId defaultLayer, layer;
    bool isGhost, isGhostForbidden, isHiddenInBlackWorld, isClear, isColorChanged = true;
    float occlusionAlpha = 1;

    /// <summary>The colour by which the colours of models are multiplied while a skill or a story scene darkens the world.</summary>
    public static MoveColor AllMultMaterialColorRate { get; } = new();
    /// <summary>Whether <see cref="AllMultMaterialColorRate"/> is changing in this frame.</summary>
    public static bool AllMultMaterialColorRateFlag { get; set; }

    /// <summary>The number of half-transparent models ("ghosts") in the current frame. Also counts ghosts that a cut-scene makes opaque.</summary>
    public static int GhostRenderCount { get; set; }

    /// <summary>Whether <see cref="AllMultMaterialColorRate"/> also applies to this model.</summary>
    public bool EffectiveAllMultMaterialColorRate { get; protected set; } = true;

    // Shorter names for the three properties with "AllMultMaterialColorRate".
    static MoveColor ColorOfWorld => AllMultMaterialColorRate;
    static bool IsColorOfWorldChanging => AllMultMaterialColorRateFlag;
    bool IsDarkenedWithWorld => EffectiveAllMultMaterialColorRate;

    /// <summary>Whether the model is invisible because it is in the dark.</summary>
    public bool IsSpotVisibleOff { get; private set; }
    protected bool SpotVisibleOffMode { get; set; } = true;

    public void SetMaterialBaseColor(float r, float g, float b, float a, bool bForce = false) => Set(ref baseColor, new(r, g, b, a));
    public void SetMaterialColorRate(Color color) => Set(ref colorRate, color.Vector);
    public Color GetMaterialColorRate() => Color.FromVector(colorRate);
    public void SetGhostBlend(bool bGhost) => Set(ref isGhost, bGhost);
    public void SetForceGhostBlendOff(bool bOff) => Set(ref isGhostForbidden, bOff);
    public void SetDefaultLayerId(GraphicsSystem.LayerId layerId) => Set(ref defaultLayer, layerId);

    /// <summary>Makes the model transparent, so that a figure behind it can be seen. It becomes solid again by itself, within a second.</summary>
    public void SetOcclusionAlpha(float fAlpha) => Set(ref occlusionAlpha, fAlpha);

    public virtual void SetAllMultMaterialColorRate(bool bEnable)
    {
        isColorChanged |= bEnable != EffectiveAllMultMaterialColorRate;
        EffectiveAllMultMaterialColorRate = bEnable;
    }

    /// <summary>Overridden by models that react to darkness. Sets both parameters, and returns whether the colour of the model must be updated.</summary>
    /// <param name="bSpotDependent">Whether the model becomes darker in the dark.</param>
    /// <param name="fOutRate">The darkness, from 0 in the light to 1 in full darkness.</param>
    protected virtual bool OnUpdateMaterialSpotColor(ref bool bSpotDependent, ref float fOutRate) => false;

    /// <summary>Called when the model changes between solid, transparent and ghost.</summary>
    protected virtual void OnMaterialShaderChange(GraphicsSystem.LayerId layerId) { }
    protected virtual void OnUpdateShaderMaterialVisibleColor(Color color) => SetMaterialValue("_Visible", color);

    /// <summary>Sets a shader parameter for all materials of the model.</summary>
    protected void SetMaterialValue(string value, Color color) => materialValues.Set(value, color);
    protected void SetMaterialValue(string value, Vector4 numbers) => materialValues.Set(value, numbers);
    protected void SetMaterialValue(string value, Texture picture) => materialValues.Set(value, picture);

    /// <summary>Gives an attached object the same colours and layer as the model, also when they change later.</summary>
    protected void AddAttachment(SceneObject attachment)
    {
        foreach (var renderer in attachment.GetBelow<WorldRenderer>())
        {
            renderer.Overrides = materialValues;
            renderer.Object.Layer = (int)layer;
            renderers.Add(renderer);
        }
        // Let the model choose the shaders of the new renderers. They depend on the layer, because transparent models have their own layers.
        OnMaterialShaderChange(layer);
    }

    /// <summary>Destroys an object that was attached to the model.</summary>
    protected void RemoveAttachment(SceneObject attachment)
    {
        attachment.Destroy();
        renderers.RemoveAll(renderer => !renderer.IsAlive);
    }

    /// <summary>Changes a value that the colour of the model depends on.</summary>
    void Set<T>(ref T value, T newValue) where T : struct
    {
        isColorChanged |= !value.Equals(newValue);
        value = newValue;
    }

    void UpdateColor()
    {
        bool isAnyColorChanged = isColorChanged || IsColorOfWorldChanging;
        // Hide the model while a skill or a story scene turns the whole world black.
        if (isAnyColorChanged) SetReasonToHide(ref isHiddenInBlackWorld, IsDarkenedWithWorld && ColorOfWorld.IsBlack);
        // Models that react to darkness set these two values in the next call. All others keep the values for full light.
        bool becomesDarkerInDark = false;
        float darkness = 0;
        bool isDarknessChanged = OnUpdateMaterialSpotColor(ref becomesDarkerInDark, ref darkness);
        if (isDarknessChanged) HideInFullDarkness(darkness);
        if (isDarknessChanged || isAnyColorChanged) ApplyColor(becomesDarkerInDark ? darkness : 0);
        // Make the model solid again, step by step, if it became transparent to show a figure behind it.
        if (occlusionAlpha < 1) Set(ref occlusionAlpha, MathF.Min(occlusionAlpha + Clock.Delta, 1));
    }

    void HideInFullDarkness(float darkness)
    {
        bool isHidden = SpotVisibleOffMode && darkness == 1;
        isVisibleChanged |= IsSpotVisibleOff != isHidden;
        IsSpotVisibleOff = isHidden;
    }

    /// <param name="darknessAround">How dark it is around the model, from 0 to 1; 0 for models that do not react to darkness.</param>
    void ApplyColor(float darknessAround)
    {
        isColorChanged = false;
        bool isDrawnAsGhost = isGhost && !isGhostForbidden;
        var color = FindColorInLight(isDrawnAsGhost);
        var transparentLayer = isDrawnAsGhost ? GraphicsSystem.LayerId.GHOST_BLEND_MESH : GraphicsSystem.LayerId.BLEND_MESH;
        bool isSolid = color.W == 1;
        SetLayer(isSolid ? defaultLayer : transparentLayer);
        // Make the model darker and more transparent in the dark. Do this after SetLayer, because the layer depends on the opacity in full light.
        color *= 1 - DarkLoss * darknessAround;
        // W is the opacity.
        bool isFullyTransparent = color.W == 0;
        SetReasonToHide(ref isClear, isFullyTransparent);
        OnUpdateShaderMaterialVisibleColor(Color.FromVector(color));
    }

    Vector4 FindColorInLight(bool isDrawnAsGhost)
    {
        var color = baseColor * colorRate;
        if (IsDarkenedWithWorld) color *= ColorOfWorld.Get().Vector;
        // W is the opacity.
        if (isDrawnAsGhost && color.W != 0) color.W = GhostAlpha;
        color.W *= occlusionAlpha;
        return color;
    }

    /// <summary>Sets or clears one of the flags that each make the model invisible.</summary>
    void SetReasonToHide(ref bool reason, bool isHidden)
    {
        isVisibleChanged |= reason != isHidden;
        reason = isHidden;
    }

    void SetLayer(GraphicsSystem.LayerId newLayer)
    {
        if (newLayer == layer) return;
        layer = newLayer;
        foreach (var renderer in renderers) renderer.Object.Layer = (int)newLayer;
        OnMaterialShaderChange(newLayer);
    }
}
