/*
 * Opens and closes the main menu over a hub screen, first with all unlocks and then with four.
 * Open builds the background, the footer, the header and the menu, and keeps the footer and the
 * menu for the steps. MenuButton both opens and closes the menu, so each tap relies on the state
 * that the step before has waited for.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows the main menu and the tabs of the maps over a screen of the hub.</summary>
sealed class MainMenuScene : ClientScene
{
    GroundMainMenu menu = null!;
    GroundMainFooter footer = null!;

    public MainMenuScene()
    {
        Wait(0.6f);
        Look("at rest");
        Do("the tabs of an errand", () => footer.SetType(new() { FooterType = GroundMainFooter.FooterType.Dispatch, FooterTabNum = 1 }));
        Look("an errand");
        Do("in full sight", () => menu.Show(full: true));
        Wait(0.6f);
        Look("in full sight");
        Tap("MenuButton");
        // An active panel is not enough: the next tap needs a screen that is no longer locked.
        Until("it is open", () => menu.SubPanel.Active && !ScreenLocker.IsLocked);
        Wait(0.6f);
        Look("open");
        Tap("Menu:char");
        Check("it shows the ways to the members", () => menu.MemberSubPanel.Active && menu.SubPanel.Active);
        Wait(0.4f);
        Look("members");
        Tap("MenuButton");
        Until("it has closed", () => !menu.SubPanel.Active);
        Wait(0.3f);
        Do("be new here", () =>
        {
            // The flags change while the menu is closed, so opening it again has to take up the
            // new ones.
            GameOption.Instance.UiUnlockFlag = 0;
            foreach (var way in (GameOption.UiUnlock[])[GameOption.UiUnlock.WorldMap, GameOption.UiUnlock.TeamEdit, GameOption.UiUnlock.MemberList, GameOption.UiUnlock.PlayerInfo])
                GameOption.Instance.SetUiUnlock(way, true);
        });
        Tap("MenuButton");
        Until("it is open again", () => menu.SubPanel.Active && !ScreenLocker.IsLocked);
        Tap("Menu:char");
        Wait(0.4f);
        Look("few ways");
        // With four unlocks the card must be lower than 650, so the ways that are hidden may not
        // keep their space.
        Check("there is no more room than they need", () => menu.Card.Rect!.Size.Y < 650);
    }

    protected override void Open()
    {
        base.Open();
        GameOption.CreateInstance();
        // Sets all 64 bits, so that every way is open, and does so before the menu is created.
        GameOption.Instance.UiUnlockFlag = ulong.MaxValue;
        Layouts.Create("hub/Background", Canvas)!.Get<GroundMainBackground>()!.SetOpt(new() { Background = FrameBackgroundType.WorldmapNormal });
        footer = Layouts.Create("hub/Footer", Canvas)!.Get<GroundMainFooter>()!;
        footer.SetType(new() { FooterType = GroundMainFooter.FooterType.Map });
        Layouts.Create("hub/Header", Canvas)!.Get<GroundMainHeader>()!.SetType(new() { HeaderItems = [HeaderItem.Stamina, HeaderItem.UnlockKey] });
        menu = Layouts.Create("hub/MainMenu", Canvas)!.Get<GroundMainMenu>()!;
    }
}
