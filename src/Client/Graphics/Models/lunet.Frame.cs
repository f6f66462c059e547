namespace Quorlane.Client.lunet;

/// <summary>An object in the world. The game core can address it by its id.</summary>
public abstract class Frame
{
    /// <summary>The id of all objects that the game core does not know.</summary>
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

    /// <summary>Whether the object is still in the world. False from the moment at which it is destroyed.</summary>
    public bool IsEnable { get; private set; } = true;

    /// <summary>Removes an object from the world. Does nothing if it is null or was removed before.</summary>
    public static void Destroy(Frame? frame)
    {
        if (frame is not { IsEnable: true }) return;
        frame.IsEnable = false;
        SceneObjectManager.Current?.Unregister(frame);
        // OnTerminate can fail if the object was never created completely.
        try { frame.OnTerminate(); }
        catch (Exception error) { Log.Error($"{frame.GetType().Name} {frame.NativeControlId} failed while it was removed", error); }
    }

    /// <summary>Removes an object at the end of this frame. An object calls this to remove itself during its own update.</summary>
    public static void SelfDestroy(Frame frame) => SceneObjectManager.Instance.EntrySelfDestroy(frame);

    public abstract void Update();
    public virtual void LastUpdate() { }
    public virtual void OnUpdateGlobalShadowColor(Color color) { }
    protected abstract void OnTerminate();
}
