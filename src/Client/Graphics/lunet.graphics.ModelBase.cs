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

    protected ModelBase(int nativeControlId, string name) : base(nativeControlId) => Root = new(name, SceneObjectManager.Instance.Root);

    public SceneObject Root { get; }

    /// <summary>Colours that all of its surfaces take over.</summary>
    protected ShaderValues Look { get; } = new();

    public void SetVisible(bool bVisible, bool bForce) => Root.Active = bVisible;
    public void SetPosition(float x, float y, float z) => Root.Position = new(x, y, z);
    public void SetRotate(float x, float y, float z) => Root.Angles = new(x, y, z);
    public virtual void SetScale(float x, float y, float z) => Root.Scale = new(x, y, z);
    public void SetMaterialBaseColor(float r, float g, float b, float a, bool bForce) => SetLook("_Visible", new(r, g, b, a));
    [Pending] public void SetGhostBlend(bool bGhost) { }

    /// <summary>Numbers rise from here.</summary>
    public Vector3 GetPopupPoint() => Root.WorldPosition
        + new Vector3(0, PopupValueController.IsValid ? PopupValueController.Instance.CharacterNodeOffsetY : PopupHeight, 0);

    /// <summary>It stands in the dark, and is not shown.</summary>
    [Pending] public bool IsSpotVisibleOff => false;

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
        foreach (var renderer in Root.GetBelow<MeshRenderer>()) renderer.Overrides = Look;
    }

    protected override void OnTerminate()
    {
        if (Root.IsAlive) Root.Destroy();
    }
}
