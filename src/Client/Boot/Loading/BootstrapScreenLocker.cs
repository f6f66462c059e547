namespace Quorlane.Client.Boot;

/// <summary>Holds touches back in the boot scene, as long as anybody wants it.</summary>
public static class BootstrapScreenLocker
{
    public static int LockCount { get; private set; }

    public static void Lock()
    {
        if (LockCount < 1) Pointers.Enabled = false;
        LockCount++;
    }

    /// <summary>The playing game may hold a lock of its own by then.</summary>
    public static void Unlock()
    {
        LockCount--;
        if (LockCount < 1) Pointers.Enabled = !(ScreenLocker.IsValid && ScreenLocker.IsLocked);
    }
}
