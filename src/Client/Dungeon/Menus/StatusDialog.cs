using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>Everything about one member.</summary>
[Pending]
public sealed class StatusDialog : Component
{
    public static Promise<int> Open(KorvoStatusMenuParameter param) => Promise.Resolved(0);
}
