using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>The screen of a run.</summary>
[Pending]
public sealed partial class DungeonMain : GameBaseMain
{
    /// <summary>The whole interface is shown.</summary>
    public bool IsDispAllUI { get; set; } = true;

    /// <summary>The run is to end, and then the game to go back to the title.</summary>
    public bool IsDungeonRestartTitleRequest { get; set; }

    /// <summary>The player may act.</summary>
    [NotAuthored] public bool IsInputEnable_ { get; set; }

    /// <summary>The floor stands, and the party on it.</summary>
    [NotAuthored] public bool IsFloorPlayable_ { get; set; }

    /// <summary>What the picture for the results is for.</summary>
    [NotAuthored] public int ResultScreenShotParmeterMode { get; set; }
    [NotAuthored] public short now_dungeon_floor { get; set; }

    public Label? textStageName { get; set; }
    public SceneObject? footButton_ { get; set; }
    public SceneObject? rideButton_ { get; set; }
    public LongPressInfo? longPressGauge_ { get; set; }
    public UIGuideMaskManager? maskManager_ { get; set; }
    public DungeonItemGetWindow? itemGetWindow_ { get; set; }
    public DungeonTurnPanelWindow? turnPanelWindow_ { get; set; }
    public DungeonStatusManager? statusMgr_ { get; set; }

    /// <summary>The party walks by itself until the player says stop.</summary>
    public bool IsAutoLocked() => false;
    public void DisableAutoLock(bool silent) { }
    public void OnAppPause(bool stat) { }

    /// <summary>Lets go of everything that is held.</summary>
    public void ResetTouchedEvent(bool keepAutoLock) { }

    /// <summary>Shows which page of party options counts.</summary>
    public void UpdatePartyPresetNo() { }

    protected override Routine MainLoop() => Promise.Resolved().Settled();
}
