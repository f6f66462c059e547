using Quorlane.Client.Shell;

namespace Quorlane.Client.Hub;

/// <summary>Short notices that pass by themselves, one at a time.</summary>
public sealed class NotificationWindow : SingletonComponent<NotificationWindow>
{
    /// <summary>Queues a notice, unless the same one is queued already.</summary>
    [Pending]
    public void ShowMessage(string message) => DebugSystem.Print(message);
}
