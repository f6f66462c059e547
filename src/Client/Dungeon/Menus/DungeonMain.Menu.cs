using System.Numerics;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.Script;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Dungeon;

// The menu over the run, and what shows and hides the whole display.
public sealed partial class DungeonMain
{
    /// <summary>The next menu goes on to the party's settings by itself.</summary>
    bool is_direct_party_config;
    bool is_ui_disp = true;

    public SceneObject menuPanel_ { get; set; } = null!;
    public SceneObject streamingButton_ { get; set; } = null!;
    public SceneObject uiHeader_ { get; set; } = null!;
    public SceneObject uiFooter_ { get; set; } = null!;
    public SceneObject panelTopStatus_ { get; set; } = null!;

    /// <summary>The whole interface is shown.</summary>
    public bool IsDispAllUI { get; set; } = true;

    /// <param name="goesOn">To the party's settings.</param>
    void AskForMenu(bool goesOn)
    {
        // Whoever cannot open it now has not asked for the settings the next time.
        is_direct_party_config = goesOn;
        Click(Bind.DungeonMenu_SendNativeMenuButtonTouch, ShortPress);
    }

    /// <summary>The game core says that the player wants the menu. It waits for an answer.</summary>
    public void OnClickMenuOpenButton()
    {
        PlaySe("SE_SYS_DECIDE");
        BeginPanelMenu();
        if (!is_direct_party_config) return;
        is_direct_party_config = false;
        // Whoever wanted nothing else from the menu is back in the dungeon afterwards.
        OpenWishes().Finally(OnClickMenuCloseButton);
    }

    public void BeginPanelMenu()
    {
        if (menuPanel_.Active) return;
        ResetTouchedEvent(false);
        MainCamera.Instance.Begin3dObjectStopScreen();
        SetDispAllUI(false);
        menuPanel_.Active = true;
        streamingButton_.Active = DialogMirrativ.IsThere;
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
        Confirm(option, IsHarmless(Dungeon) ? MESSAGE_MD_COMMON.GAME_MENU_RETIRE_DIALOG_HARMLESS : MESSAGE_MD_COMMON.GAME_MENU_RETIRE_DIALOG, MainMenuResult.ByeDungeon);
    }

    public void OnClickMenuSuspendButton() =>
        Confirm(CommonDialog.Option.CONFIRM_YES_NO, MESSAGE_MD_COMMON.GAME_MENU_SUSPEND_DIALOG, MainMenuResult.SuspendDungeon);

    /// <summary>Tells about the dungeon that the party is in.</summary>
    public void OnClickDungeonInfo()
    {
        var view = GameData.Instance.viewData_;
        GroundMapDungeonListItem.Open(GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)view.dungeon), view.floor);
    }

    /// <summary>What the companions may do by themselves.</summary>
    public void OnClickPartyConfig() => OpenWishes();

    Promise<int> OpenWishes()
    {
        Run(CheckMask(MaskDelay));
        return GameConfig.Open(GameConfig.Mode.MODE_PARTY, null).Finally(UpdatePartyPresetNo);
    }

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

    public void OnMirrativButtonClick() => DialogMirrativ.Open();

    /// <summary>Lets the player read again what has happened.</summary>
    public void OpenBackLogWindow()
    {
        maskManager_?.Check();
        BackLogWindow.Instance.Open();
    }

    public void SetDispAllUI(bool bDisp)
    {
        IsDispAllUI = bDisp;
        ShowDisplay();
        LogWindow.Current?.RequestDisplay(bDisp);
    }

    /// <summary>Follows the game core, which hides the display while it shows something.</summary>
    void checkUIDisp()
    {
        if (GameSceneManager.Current is not { } scenes || is_ui_disp == scenes.IsNativeUIDisp) return;
        is_ui_disp = !is_ui_disp;
        ShowDisplay();
    }

    void ShowDisplay()
    {
        bool isShown = IsDispAllUI && is_ui_disp;
        uiHeader_.Active = panelTopStatus_.Active = isShown;
        // What is held in the footer stays held.
        uiFooter_.Scale = hintBalloon_.Object.Scale = isShown ? Vector3.One : Vector3.Zero;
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
        if (!menuPanel_.Active) return;
        EndPanelMenu();
        GameData.AnswerMainMenu(result);
    }
}
