namespace Quorlane.Client.Story;

/// <summary>Holds the windows of a story scene that have scrolled away, and lets them fade as one.</summary>
public sealed class DramaBackLogCanvas : SingletonComponent<DramaBackLogCanvas>, IUpdate
{
    readonly MoveFloat moveAlpha_ = new(1);

    public bool Active { set => SetActive(value); }
    public float Alpha => moveAlpha_.Get();
    public bool IsMoveAlpha => moveAlpha_.IsMove;

    public SceneObject GetTransform() => Object;
    public void SetActive(bool bEnable) => Object.Active = bEnable;

    /// <summary>Takes a window in, which keeps its place as its new parent sees it.</summary>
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
