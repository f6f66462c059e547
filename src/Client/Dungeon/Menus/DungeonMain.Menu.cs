using System.Numerics;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Dungeon;

// The menu over the run, and what shows and hides the whole display.
public sealed partial class DungeonMain
{
    public SceneObject menuPanel_ { get; set; } = null!;
    public SceneObject uiHeader_ { get; set; } = null!;
    public SceneObject uiFooter_ { get; set; } = null!;
    public SceneObject panelTopStatus_ { get; set; } = null!;

    /// <summary>The whole interface is shown.</summary>
    public bool IsDispAllUI { get; set; } = true;

    /// <summary>The game core says that the player wants the menu. It waits for an answer.</summary>
    public void OnClickMenuOpenButton()
    {
        PlaySe("SE_SYS_DECIDE");
        BeginPanelMenu();
    }

    public void BeginPanelMenu()
    {
        if (menuPanel_.Active) return;
        ResetTouchedEvent(false);
        MainCamera.Instance.Begin3dObjectStopScreen();
        SetDispAllUI(false);
        menuPanel_.Active = true;
        ScreenLocker.PushBackKeyHandler(OnClickMenuCloseButton);
    }

    public void EndPanelMenu()
    {
        if (!menuPanel_.Active) return;
        menuPanel_.Active = false;
        SetDispAllUI(true);
        MainCamera.Instance.End3dObjectStopScreen();
        ScreenLocker.PopBackKeyHandler(OnClickMenuCloseButton);
    }

    public void OnClickMenuCloseButton()
    {
        maskManager_?.Check();
        EndMenu(MainMenuResult.NormalEnd);
    }

    public void OnClickMenuRetireButton()
    {
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        option.ButtonOk = Words.Of(MESSAGE_MD_COMMON.GAME_MENU_RETIRE_DIALOG_YES);
        option.ButtonCancel = Words.Of(MESSAGE_MD_COMMON.GAME_MENU_RETIRE_DIALOG_NO);
        Confirm(option, MESSAGE_MD_COMMON.GAME_MENU_RETIRE_DIALOG, MainMenuResult.ByeDungeon);
    }

    public void OnClickMenuSuspendButton() =>
        Confirm(CommonDialog.Option.CONFIRM_YES_NO, MESSAGE_MD_COMMON.GAME_MENU_SUSPEND_DIALOG, MainMenuResult.SuspendDungeon);

    /// <summary>What the companions may do by themselves.</summary>
    public void OnClickPartyConfig() => GameConfig.Open(GameConfig.Mode.MODE_PARTY, null);

    public void OnClickGameConfig()
    {
        maskManager_?.Check();
        GameConfig.Open(GameConfig.Mode.MODE_GAME, null);
    }

    public void OnClickHelp()
    {
        maskManager_?.Check();
        DialogHelpMenu.Open("");
    }

    public void SetDispAllUI(bool bDisp)
    {
        IsDispAllUI = bDisp;
        uiHeader_.Active = panelTopStatus_.Active = bDisp;
        // What is held in the footer stays held.
        uiFooter_.Scale = bDisp ? Vector3.One : Vector3.Zero;
        LogWindow.Current?.RequestDisplay(bDisp);
    }

    /// <summary>Another member is to lead. When nobody may change, the player hears why.</summary>
    public void OnClickLeaderButton(int no)
    {
        var view = GameData.Instance.viewData_;
        if (!TakesPresses || longPressGauge_.GetAmount() > 0 || view.disableFlag != 0) return;
        maskManager_?.Check();
        if (view.leaderChangeEnableMode == LeaderChangeEnableMode.Enable)
        {
            if (view.hp[no] > 0 && view.leaderMode[no] == 1 && no != view.currentFaceIndex)
                GameData.ChangeLeader(view.XID[no]);
            return;
        }
        ResetTouchedEvent(false);
        MESSAGE_MD_DUNGEON? reason = (int)view.leaderChangeEnableMode switch
        {
            LeaderChangeEnableMode.ScrambleMove => MESSAGE_MD_DUNGEON.ALL_COMMAND_INTERRUPT_CHARA_CHANGE_ERROR,
            LeaderChangeEnableMode.DisableForPayment => MESSAGE_MD_DUNGEON.PAYMENT_CHARA_CHANGE_ERROR,
            LeaderChangeEnableMode.DisableForDorobou => MESSAGE_MD_DUNGEON.SHOP_THIEF_CHARA_CHANGE_ERROR,
            _ => null,
        };
        if (reason is { } text) CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(text));
    }

    void Confirm(CommonDialog.Option option, MESSAGE_MD_COMMON question, int result) =>
        CommonDialog.Open(option, Words.Of(question)).Done(button =>
        {
            if (button != 0) return;
            isGameRestart = result == MainMenuResult.SuspendDungeon;
            EndMenu(result);
        });

    void EndMenu(int result)
    {
        EndPanelMenu();
        GameData.AnswerMainMenu(result);
    }
}
