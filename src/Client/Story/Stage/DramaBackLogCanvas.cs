namespace Quorlane.Client.Story;

/// <summary>The parent of all entries of a story that have scrolled away. They fade together.</summary>
public sealed class DramaBackLogCanvas : SingletonComponent<DramaBackLogCanvas>, IUpdate
{
    readonly MoveFloat moveAlpha_ = new(1);

    public bool Active { set => SetActive(value); }
    public float Alpha => moveAlpha_.Get();
    public bool IsMoveAlpha => moveAlpha_.IsMove;

    public SceneObject GetTransform() => Object;
    public void SetActive(bool bEnable) => Object.Active = bEnable;

    /// <summary>Adds an entry. Its position stays the same in relation to its parent.</summary>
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
