using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.lunet.graphics;

/// <summary>A model in the world: it stands on an object of its own, which the game core moves.</summary>
public abstract class ModelBase : Frame
{
    /// <summary>Used while nobody shows numbers.</summary>
    const float PopupHeight = 0.5f;
    const float GhostAlpha = 0.5f;
    /// <summary>How much of its color a model loses in the dark.</summary>
    const float DarkLoss = 0.75f;

    Vector4 baseColor = Vector4.One, shownColor = Vector4.One;
    bool isVisible = true, isGhost;

    protected ModelBase(int nativeControlId, string name) : base(nativeControlId) => Root = new(name, SceneObjectManager.Instance.Root);

    public SceneObject Root { get; }

    /// <summary>Colours that all of its surfaces take over.</summary>
    protected ShaderValues Look { get; } = new();

    /// <summary>Also what is visible can be too dark to be seen.</summary>
    public void SetVisible(bool bVisible, bool bForce)
    {
        isVisible = bVisible;
        UpdateVisible();
    }

    public void SetPosition(float x, float y, float z) => Root.Position = new(x, y, z);
    public void SetRotate(float x, float y, float z) => Root.Angles = new(x, y, z);
    public virtual void SetScale(float x, float y, float z) => Root.Scale = new(x, y, z);
    public void SetMaterialBaseColor(float r, float g, float b, float a, bool bForce) => baseColor = new(r, g, b, a);
    public void SetGhostBlend(bool bGhost) => isGhost = bGhost;

    /// <summary>Numbers rise from here.</summary>
    public Vector3 GetPopupPoint() => Root.WorldPosition
        + new Vector3(0, PopupValueController.IsValid ? PopupValueController.Instance.CharacterNodeOffsetY : PopupHeight, 0);

    /// <summary>It stands in the dark, and is not shown.</summary>
    public bool IsSpotVisibleOff { get; private set; }

    public override void Update()
    {
        float darkness = UpdateDarkness(out bool hides);
        var color = baseColor;
        if (isGhost) color.W = MathF.Min(color.W, GhostAlpha);
        color *= 1 - DarkLoss * darkness;
        if (color != shownColor) SetLook("_Visible", Color.FromVector(shownColor = color));
        IsSpotVisibleOff = hides && darkness == 1;
        UpdateVisible();
    }

    /// <summary>How dark it is around it, up to 1, and whether the dark hides it.</summary>
    protected virtual float UpdateDarkness(out bool hides)
    {
        hides = false;
        return 0;
    }

    void UpdateVisible() => Root.Active = isVisible && !IsSpotVisibleOff && shownColor.W > 0;

    // Movements go by a part of the body and their own name. What is set begins when it is played.
    public virtual void PlayAnimation(string parts) { }
    public virtual void SetCurrentAnimation(string parts, string key, bool bLoop, float fBlendSec) { }
    public virtual void ClearCurrentAnimation(string parts) { }
    public virtual void SetNextAnimation(string parts, string key, bool bLoop, float fBlendSec) { }
    public virtual void ClearNextAnimation(string parts) { }
    public virtual void StopAnimation(string parts) { }
    public virtual void ChangeSpeedAnimation(string parts, float fSpeed) { }

    protected void SetLook(string value, Color color)
    {
        Look.Set(value, color);
        ShowLook();
    }

    /// <summary>Also for what has been hung on it since.</summary>
    protected void ShowLook()
    {
        foreach (var renderer in Root.GetBelow<MeshRenderer>()) renderer.Overrides = Look;
    }

    protected override void OnTerminate()
    {
        if (Root.IsAlive) Root.Destroy();
    }
}
