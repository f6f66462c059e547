/*
 * Drives the hub's main menu with stub screens and checks where it leads. The constructor enters
 * the hub, registers four templates that carry Guest, and shows menu/Guest. Screen changes are
 * then read from Hub.CurrentFrame or from the static list heard, which Guest fills when a screen
 * starts.
 */
using Quorlane.Client;
using Quorlane.Client.Assets;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Player = Quorlane.TestScenes.Player;

namespace Quorlane.Tests;

/// <summary>Tests where the entries of the main menu lead.</summary>
public sealed class MainMenuTests : GameTest
{
    /// <summary>
    /// Static because the game creates the Guest screens from templates, so they hold no reference
    /// to the test.
    /// </summary>
    static readonly List<string> heard = [];

    static GroundMain Hub => GroundMain.Instance!;

    /// <summary>A screen that handles the entry "edit" itself, and moves the camera for the entry "item_list".</summary>
    sealed class Guest : FrameBase, IMenuScreen
    {
        public override void OnStartFrame(FrameOption opt) => heard.Add($"{Object.Name} {opt.GetStringParam("moveCameraAnime", "-")}");
        bool IMenuScreen.AnswerMenu(string entry) => entry == "edit";
        bool IMenuScreen.LeadsCameraTo(string entry) => entry == "item_list";
    }

    public MainMenuTests()
    {
        EnterHub();
        foreach (string name in (string[])["Guest", "GroundItemList", "MapMain", "CharcterPartyEdit"])
        {
            var template = new SceneObject(name) { Active = false };
            template.Add<Guest>();
            ResourceCache.Instance.PreloadAsset("menu", template);
        }
        GroundMain.SetFrame("menu/Guest");
        Frames(150);
        // Drops what the setup recorded, such as the start of menu/Guest, so that an empty list
        // later means that no screen was opened.
        heard.Clear();
    }

    [Fact]
    public void The_back_key_closes_the_menu_first()
    {
        Hub.Menu.Open();
        Frames(30);
        Player.TakeOverInput();
        Player.PressBack();
        Frames(60);
        Assert.Equal((false, "Guest"), (Hub.Menu.SubPanel.Active, Hub.CurrentFrame!.Name));
    }

    [Fact]
    public void A_screen_that_a_link_asks_for_does_not_lie_below_the_menu()
    {
        Hub.Menu.Open();
        Frames(30);
        GroundMain.SetFrame("menu/MapMain");
        Frames(150);
        Assert.Equal((false, "MapMain"), (Hub.Menu.SubPanel.Active, Hub.CurrentFrame!.Name));
    }

    [Fact]
    public void The_lotteries_stay_when_they_are_asked_for_again()
    {
        GroundMain.SetFrame("gacha/GachaTop");
        FramesUntil(() => Hub.CurrentFrame!.Name == "GachaTop" && !ScreenLocker.IsLocked);
        var shown = Hub.CurrentFrame;
        Hub.Menu.OnButtonClick(new SceneObject("Menu:gacha"));
        Frames(150);
        // Compares the object itself, because a second GachaTop would have the same name.
        Assert.Same(shown, Hub.CurrentFrame);
    }

    [Theory]
    [InlineData(GameOption.FirstDungeonIsCleared, false)]
    [InlineData(GameOption.OpeningIsOver, true)]
    public void There_is_a_map_as_soon_as_there_is_something_to_choose(uint state, bool isThere)
    {
        GameOption.Instance.OpeningState = state;
        Hub.Menu.Open();
        Assert.Equal(isThere, Hub.Menu.MapButton.Active);
    }

    /// <summary>
    /// Guest answers "edit" itself, so no screen starts and the list stays empty. It leads the
    /// camera to "item_list", hence "GroundItemList true", while "map" gives "MapMain false".
    /// </summary>
    [Theory]
    [InlineData("map", "MapMain false")]
    [InlineData("item_list", "GroundItemList true")]
    [InlineData("edit", "")]
    [InlineData("member_blank", "")]
    public void An_entry_closes_the_menu_and_opens_its_screen(string entry, string screen)
    {
        Hub.Menu.Open();
        Frames(30);
        // Something must be selected before the click. Otherwise the check for an empty list below
        // would prove nothing.
        GameData.Instance.CharcterMultiSelectList.Add(1);
        Hub.Menu.OnButtonClick(new SceneObject("Menu:" + entry));
        Frames(150);
        Assert.Equal(screen, string.Join(' ', heard));
        Assert.False(Hub.Menu.SubPanel.Active);
        Assert.Empty(GameData.Instance.CharcterMultiSelectList);
        // A lock that the change of screens took and did not release would show here as a count
        // above 0.
        Assert.Equal(0, ScreenLocker.Instance.lockCount_);
    }
}
