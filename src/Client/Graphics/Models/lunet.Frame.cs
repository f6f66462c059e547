namespace Quorlane.Client.lunet;

/// <summary>Something in the world that the game core can call by a number of its own.</summary>
public abstract class Frame
{
    /// <summary>The number of things that the game core does not know.</summary>
    public const int NATIVE_CONTROL_ID_NONE = 0;
    public const int NATIVE_CONTROL_ID_MAX = 65536;

    static uint s_uniqueId = 1;

    protected Frame(int nativeControlId = NATIVE_CONTROL_ID_NONE)
    {
        NativeControlId = nativeControlId;
        UniqueId = s_uniqueId++;
        SceneObjectManager.Instance.Register(this);
    }

    public int NativeControlId { get; }
    public uint UniqueId { get; }
    public bool IsNativeControl => NativeControlId != NATIVE_CONTROL_ID_NONE;

    /// <summary>False once it has left the world for good.</summary>
    public bool IsEnable { get; private set; } = true;

    /// <summary>Takes something out of the world. What is gone already stays gone.</summary>
    public static void Destroy(Frame? frame)
    {
        if (frame is not { IsEnable: true }) return;
        frame.IsEnable = false;
        SceneObjectManager.Current?.Unregister(frame);
        // What has been made only in part may not know how to end.
        try { frame.OnTerminate(); }
        catch (Exception error) { Log.Error($"{frame.GetType().Name} {frame.NativeControlId} failed while it was removed", error); }
    }

    /// <summary>For what ends by itself during its own update: it goes at the end of the frame.</summary>
    public static void SelfDestroy(Frame frame) => SceneObjectManager.Instance.EntrySelfDestroy(frame);

    public abstract void Update();
    public virtual void LastUpdate() { }
    public virtual void OnUpdateGlobalShadowColor(Color color) { }
    protected abstract void OnTerminate();
}
