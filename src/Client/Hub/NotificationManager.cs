using Quorlane.Client.Shell;

namespace Quorlane.Client.Hub;

/// <summary>Collects what the player should hear about.</summary>
[Pending]
public sealed class NotificationManager : SingletonComponent<NotificationManager>;
