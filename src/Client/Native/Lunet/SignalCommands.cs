using Quorlane.Client.Dungeon;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.lunet;

/// <summary>Tells the screen of a run when a floor begins or ends, and when the player can act.</summary>
static class SignalCommands
{
    /// <summary>The value of bDash when the player has made the party run by swiping.</summary>
    const int Dashed = 2;

    public static IEnumerable<Receiver> Receivers =>
    [
        DungeonSignal.To(signal =>
        {
            if (GameData.Instance.dungeon is { } screen) HandleSignal(screen, signal.msg);
        }),
        UpdateDungeonInputChai.To(input =>
        {
            if (input.bDash == Dashed) GameData.Instance.dungeon?.maskManager_?.CheckSwipe();
        }),
    ];

    static void HandleSignal(DungeonMain screen, int signal)
    {
        switch (signal)
        {
            case DungeonSignalMsg.OnEnterFloor:
                screen.IsFloorPlayable_ = false;
                screen.CheckTutorialDungeon();
                break;
            case DungeonSignalMsg.OnEnterFloorPlayable:
                screen.IsFloorPlayable_ = true;
                // Show the number of the selected preset of party options.
                screen.UpdatePartyPresetNo();
                break;
            case DungeonSignalMsg.OnExitFloor when screen.itemGetWindow_.Object.ActiveInTree: screen.itemGetWindow_.Hide(); break;
            case DungeonSignalMsg.OnBeginPlayerInput or DungeonSignalMsg.OnEndPlayerInput:
                screen.IsInputEnable_ = signal == DungeonSignalMsg.OnBeginPlayerInput;
                screen.statusMgr_.SetStatusLongtap(screen.IsInputEnable_);
                break;
            case DungeonSignalMsg.OnBeginOrderParty: screen.IsInputEnable_ = false; break;
            case DungeonSignalMsg.OnEndOrderParty: screen.IsInputEnable_ = true; break;
        }
    }
}
