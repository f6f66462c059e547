using System.Numerics;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.Script;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Dungeon;

// The menu that opens on top of the dungeon screen, and methods that show and hide the interface of this screen.
public sealed partial class DungeonMain
{
    /// <summary>Whether the next menu directly opens the party's settings.</summary>
    bool menuOpensPartyOptions;
    bool isShownByCore = true;

    public SceneObject menuPanel_ { get; set; } = null!;
    public SceneObject streamingButton_ { get; set; } = null!;
    public SceneObject uiHeader_ { get; set; } = null!;
    public SceneObject uiFooter_ { get; set; } = null!;
    public SceneObject panelTopStatus_ { get; set; } = null!;

    /// <summary>Whether the client wants to show the interface of the run. The game core can hide it all the same.</summary>
    public bool IsDispAllUI { get; set; } = true;

    /// <param name="opensPartyOptions">Whether the menu directly opens the party's settings.</param>
    void AskForMenu(bool opensPartyOptions)
    {
        // Always overwrite the value. It can still be true from an earlier request after which the menu did not open.
        menuOpensPartyOptions = opensPartyOptions;
        PressBriefly(Bind.DungeonMenu_SendNativeMenuButtonTouch);
    }

    /// <summary>Opens the menu. Despite its name, the game core calls this, after a click has asked the core for the menu.</summary>
    public void OnClickMenuOpenButton()
    {
        PlaySe("SE_SYS_DECIDE");
        BeginPanelMenu();
        if (!menuOpensPartyOptions) return;
        menuOpensPartyOptions = false;
        // Close the menu together with the settings, because the player wanted nothing else from it.
        OpenPartyOptions().Finally(OnClickMenuCloseButton);
    }

    public void BeginPanelMenu()
    {
        if (menuPanel_.Active) return;
        StopParty();
        // Show a screenshot of the dungeon behind the menu instead of the 3D world.
        MainCamera.Instance.Begin3dObjectStopScreen();
        SetDispAllUI(false);
        menuPanel_.Active = true;
        // This button opens web pages for streaming. Hide it if the server names no such page.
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
        NotifyTutorial();
        EndMenu(MainMenuResult.NormalEnd);
    }

    public void OnClickMenuRetireButton()
    {
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        option.ButtonOk = Words.Of(MESSAGE_MD_COMMON.GAME_MENU_RETIRE_DIALOG_YES);
        option.ButtonCancel = Words.Of(MESSAGE_MD_COMMON.GAME_MENU_RETIRE_DIALOG_NO);
        var question = IsHarmless(Dungeon) ? MESSAGE_MD_COMMON.GAME_MENU_RETIRE_DIALOG_HARMLESS : MESSAGE_MD_COMMON.GAME_MENU_RETIRE_DIALOG;
        ConfirmLeaving(option, question, MainMenuResult.ByeDungeon);
    }

    public void OnClickMenuSuspendButton() =>
        ConfirmLeaving(CommonDialog.Option.CONFIRM_YES_NO, MESSAGE_MD_COMMON.GAME_MENU_SUSPEND_DIALOG, MainMenuResult.SuspendDungeon);

    /// <summary>Shows the description of the dungeon in which the party is.</summary>
    public void OnClickDungeonInfo()
    {
        var view = GameData.Instance.viewData_;
        GroundMapDungeonListItem.Open(GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)view.dungeon), view.floor);
    }

    /// <summary>Opens the settings for what the companions may do by themselves.</summary>
    public void OnClickPartyConfig() => OpenPartyOptions();

    Promise<int> OpenPartyOptions()
    {
        Run(NotifyTutorial(MaskDelay));
        return GameConfig.Open(GameConfig.Mode.MODE_PARTY, null).Finally(UpdatePartyPresetNo);
    }

    public void OnClickGameConfig()
    {
        NotifyTutorial();
        GameConfig.Open(GameConfig.Mode.MODE_GAME, null);
    }

    public void OnClickHelp()
    {
        NotifyTutorial();
        DialogHelpMenu.Open("");
    }

    public void OnMirrativButtonClick() => DialogMirrativ.Open();

    /// <summary>Shows all messages of the run again.</summary>
    public void OpenBackLogWindow()
    {
        NotifyTutorial();
        BackLogWindow.Instance.Open();
    }

    public void SetDispAllUI(bool bDisp)
    {
        IsDispAllUI = bDisp;
        ShowDisplay();
        LogWindow.Current?.RequestDisplay(bDisp);
    }

    /// <summary>Hides the interface while the game core shows something else, and shows it again afterwards.</summary>
    void UpdateInterfaceVisibility()
    {
        if (GameSceneManager.Current is not { } scenes || isShownByCore == scenes.IsNativeUIDisp) return;
        isShownByCore = !isShownByCore;
        ShowDisplay();
    }

    void ShowDisplay()
    {
        bool isShown = IsDispAllUI && isShownByCore;
        uiHeader_.Active = isShown;
        panelTopStatus_.Active = isShown;
        // Scale the footer to 0 instead of disabling it, because that would release the buttons that the player holds.
        var scale = isShown ? Vector3.One : Vector3.Zero;
        uiFooter_.Scale = scale;
        hintBalloon_.Object.Scale = scale;
    }

    void ConfirmLeaving(CommonDialog.Option option, MESSAGE_MD_COMMON question, int result) =>
        CommonDialog.Open(option, Words.Of(question)).Done(button =>
        {
            const int Yes = 0;
            if (button != Yes) return;
            // If the player suspends the run, he goes back to the title, and can continue the run later.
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
