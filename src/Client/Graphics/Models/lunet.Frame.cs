namespace Quorlane.Client.lunet;

/// <summary>Something in the world that the game core can call by a number of its own.</summary>
public abstract class Frame
{
    /// <summary>The number of things that the game core does not know.</summary>
    public const int NATIVE_CONTROL_ID_NONE = 0;

    protected Frame(int nativeControlId)
    {
        NativeControlId = nativeControlId;
        SceneObjectManager.Instance.Regist(this);
    }

    public int NativeControlId { get; }
    public bool IsTerminated { get; private set; }

    /// <summary>Takes something out of the world for good. What is gone already stays gone.</summary>
    public static void Destroy(Frame? frame)
    {
        if (frame is null or { IsTerminated: true }) return;
        frame.IsTerminated = true;
        if (SceneObjectManager.IsValid) SceneObjectManager.Instance.Unregist(frame);
        frame.OnTerminate();
    }

    public virtual void Update() { }
    public virtual void LastUpdate() { }
    protected abstract void OnTerminate();
}
