using System.Numerics;
using Quorlane.Client.Dungeon;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.lunet;

/// <summary>Opens menus for the game core, and shows or hides panels on the screen of a run.</summary>
static class MenuCommands
{
    static GameData Data => GameData.Instance;
    static DungeonMain? Screen => Data.dungeon;

    public static IEnumerable<Receiver> Receivers => [FromNativeCommand.ExecuteMenu.To(OpenOrUpdate)];

    static void OpenOrUpdate(MenuRequest menu)
    {
        switch (menu.Parameter)
        {
            case KorvoItemMenuParameter items:
                KorvoV8.Copy(items, Data.itemData_);
                Data.SetOpenItemMenu(true);
                break;
            case KorvoDoreoMenuParameter choice:
                KorvoV8.Copy(choice, Data.doreoData_);
                Data.SetOpenDoreoMenu(true);
                break;
            case KorvoSkillShotMenuParameter skills:
                KorvoV8.Copy(skills, Data.skillData_);
                Data.SetOpenSkillMenu(true);
                break;
            case KorvoMainMenuParameter: Screen?.OnClickMenuOpenButton(); break;
            case KorvoStatusMenuParameter status: StatusDialog.Open(status); break;
            case KorvoDungeonStageResultViewParameter stage: DungeonStageResultManager.Open(stage); break;
            case KorvoHealerAskMenuParameter healer: Screen?.OnOpenHealerAskMenu(healer); break;
            case KorvoSelectPartyTargetMenuParameter { useItemXID: not 0 } target:
                Screen?.OnOpenPartyTargetSelectMenu(target, target.useItemXID);
                break;
            case KorvoSelectPartyTargetMenuParameter { useSkillIndex: not 0 } target:
                Screen?.OnOpenPartyTargetSelectSkillMenu(target, target.useSkillIndex);
                break;
            // Answer 0 ("no member") if the request contains neither an item nor a skill, because there is no menu for this case.
            case KorvoSelectPartyTargetMenuParameter: GameData.AnswerTarget(0); break;
            case KorvoYesNoMenuParameter question: CoreQuestions.Ask(question); break;
            case KorvoAskRescueRequestMenuParameter question: CoreQuestions.AskForRescue(question); break;
            case KorvoWorldAreaInfoProcParameter { mode: KorvoWorldAreaInfoProcParameter.Mode_IsStarted } question:
                AnswerWhetherAreaIsOpen(question.index);
                break;
            case KorvoRequestDungeonLogMessageParameter: AddRunLogToHistory(); break;

            case KorvoMainPanelSwitch panel: Data.SetShowFootMenu(panel.footMenuEnableFlag != 0); break;
            case KorvoNomovePanelParameter panel: Data.SetShowNoMove(panel.param > 0); break;
            case KorvoCancelledPanelParameter panel: Data.SetShowTapDisabled(panel.param > 0); break;
            case KorvoZoomPanelParameter panel: Data.SetShowZoom(panel.param, panel.value); break;
            case KorvoDirectionPanelParameter { mode: 1 } panel: Data.SetShowTurnAround(panel.param > 0); break;
            case KorvoDirectionPanelParameter { mode: 2 } panel: Data.SetShowRowSwapping(panel.param > 0); break;
            case KorvoRemotePanelParameter { timer: < 1 }: Screen?.longPressGauge_.SetAmount(0, 0, Vector3.Zero); break;
            case KorvoRemotePanelParameter panel:
                Screen?.longPressGauge_.SetAmount(panel.mode, panel.timer / 100f, new(Engine.Screen.ToCanvas(new(panel.screen_x, panel.screen_y)), 0));
                break;
            case KorvoRideItemMenuParameter ride when Screen is { } screen: screen.rideButton_.Active = ride.enableFlag != 0; break;
            case KorvoHintBalloonViewParameter balloon when Screen is { } screen: ShowBalloon(screen, balloon); break;

            case KorvoAutoPilotStopParameter stop: Screen?.DisableAutoLock(silent: stop.sePlayFlag == 0); break;
            case KorvoDungeonKickParameter: Screen?.UpdateGridDisp(); break;
            case KorvoIncreaseSPViewParameter points: Screen?.EffectPlusSP(points.afterPoint - points.beforePoint); break;
            case KorvoResultScreenShotParameter picture:
                if (Screen != null) Screen.ResultScreenShotParmeterMode = picture.mode;
                MainCamera.Current?.RequestScreenShot(false);
                break;
        }
    }

    /// <summary>Shows a hint in a speech balloon, and at most one of two buttons below the balloon. Without a text, hides the balloon.</summary>
    static void ShowBalloon(DungeonMain screen, KorvoHintBalloonViewParameter balloon)
    {
        // rideButton_ steps onto the item ahead without picking it up, and footButton_ opens the menu for the item below.
        ShowButton(screen.rideButton_, balloon.subButtonMode == HintBalloonMode.ViewWithRideButton);
        ShowButton(screen.footButton_, balloon.subButtonMode == HintBalloonMode.ViewWithButtonByFootMode);
        bool hasText = balloon.viewString[0] != '\0';
        if (!hasText)
        {
            screen.HideHintBalloon();
            return;
        }
        screen.ShowHintBalloon(balloon);
        // A lesson may be waiting for the player to open a hint with a long tap.
        screen.maskManager_?.CheckLongTap();

        static void ShowButton(SceneObject button, bool isShown) => button.Parent!.Scale = isShown ? Vector3.One : Vector3.Zero;
    }

    /// <summary>Adds the log of the run to the window with earlier messages, which expects the oldest line first.</summary>
    static void AddRunLogToHistory()
    {
        var log = GameData.Read<KorvoDungeonLogMessageData>(MsgV8.ReadDungeonLogMessage, 8787);
        for (int row = KorvoDungeonLogMessageData.LINES - 1; row >= 0; row--)
            if (KorvoV8.GetStringByKorvoCharArray(log.str, row) is not "" and var line) ScreenCommands.AddToHistory(line);
    }

    static void AnswerWhetherAreaIsOpen(uint area)
    {
        bool isOpen = Data.GetWorldAreaDataInfo((Records.world.area.Index)area).IsStarted;
        var answer = new KorvoWorldAreaInfoProcResult { result = 1, isStarted = (byte)(isOpen ? 1 : 0) };
        GameData.Send(MsgV8.WriteWorldAreaInfoProcResult, 2323, answer);
    }
}
