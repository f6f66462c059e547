using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.lunet.graphics;

// One colour comes of what the game core wants, a staged story, ghosts, the dark, and whom it would hide.
public abstract partial class ModelBase
{
    const float GhostAlpha = 0.5f;
    /// <summary>How much of its colour a model loses in the dark.</summary>
    const float DarkLoss = 0.75f;

    readonly ShaderValues look = new();
    Vector4 baseColor = Vector4.One, colorRate = Vector4.One;
    GraphicsSystem.LayerId defaultLayer, layer;
    bool m_bGhostBlend, m_bGhostBlendForceOff, isBlack, isClear, isColorChanged = true;
    float m_fOcclusionAlpha = 1;

    /// <summary>Colours all models that take part, while a skill or a story is staged.</summary>
    public static MoveColor AllMultMaterialColorRate { get; } = new();
    public static bool AllMultMaterialColorRateFlag { get; set; }

    /// <summary>How many ghosts there are in this picture.</summary>
    public static int GhostRenderCount { get; set; }

    /// <summary>The colour of all counts for this one, too.</summary>
    public bool EffectiveAllMultMaterialColorRate { get; protected set; } = true;

    /// <summary>The dark may hide it, and does.</summary>
    public bool IsSpotVisibleOff { get; private set; }
    protected bool SpotVisibleOffMode { get; set; } = true;

    public void SetMaterialBaseColor(float r, float g, float b, float a, bool bForce = false) => Set(ref baseColor, new(r, g, b, a));
    public void SetMaterialColorRate(Color color) => Set(ref colorRate, color.Vector);
    public Color GetMaterialColorRate() => Color.FromVector(colorRate);
    public void SetGhostBlend(bool bGhost) => Set(ref m_bGhostBlend, bGhost);
    public void SetForceGhostBlendOff(bool bOff) => Set(ref m_bGhostBlendForceOff, bOff);
    public void SetDefaultLayerId(GraphicsSystem.LayerId layerId) => Set(ref defaultLayer, layerId);

    /// <summary>Lets somebody behind it be seen. It comes back by itself within a second.</summary>
    public void SetOcclusionAlpha(float fAlpha) => Set(ref m_fOcclusionAlpha, fAlpha);

    public virtual void SetAllMultMaterialColorRate(bool bEnable)
    {
        isColorChanged |= bEnable != EffectiveAllMultMaterialColorRate;
        EffectiveAllMultMaterialColorRate = bEnable;
    }

    /// <summary>How dark it is around it.</summary>
    /// <param name="bSpotDependent">It loses colour there.</param>
    /// <param name="fOutRate">1 in the full dark.</param>
    /// <returns>It has changed.</returns>
    protected virtual bool OnUpdateMaterialSpotColor(ref bool bSpotDependent, ref float fOutRate) => false;

    /// <summary>It changes between solid, see-through and ghost.</summary>
    protected virtual void OnMaterialShaderChange(GraphicsSystem.LayerId layerId) { }
    protected virtual void OnUpdateShaderMaterialVisibleColor(Color color) => SetLook("_Visible", color);

    /// <summary>Gives a value to all of its surfaces.</summary>
    protected void SetLook(string value, Color color) => look.Set(value, color);
    protected void SetLook(string value, Vector4 numbers) => look.Set(value, numbers);
    protected void SetLook(string value, Texture picture) => look.Set(value, picture);

    /// <summary>Something that hangs on it looks the same from now on.</summary>
    protected void TakeAlong(SceneObject thing)
    {
        foreach (var renderer in thing.GetBelow<WorldRenderer>())
        {
            renderer.Overrides = look;
            renderer.Object.Layer = (int)layer;
            m_aRenderer.Add(renderer);
        }
        OnMaterialShaderChange(layer);
    }

    /// <summary>Ends something that hung on it.</summary>
    protected void LetGo(SceneObject thing)
    {
        thing.Destroy();
        m_aRenderer.RemoveAll(renderer => !renderer.IsAlive);
    }

    void Set<T>(ref T value, T next) where T : struct
    {
        isColorChanged |= !value.Equals(next);
        value = next;
    }

    void UpdateColor()
    {
        bool isShared = EffectiveAllMultMaterialColorRate, isSpotDependent = false;
        float dark = 1;
        if (AllMultMaterialColorRateFlag || isColorChanged) Hide(ref isBlack, isShared && AllMultMaterialColorRate.IsBlack);
        bool spotChanged = OnUpdateMaterialSpotColor(ref isSpotDependent, ref dark);
        if (spotChanged)
        {
            // Whom the dark may no longer hide comes back at once.
            bool isHidden = SpotVisibleOffMode && dark == 1;
            isVisibleChanged |= IsSpotVisibleOff != isHidden;
            IsSpotVisibleOff = isHidden;
        }
        if (spotChanged || isColorChanged || AllMultMaterialColorRateFlag)
        {
            isColorChanged = false;
            var color = baseColor * colorRate;
            if (isShared) color *= AllMultMaterialColorRate.Get().Vector;
            bool isGhost = m_bGhostBlend && !m_bGhostBlendForceOff;
            if (isGhost && color.W != 0) color.W = GhostAlpha;
            color.W *= m_fOcclusionAlpha;
            SetLayer(color.W == 1 ? defaultLayer : isGhost ? GraphicsSystem.LayerId.GHOST_BLEND_MESH : GraphicsSystem.LayerId.BLEND_MESH);
            if (isSpotDependent) color *= 1 - DarkLoss * dark;
            Hide(ref isClear, color.W == 0);
            OnUpdateShaderMaterialVisibleColor(Color.FromVector(color));
        }
        if (m_fOcclusionAlpha < 1) Set(ref m_fOcclusionAlpha, MathF.Min(m_fOcclusionAlpha + Clock.Delta, 1));
    }

    void Hide(ref bool reason, bool hides)
    {
        isVisibleChanged |= reason != hides;
        reason = hides;
    }

    void SetLayer(GraphicsSystem.LayerId next)
    {
        if (next == layer) return;
        layer = next;
        foreach (var renderer in m_aRenderer) renderer.Object.Layer = (int)next;
        OnMaterialShaderChange(next);
    }
}
