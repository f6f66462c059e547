using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.lunet.graphics;

/// <summary>A model in the world. The game core controls its position, its animations and its colour.</summary>
public abstract partial class ModelBase : Frame
{
    /// <summary>The height above a model, in metres, at which damage numbers appear if there is no PopupValueController.</summary>
    const float PopupHeight = 0.5f;

    protected readonly List<WorldRenderer> renderers;
    bool isVisible = true, isHiddenByStory, isVisibleChanged = true;

    /// <param name="path">The path of the model in its bundle. A bright marker replaces a missing model.</param>
    /// <param name="bOffsetNode">Whether to create OffsetTransformObject, so that the model can shake, for example.</param>
    protected ModelBase(int nativeControlId, string path, bool bOffsetNode = false)
        : this(nativeControlId, SceneObjectManager.ConvertFileName(path), bOffsetNode, parent => Models.Create(path, parent)) { }

    protected ModelBase(int nativeControlId, string name, bool bOffsetNode, Func<SceneObject, SceneObject> create) : base(nativeControlId)
    {
        TransformObject = new(name, SceneObjectManager.Instance.Root);
        if (bOffsetNode) OffsetTransformObject = new("offset", TransformObject);
        ModelObject = create(OffsetTransformObject ?? TransformObject);
        renderers = [.. ModelObject.GetBelow<WorldRenderer>()];
        foreach (var renderer in renderers) renderer.Overrides = materialValues;
        AnimationController = new(ModelObject.Add<ClipPlayer>());
    }

    /// <summary>The object that the game core moves, rotates and scales.</summary>
    public SceneObject TransformObject { get; }

    /// <summary>The object between TransformObject and the model, for offsets such as shaking. Null if the model has none.</summary>
    public SceneObject? OffsetTransformObject { get; }
    public SceneObject ModelObject { get; }
    public AnimationController AnimationController { get; }

    /// <summary>Whether the model should be visible, as the game core or other code has set it.</summary>
    public bool IsVisible => isVisible;

    /// <summary>Whether the model is visible now. It is not while it is hidden, black, fully transparent or in the dark.</summary>
    public bool IsVisibled { get; private set; }

    /// <summary>Returns the world position at which damage numbers and gauges for the model appear.</summary>
    public Vector3 GetPopupPoint() => TransformObject.WorldPosition
        + new Vector3(0, PopupValueController.Current?.CharacterNodeOffsetY ?? PopupHeight, 0);

    public void SetPosition(float x, float y, float z) => TransformObject.Position = new(x, y, z);
    public void SetRotate(float x, float y, float z) => TransformObject.Angles = new(x, y, z);
    public virtual void SetScale(float x, float y, float z) => TransformObject.Scale = new(x, y, z);

    public void SetOffsetPosition(float x, float y, float z)
    {
        if (OffsetTransformObject != null) OffsetTransformObject.Position = new(x, y, z);
    }

    /// <param name="bForce">Whether to apply the value even if it has not changed.</param>
    public void SetVisible(bool bVisible, bool bForce = false)
    {
        isVisibleChanged |= bForce || bVisible != isVisible;
        isVisible = bVisible;
    }

    /// <summary>Sets whether the model is hidden during a story scene, even if the game core wants it to be visible.</summary>
    public void SetProductionVisibleOff(bool bOff)
    {
        isVisibleChanged |= bOff != isHiddenByStory;
        isHiddenByStory = bOff;
    }

    /// <summary>Attaches the model to the root of the 3D world. DetachRoot lets other code place it elsewhere.</summary>
    public void AttachRoot() => TransformObject.SetParent(SceneObjectManager.Instance.Root, keepWorld: false);
    public void DetachRoot() => TransformObject.SetParent(null, keepWorld: false);

    /// <summary>Called when a cut-scene begins or ends.</summary>
    public virtual void SetCutProduction(bool bCutEnable) { }

    public override void Update()
    {
        if (OffsetTransformObject != null) UpdateOffsetPosition();
        UpdateColor();
        if (isGhost) GhostRenderCount++;
        AnimationController.UpdateAnimation(NativeControlId);
        UpdateVisible();
    }

    protected virtual void UpdateOffsetPosition() { }
    protected virtual void OnUpdateVisible(bool bVisible)
    {
        foreach (var renderer in renderers) renderer.Enabled = bVisible;
    }

    protected override void OnTerminate()
    {
        if (TransformObject.IsAlive) TransformObject.Destroy();
    }

    void UpdateVisible()
    {
        if (!isVisibleChanged) return;
        isVisibleChanged = false;
        IsVisibled = isVisible && !isHiddenByStory && !IsSpotVisibleOff && !isHiddenInBlackWorld && !isClear;
        OnUpdateVisible(IsVisibled);
    }
}
