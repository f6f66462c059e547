/*
 * Pairs each command for a run with its number and the format of its value. Most commands carry
 * one record of a fixed type, which Record<T>() reads into a new object. ExecuteMenu carries a
 * MenuRequest instead: its format writes a KorvoCommandMsg with the kind, then the parameter if
 * there is one. Reading follows the same order, and CreateParameter chooses the type of the second
 * record from the kind.
 */
using static Quorlane.Records.Form;
using static Quorlane.Records.KorvoConst.CommandMsg;

namespace Quorlane.Records;

// The commands for the display of a run, its menus and its events. Each sends a record with many values.
public static partial class FromNativeCommand
{
    public static readonly NativeCommand<KorvoMainPanelViewData> UpdateMainPanelComplete = new(0x50000001, Record<KorvoMainPanelViewData>());
    public static readonly NativeCommand<KorvoMainPanelViewDataPartCoord> UpdateMainPanelPartCoord =
        new(0x50000002, Record<KorvoMainPanelViewDataPartCoord>());
    public static readonly NativeCommand<KorvoMainPanelViewDataPartLeader> UpdateMainPanelPartLeader =
        new(0x50000003, Record<KorvoMainPanelViewDataPartLeader>());
    public static readonly NativeCommand<KorvoMainPanelViewDataPartMode> UpdateMainPanelPartMode =
        new(0x50000004, Record<KorvoMainPanelViewDataPartMode>());
    public static readonly NativeCommand<KorvoMainPanelViewDataPartKeyAll> UpdateMainPanelPartKeyAll =
        new(0x50000005, Record<KorvoMainPanelViewDataPartKeyAll>());
    public static readonly NativeCommand<KorvoMainPanelViewDataPartKeySmall> UpdateMainPanelPartKeySmall =
        new(0x50000006, Record<KorvoMainPanelViewDataPartKeySmall>());
    public static readonly NativeCommand<KorvoMainPanelViewDataPartGlobal> UpdateMainPanelPartGlobal =
        new(0x50000007, Record<KorvoMainPanelViewDataPartGlobal>());
    public static readonly NativeCommand<KorvoMainPanelViewDataPartVellin> UpdateMainPanelPartVellin =
        new(0x50000008, Record<KorvoMainPanelViewDataPartVellin>());
    public static readonly NativeCommand<KorvoMainPanelViewDataPartTurnPanel> UpdateMainPanelPartTurnPanel =
        new(0x50000009, Record<KorvoMainPanelViewDataPartTurnPanel>());
    public static readonly NativeCommand<KorvoMainPanelViewDataPartDisableFlag> UpdateMainPanelPartDisableFlag =
        new(0x5000000A, Record<KorvoMainPanelViewDataPartDisableFlag>());
    /// <summary>
    /// This command needs its own format because the type of its second record is known only after
    /// the kind has been read.
    /// </summary>
    public static readonly NativeCommand<MenuRequest> ExecuteMenu = new(0x5000000B, MenuRequest.Form);
    public static readonly NativeCommand<KorvoDungeonSignal> DungeonSignal = new(0x5000000C, Record<KorvoDungeonSignal>());
    /// <summary>
    /// The number 0x5000000D is left out before this one, so a number cannot be worked out from the
    /// place in the list.
    /// </summary>
    public static readonly NativeCommand<KorvoDungeonInputChaiResult> UpdateDungeonInputChai = new(0x5000000E, Record<KorvoDungeonInputChaiResult>());
}

/// <summary>A menu or a notice for the client.</summary>
/// <param name="Kind">One of <see cref="KorvoConst.CommandMsg"/>.</param>
/// <param name="Parameter">The record that belongs to the kind; null for kinds that have none.</param>
public record struct MenuRequest(int Kind, IKorvo? Parameter)
{
    internal static readonly Form<MenuRequest> Form = new((s, ref menu) =>
    {
        if (s.IsWriting)
        {
            // The kind must lie between 0 and 255 to survive the cast to a byte.
            Export(s, new KorvoCommandMsg { msg = (byte)menu.Kind });
            // The parameter must have the type that CreateParameter returns for this kind, and
            // must be null if that returns null. The stream gets no other mark that a parameter
            // follows, so the reader relies on the kind alone.
            if (menu.Parameter != null) Export(s, menu.Parameter);
            return;
        }
        var kind = new KorvoCommandMsg();
        Import(s, kind);
        // A kind without a case in CreateParameter gives null, and reading stops after the kind. A
        // new kind that has a record therefore needs a case there, or the words of its record stay
        // unread in the stream. SkillMenu and SkillShotMenu share a record type, so only Kind
        // tells them apart.
        menu = new(kind.msg, CreateParameter(kind.msg));
        // The request already refers to this empty record, so filling it in place completes the
        // request. If the stream is too short for it, Import throws a DamagedCommandException.
        if (menu.Parameter != null) Import(s, menu.Parameter);
    });

    /// <summary>Returns an empty record for a kind of menu; null for kinds that have none.</summary>
    public static IKorvo? CreateParameter(int kind) => kind switch
    {
        ItemMenu => new KorvoItemMenuParameter(),
        DoreoMenu => new KorvoDoreoMenuParameter(),
        MainMenu => new KorvoMainMenuParameter(),
        YesNoMenu => new KorvoYesNoMenuParameter(),
        SkillMenu or SkillShotMenu => new KorvoSkillShotMenuParameter(),
        AskRescueRequestMenu => new KorvoAskRescueRequestMenuParameter(),
        StatusMenu => new KorvoStatusMenuParameter(),
        SelectPartyTargetMenu => new KorvoSelectPartyTargetMenuParameter(),
        MainPanelSwitch => new KorvoMainPanelSwitch(),
        NomovePanel => new KorvoNomovePanelParameter(),
        RemotePanel => new KorvoRemotePanelParameter(),
        ZoomPanel => new KorvoZoomPanelParameter(),
        AutoPilotStop => new KorvoAutoPilotStopParameter(),
        HintBalloonView => new KorvoHintBalloonViewParameter(),
        RideItemMenu => new KorvoRideItemMenuParameter(),
        DungeonStageResultView => new KorvoDungeonStageResultViewParameter(),
        ResultScreenShot => new KorvoResultScreenShotParameter(),
        HealerAskMenu => new KorvoHealerAskMenuParameter(),
        DungeonKick => new KorvoDungeonKickParameter(),
        IncreaseSP => new KorvoIncreaseSPViewParameter(),
        RequestDungeonLogMessage => new KorvoRequestDungeonLogMessageParameter(),
        DirectionPanel => new KorvoDirectionPanelParameter(),
        CancelledPanel => new KorvoCancelledPanelParameter(),
        WorldAreaInfoProc => new KorvoWorldAreaInfoProcParameter(),
        _ => null,
    };
}
