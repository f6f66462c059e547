namespace Quorlane.Client.Boot;

/// <summary>Blocks touches in the boot scene until each lock has been removed.</summary>
public static class BootstrapScreenLocker
{
    public static int LockCount { get; private set; }

    public static void Lock()
    {
        if (LockCount < 1) Pointers.Enabled = false;
        LockCount++;
    }

    /// <summary>Removes one lock. When none is left, touches work again, unless <see cref="ScreenLocker"/> still blocks them.</summary>
    public static void Unlock()
    {
        LockCount--;
        if (LockCount < 1) Pointers.Enabled = !(ScreenLocker.IsValid && ScreenLocker.IsLocked);
    }
}
