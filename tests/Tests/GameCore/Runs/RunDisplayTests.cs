/*
 * Checks what the client is shown of a run: the main panel, the bag, banners, losses, the result
 * and notices about buttons. Each test sets up a run, mostly through helpers of the base class,
 * changes it by commands or directly, and compares the fields of a view. Of builds a view from the
 * run, so the tests call it again after a change. Notices keeps state between calls, so a test
 * uses one such object throughout.
 */
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;
using static Quorlane.Records.KorvoItemMenuParameterConstant;

namespace Quorlane.Tests;

public class RunDisplayTests : DungeonTest
{
    [Fact]
    public void Plates_follow_the_party()
    {
        Enter(setup => setup with { Party = [setup.Party[0], setup.Party[1], setup.Party[2] with { Id = 0x7FFFFFF0, IsHelper = true }] }, "minato",
            "akari", "haruka");
        var view = PanelView.Of(Run);
        // The arrays have four places in party order. Three members leave the last place at 0, and
        // the helper keeps its large id instead of getting 3.
        Assert.Equal([1, 2, 0x7FFFFFF0, 0], view.XID);
        Assert.Equal([5625584, Tables.Species["akari"].Key(), Tables.Species["haruka"].Key(), 0], view.index);
        Assert.Equal("アカリ・ヒナタ", KorvoV8.GetStringByKorvoNameArray(view.name0, view.name1, view.name2, 1));
        Assert.Equal([0, 0, 1, 0], view.sukettoFlag);
        Assert.Equal([0, 1, 0, 0], view.leaderMode);
        Assert.Equal((0, KorvoConst.LeaderChangeEnableMode.Enable), (view.currentFaceIndex, (int)view.leaderChangeEnableMode));
        Assert.All(view.turnPanelXID, entry => Assert.Equal(0u, entry));

        Do(new(Act.Lead, 2));
        Do(new(Act.CommandAll));
        // The leader is now member 2, at index 1. Losing all but one life point sets the pinch
        // flag there. The fallen first member shows 0 life and must be missing from the turn
        // panel, which was empty before the command for all.
        Leader.Hurt(Leader.Hp - 1, null);
        Run.Party.Members[0].Fall(null);
        view = PanelView.Of(Run);
        Assert.Equal((1, KorvoConst.LeaderChangeEnableMode.ScrambleMove, 0, 1),
            (view.currentFaceIndex, (int)view.leaderChangeEnableMode, view.hp[0], view.pinchFlag[1]));
        Assert.Contains(2u, view.turnPanelXID);
        Assert.DoesNotContain(1u, view.turnPanelXID);
    }

    /// <summary>The client may still show a button of the previous run as held. So each run first reports the state of all buttons.</summary>
    [Fact]
    public void Each_run_begins_with_what_the_buttons_do()
    {
        Enter("minato");
        var notices = new Notices();
        var controls = new Controls();
        Assert.Equal([0, 0, 0, 0], TakeButtonStates());
        // Nothing has changed since the last call, so nothing is told. Once the wait button is
        // held, one change is told and not all four states.
        Assert.Empty(TakeButtonStates());
        controls.IsWaitButtonHeld = true;
        Assert.Equal([1], TakeButtonStates());

        int[] TakeButtonStates()
        {
            notices.TellButtonStates(Run, controls);
            var all = new List<int>();
            // Takes notices until none is left, so that nothing remains for the next call. Any
            // other kind of notice becomes -1 and makes the comparison fail.
            while (notices.Take(Run) is { } notice)
                all.Add(notice.Parameter switch
                {
                    KorvoNomovePanelParameter panel => panel.param,
                    KorvoDirectionPanelParameter panel => panel.param,
                    KorvoCancelledPanelParameter panel => panel.param,
                    _ => -1,
                });
            return [.. all];
        }
    }

    [Fact]
    public void A_banner_that_comes_late_leaves_the_buttons_for_where_the_party_is()
    {
        Enter("minato");
        var notices = new Notices();
        // The event is announced while no stairs are there yet. If the stairs were placed first,
        // the banner would not be late and the test would prove nothing.
        notices.AnnounceEvents(Run, [new ItemTaken(Leader.Id, 0, "POTION_HEAL_1", 1)]);
        Run.Place(Run.NewItem(Tables.Items["STAIRS_DOWN"]), Leader.At);
        var banner = Assert.IsType<KorvoHintBalloonViewParameter>(notices.Take(Run)!.Value.Parameter);
        Assert.Equal(KorvoConst.HintBalloonMode.ViewWithButtonByFootMode, banner.subButtonMode);
    }

    [Fact]
    public void A_crystal_tells_at_once_how_far_it_has_grown()
    {
        Enter("minato");
        Run.Place(Run.NewItem(Tables.Items["CRYSTAL_OF_CALM"], 23), Leader.At);
        // Events that give no banner of this type are dropped, so exactly one banner must be left,
        // with the 23 given to NewItem above.
        Assert.Equal([23], Do(new(Act.PickUp)).Select(happened => BalloonView.Of(Run, happened)).OfType<KorvoHintBalloonViewParameter>().Select(banner => (int)banner.count));
    }

    /// <summary>Copies the changed parts into the old display, as the client does. The result must be equal to the new display.</summary>
    [Fact]
    public void Parts_tell_all_that_changed()
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11002"], Money = 300 }, "minato", "akari", "haruka");
        var pilot = new Pilot(Run);
        var shown = PanelView.Of(Run);
        int small = 0;
        for (int turn = 0; Run.Ending == null && turn < 600; turn++)
        {
            // Turns 0, 50, 100 and so on give the command for all, unless a question is open. The
            // pilot chooses the command in the other turns.
            Do(turn % 50 == 0 && Run.Question == null ? new(Act.CommandAll) : pilot.ChooseCommand());
            var now = PanelView.Of(Run, pilot.Errand);
            foreach (var part in PanelParts.FindChanges(shown, now, turn))
            {
                if (part is KorvoMainPanelViewDataPartKeySmall) small++;
                Apply(part, ref shown);
            }
            Assert.Equivalent(now, shown, strict: true);
            Assert.Empty(PanelParts.FindChanges(shown, now, turn));
        }
        // Without this count, the test would also pass if each change came as a whole new view.
        Assert.True(small > 50);

        static void Apply(IKorvo part, ref KorvoMainPanelViewData view)
        {
            // A whole view replaces the caller's variable, so the view is passed by ref. Other
            // parts write into the view that is already there, and the two keyed kinds are given
            // their own sendkey for this.
            if (part is KorvoMainPanelViewData whole) view = whole;
            else if (part is KorvoMainPanelViewDataPartKeySmall few) few.CopyTo(view, few.sendkey);
            else if (part is KorvoMainPanelViewDataPartKeyAll all) all.CopyTo(view, all.sendkey);
            else ICopiesTo<KorvoMainPanelViewData>.Copy(part, view);
        }
    }

    const uint Bag = MethodIndex_Throw | MethodIndex_Place;

    /// <summary>
    /// Each row has the carried item, the item underfoot (empty for none), and the methods expected
    /// for each of them. Place is only offered on a free cell: over food the potion gets Exchange
    /// instead, and over stairs it keeps just ItemUse and Throw.
    /// </summary>
    public static TheoryData<string, string, uint, uint> Situations => new()
    {
        { "POTION_HEAL_1", "", MethodIndex_ItemUse | Bag, 0 },
        { "POTION_HEAL_1", "FOOD_RICE_1", MethodIndex_ItemUse | MethodIndex_Throw | MethodIndex_Exchange,
            MethodIndex_ItemUse | MethodIndex_Throw | MethodIndex_PickupFoot },
        { "POTION_HEAL_1", "STAIRS_DOWN", MethodIndex_ItemUse | MethodIndex_Throw, MethodIndex_ItemUse | MethodIndex_Kaidan },
        { "POTION_HEAL_1", "STAIRS_PORTAL", MethodIndex_ItemUse | MethodIndex_Throw, MethodIndex_ItemUse | MethodIndex_Portal },
        { "STONE_1", "", Bag, 0 },
    };

    [Theory, MemberData(nameof(Situations))]
    public void Things_offer_what_the_rules_allow(string carried, string underfoot, uint inBag, uint onFloor)
    {
        Enter();
        Carry(Tables.Items.Find(carried)?.Code ?? Tables.Items.First(type => type.Kind == ItemKind.Stone).Code);
        // The floor may already have an item under the leader, which would spoil the rows that
        // expect none.
        if (Run.Floor.ItemAt(Leader.At) is { } old) Run.RemoveItem(old);
        if (underfoot != "") Run.Place(Run.NewItem(Tables.Items[underfoot]), Leader.At);
        var view = BagView.Of(Run);
        Assert.Equal((inBag, onFloor, underfoot != ""), (view.itemMethod[0], view.footItemMethod, view.footItemXID != 0));
        Assert.Equal((20, 0u), (view.BagUsefulSize, view.itemXID[1]));
        Carry("SCROLL_TRAP_CREATE");
        Assert.Equal(1, PanelView.Of(Run).warehouseCapsuleCount);
        // If this flag is set, the client uses stairs at once. It is set only if the player has pressed the button for the item under the leader.
        Assert.Equal((0, underfoot != "" ? 1 : 0), (view.footFlag, BagView.Of(Run, fromUnderfootButton: true).footFlag));
    }

    /// <summary>Rescuers win no event points, so the display does not show these points to them.</summary>
    [Theory]
    [InlineData("D11001", 0, 0)]
    [InlineData("D13009", 1, 1)]
    [InlineData("D13005", 0, 1)]
    [InlineData("D13005", 0, 0, 2)]
    public void Towers_show_the_score_and_events_their_points(string dungeon, byte score, byte points, int rescueFloor = 0)
    {
        // Use the shared tables, because the client reads its rows from them.
        var run = Run.Begin(GameTables.Shared, new(GameTables.Shared.Dungeons[dungeon], 3)
        {
            Party = [new(1, GameTables.Shared.Species["minato"], 30)], RescueFloor = rescueFloor,
        });
        var before = PanelView.Of(run);
        Assert.Equal((score, points, 0), (before.babelScoreEnableFlag, before.eventPointEnableFlag, before.babelScore));
        run.EnterFloor(run.FloorNumber + 1);
        run.Tally.FloorsPassed++;
        // The score starts at 0 in each row. After one more floor it must be above 0 for D13009,
        // whose score flag is 1, and not for the others.
        Assert.Equal(score != 0, PanelView.Of(run).babelScore > 0);
    }

    [Fact]
    public void Losses_are_known_before_the_party_gives_up()
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11006"] }, "minato", "akari");
        for (int i = 0; i < 12; i++) Carry("POTION_HEAL_1");
        byte[] before = LossView.Of(Run).itemBagLostFlag;
        // Of the 12 potions some must be lost and some kept. If all flags were alike, the
        // comparison after giving up could not show that the same items were chosen.
        Assert.InRange(before.Sum(flag => flag), 1, 11);
        Do(new(Act.GiveUp));
        Assert.Equal(before, LossView.Of(Run).itemBagLostFlag);
    }

    [Fact]
    public void Results_tell_what_was_carried_and_lost()
    {
        Enter("minato", "akari");
        Assert.Equal(0, ResultView.Of(Run).enableFlag);
        var potion = Carry("POTION_HEAL_1");
        Do(new(Act.GiveUp));
        var view = ResultView.Of(Run);
        Assert.Equal((1, 0, potion.Id, "いやしの薬"), (view.enableFlag, view.exitResult, view.carryItemXID[0],
            KorvoV8.GetStringByKorvoCharArray(view.carryItemName, 0)));
        Assert.Equal(Run.Result!.Score.Sum, view.GetScore64bit());
        // The potion may be lost or kept. The test only demands that both views agree about the
        // first item.
        Assert.Equal(LossView.Of(Run).itemBagLostFlag[0] == 1, view.carryItemLostMode[0] == 1);
    }
}
