using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.lunet.graphics;

/// <summary>A model in the world. The game core moves the object that it hangs on, and says how its parts move and how it looks.</summary>
public abstract partial class ModelBase : Frame
{
    /// <summary>Numbers rise this high above it while nobody shows numbers.</summary>
    const float PopupHeight = 0.5f;

    protected readonly List<WorldRenderer> m_aRenderer;
    bool m_bVisible = true, m_bProductionVisibleOff, isVisibleChanged = true;

    /// <param name="path">The model in its bundle. Where there is none, a bright marker takes its place.</param>
    /// <param name="bOffsetNode">It can be moved away from where it stands, such as by a shake.</param>
    protected ModelBase(int nativeControlId, string path, bool bOffsetNode = false)
        : this(nativeControlId, SceneObjectManager.ConvertFileName(path), bOffsetNode, parent => Models.Create(path, parent)) { }

    protected ModelBase(int nativeControlId, string name, bool bOffsetNode, Func<SceneObject, SceneObject> create) : base(nativeControlId)
    {
        TransformObject = new(name, SceneObjectManager.Instance.Root);
        if (bOffsetNode) OffsetTransformObject = new("offset", TransformObject);
        ModelObject = create(OffsetTransformObject ?? TransformObject);
        m_aRenderer = [.. ModelObject.GetBelow<WorldRenderer>()];
        foreach (var renderer in m_aRenderer) renderer.Overrides = look;
        AnimationController = new(ModelObject.Add<ClipPlayer>());
    }

    /// <summary>What the game core moves, turns and stretches.</summary>
    public SceneObject TransformObject { get; }

    /// <summary>Between that and the model, for what should not change where it stands.</summary>
    public SceneObject? OffsetTransformObject { get; }
    public SceneObject ModelObject { get; }
    public AnimationController AnimationController { get; }

    /// <summary>Whether it should be seen.</summary>
    public bool IsVisible => m_bVisible;

    /// <summary>Whether it can be seen now: neither hidden nor black nor in the dark.</summary>
    public bool IsVisibled { get; private set; }

    /// <summary>Numbers and gauges stand here.</summary>
    public Vector3 GetPopupPoint() => TransformObject.WorldPosition
        + new Vector3(0, PopupValueController.Current?.CharacterNodeOffsetY ?? PopupHeight, 0);

    public void SetPosition(float x, float y, float z) => TransformObject.Position = new(x, y, z);
    public void SetRotate(float x, float y, float z) => TransformObject.Angles = new(x, y, z);
    public virtual void SetScale(float x, float y, float z) => TransformObject.Scale = new(x, y, z);

    public void SetOffsetPosition(float x, float y, float z)
    {
        if (OffsetTransformObject != null) OffsetTransformObject.Position = new(x, y, z);
    }

    /// <param name="bForce">Also when it is so already.</param>
    public void SetVisible(bool bVisible, bool bForce = false)
    {
        isVisibleChanged |= bForce || bVisible != m_bVisible;
        m_bVisible = bVisible;
    }

    /// <summary>A story hides it, whatever the game core wants.</summary>
    public void SetProductionVisibleOff(bool bOff)
    {
        isVisibleChanged |= bOff != m_bProductionVisibleOff;
        m_bProductionVisibleOff = bOff;
    }

    /// <summary>It hangs on the world's root; without that it stays where somebody else puts it.</summary>
    public void AttachRoot() => TransformObject.SetParent(SceneObjectManager.Instance.Root, keepWorld: false);
    public void DetachRoot() => TransformObject.SetParent(null, keepWorld: false);

    /// <summary>A cut-scene begins or ends.</summary>
    public virtual void SetCutProduction(bool bCutEnable) { }

    public override void Update()
    {
        if (OffsetTransformObject != null) UpdateOffsetPosition();
        UpdateColor();
        if (m_bGhostBlend) GhostRenderCount++;
        AnimationController.UpdateAnimation(NativeControlId);
        UpdateVisible();
    }

    protected virtual void UpdateOffsetPosition() { }
    protected virtual void OnUpdateVisible(bool bVisible)
    {
        foreach (var renderer in m_aRenderer) renderer.Enabled = bVisible;
    }

    protected override void OnTerminate()
    {
        if (TransformObject.IsAlive) TransformObject.Destroy();
    }

    void UpdateVisible()
    {
        if (!isVisibleChanged) return;
        isVisibleChanged = false;
        IsVisibled = m_bVisible && !m_bProductionVisibleOff && !IsSpotVisibleOff && !isBlack && !isClear;
        OnUpdateVisible(IsVisibled);
    }
}
