using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>The screen of a run.</summary>
[Pending]
public sealed class DungeonMain : GameBaseMain
{
    /// <summary>The whole interface is shown.</summary>
    public bool IsDispAllUI { get; set; } = true;

    /// <summary>The run is to end, and then the game to go back to the title.</summary>
    public bool IsDungeonRestartTitleRequest { get; set; }

    /// <summary>The party walks by itself until the player says stop.</summary>
    public bool IsAutoLocked() => false;
    public void OnAppPause(bool stat) { }

    /// <summary>Shows which page of party options counts.</summary>
    public void UpdatePartyPresetNo() { }

    protected override Routine MainLoop() => Promise.Resolved().Settled();
}
