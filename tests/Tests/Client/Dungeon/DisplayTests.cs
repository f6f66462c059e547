/*
 * Feeds the shared view data by hand, calls the display's update methods and reads what the screen
 * then shows. No run is active, so a test has to trigger each update itself after writing the
 * data. The view data belongs to the GameData singleton, whereas the screen is created anew for
 * each test.
 */
using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests how the display of a run shows the records that the game core sends.</summary>
public sealed class DisplayTests : GameDataTest
{
    readonly DungeonMain screen = Layouts.Create("main/DungeonMain").Get<DungeonMain>()!;

    static KorvoMainPanelViewData View => GameData.Instance.viewData_;

    /// <summary>
    /// Hit points are filled up to four digits: 7 gets three dim zeros and 999 gets one. With 1234
    /// there is nothing to dim, so the colour tag is left out entirely.
    /// </summary>
    [Theory]
    [InlineData(7, "<color=#718ca0>000</color>7")]
    [InlineData(42, "<color=#718ca0>00</color>42")]
    [InlineData(999, "<color=#718ca0>0</color>999")]
    [InlineData(1234, "1234")]
    public void Zeros_in_front_are_dim(int hp, string text) => Assert.Equal(text, DungeonStatusManager.get_hitpoint_text(hp));

    /// <summary>
    /// Each face reaches up to and including its limit, so 20 and 21 differ, as do 70 and 71. The
    /// last face is for a completely full belly.
    /// </summary>
    [Theory]
    [InlineData(0, "0")]
    [InlineData(20, "20")]
    [InlineData(21, "50")]
    [InlineData(70, "50")]
    [InlineData(71, "Max")]
    [InlineData(100, "FullMax")]
    public void Hunger_has_five_faces(short belly, string face)
    {
        View.XID[0] = 1;
        View.index[0] = Key<dg.creature.Index>("minato");
        View.hp[0] = 9;
        View.maxhp[0] = 9;
        View.belly[0] = belly;
        View.maxbelly[0] = 100;
        screen.statusMgr_.plates_[0].Show(View, 0, default);
        // The part "Hunger_" must be included, because "FullMax" also ends with "Max".
        Assert.EndsWith("Hunger_" + face, screen.statusMgr_.plates_[0].charaBellyIcon_.Sprite!.Name);
    }

    [Fact]
    public void A_surprise_is_told_once_and_not_talked_over()
    {
        var words = screen.statusMgr_.Mascot.bazookaStatus_;
        SetMood(mode: 2);
        string usual = words.Text;
        ShowSurprise(20);
        string surprised = words.Text;
        SetMood(mode: 3);
        // The mood has changed underneath, but the surprise keeps its words until its time is
        // over.
        Assert.Equal(surprised, words.Text);
        Frames(130);
        // Update the display here, because it is hidden without a run and gets no updates.
        screen.statusMgr_.Update();
        string next = words.Text;
        ShowSurprise(20);
        // The same surprise comes a second time and must not replace the usual words again.
        Assert.Equal(next, words.Text);
        // Proves that the three texts really differ; otherwise the comparisons above could pass
        // without any change on the display.
        Assert.Equal(3, new[] { usual, surprised, next }.Distinct().Count());

        void SetMood(byte mode)
        {
            View.bazookaMode = mode;
            screen.statusMgr_.updateDivuAnime();
        }
        void ShowSurprise(int mode)
        {
            View.interruptBazookaMode = mode;
            screen.statusMgr_.InterruptBazookaAnime();
        }
    }

    [Fact]
    public void The_order_of_turns_keeps_who_stays_in_it()
    {
        View.leaderChangeEnableMode = KorvoConst.LeaderChangeEnableMode.ScrambleMove;
        var first = Order(5, 6, 7);
        var then = Order(6, 7, 5);
        // The same panel objects must come back in the new order, 6, 7, 5. New panels with the
        // right content would fail here.
        Assert.Equal([first[1], first[2], first[0]], then);
        View.leaderChangeEnableMode = KorvoConst.LeaderChangeEnableMode.Enable;
        Assert.Empty(Order(6));
        Assert.False(screen.turnPanelWindow_.Object.Active);

        // Writes the order into every second entry, updates the window and returns the active
        // panels, sorted by the given order. Old entries are cleared first, so whoever is missing
        // from the new order does not linger.
        DungeonTurnPanel[] Order(params uint[] who)
        {
            Array.Clear(View.turnPanelXID);
            // Leave gaps between the entries. The panels must still follow each other without gaps.
            foreach (var (at, xid) in who.Index())
            {
                View.turnPanelXID[at * 2] = xid;
                View.turnPanelData[at * 2] = Key<dg.creature.Index>("minato");
            }
            screen.turnPanelWindow_.UpdateTurnPanel();
            return [.. screen.turnPanelWindow_.panelRoot_.Children.Where(panel => panel.Active).Select(panel => panel.Get<DungeonTurnPanel>()!)
                .OrderBy(panel => Array.IndexOf(who, panel.Xid))];
        }
    }
}
