namespace Quorlane.Client.Story;

/// <summary>The parent of all old entries of a story. They fade together.</summary>
public sealed class DramaBackLogCanvas : SingletonComponent<DramaBackLogCanvas>, IUpdate
{
    readonly MoveFloat moveAlpha_ = new(1);

    public bool Active { set => SetActive(value); }
    public float Alpha => moveAlpha_.Get();
    public bool IsMoveAlpha => moveAlpha_.IsMove;

    public SceneObject GetTransform() => Object;
    public void SetActive(bool bEnable) => Object.Active = bEnable;

    /// <summary>Makes an entry a child of this object. Its local position stays the same.</summary>
    public void AtachCanvasChild(SceneObject obj) => obj.SetParent(Object, keepWorld: false);

    public void DetachCanvasChild(SceneObject obj)
    {
        if (obj.Parent == Object) obj.SetParent(null, keepWorld: true);
    }

    public void SetAlpha(float fAlpha)
    {
        moveAlpha_.Set(fAlpha);
        Show();
    }

    public void SetLinearAlpha(float target, float sec) => moveAlpha_.Linear(target, sec);

    public void Update()
    {
        if (!IsMoveAlpha) return;
        moveAlpha_.Tick();
        Show();
    }

    void Show() => Object.GetOrAdd<AlphaGroup>().Alpha = Alpha;
}
