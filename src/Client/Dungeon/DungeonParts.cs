using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>Tells what the party has picked up.</summary>
[Pending]
public sealed class DungeonItemGetWindow : Component
{
    public void Hide() { }
}

/// <summary>Who acts next.</summary>
[Pending]
public sealed class DungeonTurnPanelWindow : Component
{
    public void UpdateTurnPanel() { }
}

/// <summary>The plates of the party's members.</summary>
[Pending]
public sealed class DungeonStatusManager : Component
{
    public void SetStatusLongtap(bool enable) { }
    public void InterruptBazookaAnime() { }
}

/// <summary>What happens, line by line.</summary>
[Pending]
public sealed class LogWindow : SingletonComponent<LogWindow>
{
    public void RequestDisplay(bool bDisp) { }
    public void PrintStringStack(string text, bool bOnlyHistory, int mode) { }
}

/// <summary>Everything about one member.</summary>
[Pending]
public sealed class StatusDialog : Component
{
    public static Promise<int> Open(KorvoStatusMenuParameter param) => Promise.Resolved(0);
}
