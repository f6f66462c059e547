/*
 * Builds the footer from its layout and checks which tabs can be reached and seen for a footer
 * type and a set of unlock flags. The flags live in the shared GameOption, which the constructor
 * creates before the footer and Dispose deletes.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using static Quorlane.Client.Hub.GroundMainFooter.FooterType;
using static Quorlane.Client.Shell.GameOption;

namespace Quorlane.Tests;

/// <summary>Tests the tabs below the maps. Some of them are unlocked in the course of the game.</summary>
public sealed class MapTabsTests : GameDataTest
{
    readonly GroundMainFooter footer;

    public MapTabsTests()
    {
        GameOption.CreateInstance();
        GameOption.Instance.UiUnlockFlag = 0;
        footer = Layouts.Create("hub/Footer", new SceneObject("Canvas"))!.Get<GroundMainFooter>()!;
    }

    /// <summary>
    /// The footer is asked to start on tab 1. On Dispatch a refused tap on tab 3 leaves it there.
    /// On Map, tab 1 needs DungeonEvent, so with only DungeonBabel open the footer ends on 0.
    /// </summary>
    [Theory]
    [InlineData(Map, UiUnlock.DungeonEvent, 1, 1)]
    [InlineData(Map, UiUnlock.None, 1, 0)]
    [InlineData(Map, UiUnlock.DungeonBabel, 3, 0)]
    [InlineData(Map, UiUnlock.Rescue, 3, 3)]
    [InlineData(Dispatch, UiUnlock.Rescue, 3, 1)]
    public void A_tap_leads_only_where_the_player_may_go(GroundMainFooter.FooterType type, UiUnlock open, int tab, int shown)
    {
        if (open != UiUnlock.None) GameOption.Instance.SetUiUnlock(open, true);
        footer.SetType(new() { FooterType = type, FooterTabNum = 1 });
        footer.TabMenu.impl!.tabDisableObject[tab].Click.Invoke();
        Assert.Equal(shown, footer.TabMenu.currentTab);
    }

    [Fact]
    public void What_is_closed_cannot_be_seen()
    {
        GameOption.Instance.SetUiUnlock(UiUnlock.Rescue, true);
        // The same footer changes its type three times, so visibility must be worked out anew at
        // each SetType.
        footer.SetType(new() { FooterType = Dispatch });
        Assert.False(IsVisible(3));
        footer.SetType(new() { FooterType = Map });
        Assert.Equal([0, 2], Enumerable.Range(0, 4).Where(IsVisible));
        footer.SetType(new() { FooterType = Shop });
        Assert.False(footer.FooterBar.Active);
    }

    /// <summary>
    /// A tab without an AlphaGroup counts as visible too.
    /// </summary>
    bool IsVisible(int tab) => footer.TabMenu.impl!.tabDisableObject[tab].Object.Get<AlphaGroup>() is not { Alpha: 0 };

    public override void Dispose()
    {
        GameOption.DeleteInstance();
        base.Dispose();
    }
}
