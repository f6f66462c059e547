using Quorlane.GameCore.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Lets the run go on turn by turn, and keeps the client's run screen up to date: its panels, menus, messages and when the player may act.</summary>
sealed class RunScreen(Core core)
{
    /// <summary>Seconds until the next turn, so that one can follow.</summary>
    const float TurnTime = 0.15f;

    static readonly Dictionary<Type, NativeCommand> panelCommands = new NativeCommand[]
    {
        UpdateMainPanelComplete, UpdateMainPanelPartCoord, UpdateMainPanelPartLeader, UpdateMainPanelPartMode, UpdateMainPanelPartKeyAll, UpdateMainPanelPartKeySmall,
        UpdateMainPanelPartGlobal, UpdateMainPanelPartVellin, UpdateMainPanelPartTurnPanel, UpdateMainPanelPartDisableFlag,
    }.ToDictionary(command => command.Forms[0].Type);

    KorvoMainPanelViewData panel = new();
    KorvoHintBalloonViewParameter balloon = new();
    Play? play;
    int turn;
    float wait;

    /// <summary>The client begins to show the run that was entered.</summary>
    public void Open()
    {
        (play, turn, wait) = (core.Runs.Play, 0, 0);
        (panel, balloon) = (new(), new());
        Signal(DungeonSignalMsg.OnEnterFloor);
        if (play == null)
        {
            // The client waits for the end, also of a run that does not exist.
            core.Runs.HasNews = true;
            return;
        }
        // How the party came here is no news.
        play.TakeEvents();
        Show(play);
        Signal(DungeonSignalMsg.OnEndOrderParty, DungeonSignalMsg.OnBeginPlayerInput, DungeonSignalMsg.OnEnterFloorPlayable);
    }

    /// <summary>Nobody looks at a run that goes on.</summary>
    public bool IsIdle => play == null || play.Run.Ending != null;

    /// <summary>The run stays as it is, until somebody opens it again.</summary>
    public void Close() => play = null;

    /// <param name="shown">Time of the picture. It stands still while the game is paused, and so does the run.</param>
    public void Pass(float time, float shown)
    {
        if (shown > 0) wait = Math.Max(0, wait - time);
    }

    public void Update()
    {
        if (play == null || play != core.Runs.Play) return;
        if (wait == 0 && play.Advance(core.Options.Value)) wait = TurnTime;
        if (play.TakeMenu() is { } menu) ExecuteMenu.Write(core.Commands.Next(), menu);
        if (turn != play.Turn) Show(play);
    }

    void Show(Play play)
    {
        turn = play.Turn;
        foreach (var happened in play.TakeEvents())
            if (happened is FloorEntered) Signal(DungeonSignalMsg.OnExitFloor, DungeonSignalMsg.OnEnterFloor, DungeonSignalMsg.OnEnterFloorPlayable);
            else if (happened is Ended) Signal(DungeonSignalMsg.OnEndPlayerInput);
        foreach (string line in play.Log.TakeNews()) MENU__ADD_STRING_LOGWINDOW.Write(core.Commands.Next(), line, 0);

        var now = play.Panel;
        foreach (var part in PanelParts.Between(panel, now, turn)) panelCommands[part.GetType()].WriteAny(core.Commands.Next(), part);
        panel = now;

        var ahead = BalloonView.Of(play.Run);
        if (PanelParts.Same(balloon, ahead)) return;
        balloon = ahead;
        ExecuteMenu.Write(core.Commands.Next(), new(CommandMsg.HintBalloonView, ahead));
        var buttons = new KorvoMainPanelSwitch { footMenuEnableFlag = (byte)(ahead.subButtonMode == HintBalloonMode.ViewWithButtonByFootMode ? 1 : 0) };
        ExecuteMenu.Write(core.Commands.Next(), new(CommandMsg.MainPanelSwitch, buttons));
    }

    void Signal(params ReadOnlySpan<int> signals)
    {
        foreach (int signal in signals) DungeonSignal.Write(core.Commands.Next(), new() { msg = (byte)signal });
    }
}
