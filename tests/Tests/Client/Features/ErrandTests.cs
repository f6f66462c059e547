/*
 * Sends parties on errands through GroundDispatchUtil and checks what the player is told, what it
 * costs and what comes home. Where a test needs an absent party, EnterDungeon must come first,
 * because the state at home is the starting point. The tests then run the client's code, in some
 * cases through Buy, whose text begins with "done" or "refused" and goes on with the dialogs.
 * Results are compared with the Player's parties and purse, and with the result view that stays
 * behind for a finished errand.
 */
using Quorlane.BackendService;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using Quorlane.GameCore;
using Quorlane.TestScenes;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Tests;

/// <summary>Tests who can go on an errand, and how parties come home from errands.</summary>
public sealed class ErrandTests : ShopTest
{
    /// <summary>
    /// The rows below join these texts in the order in which the dialogs must appear. The test
    /// compares just the beginning, so a row need not name what follows its last text.
    /// </summary>
    const string Warning = "ほかのパーティが、おつかいの途中です", Now = "すぐに帰ってきてもらいますか？", Stop = "おつかいをやめますか？";

    static readonly dg.dungeon.Index dungeon = (dg.dungeon.Index)Key<dg.dungeon.Index>("D11001");
    static readonly world.area.Index school = (world.area.Index)Key<world.area.Index>("SCHOOL");

    /// <param name="left">How many of 30 jewels the player has afterwards.</param>
    [Theory]
    [InlineData("1", $"{Warning}", true, 30, false)]
    [InlineData("0 1 1 1", $"{Warning} / {Now} / {Stop} / {Warning}", true, 30, false)]
    [InlineData("0 1 0 0", $"{Warning} / {Now} / {Stop} / おつかいをやめます", false, 30, false)]
    [InlineData("0 0 1", $"{Warning} / {Now} / パーティを呼びもどしますか？", false, 0, true)]
    [InlineData("0 0 0", $"{Warning} / {Now} / パーティを呼びもどしますか？", true, 30, false)]
    public void Another_party_can_go_when_the_first_is_home(string answers, string told, bool isAway, int left, bool hasFound)
    {
        // Thirty jewels are the price of calling the party back: the row "0 0 1" ends with 0
        // jewels, and the other rows still have 30.
        Earn(30);
        Assert.Equal(Const.ResultCode.NoError, GroundDispatchUtil.EnterDungeon(dungeon, school, 0));
        // Each number answers the next dialog. In "0 1 0 0", 0 passes the warning, 1 declines the
        // quick return, 0 stops the errand and the last 0 answers the notice. In the question
        // about calling the party back the meaning is reversed: 1 pays and 0 declines.
        Assert.StartsWith($"done / {told}", Buy(() => GroundDispatchUtil.OpenReturnConfirmDialog(0, school, dungeon), [.. answers.Split(' ').Select(int.Parse)]));
        Assert.Equal((isAway, left), (Player.Parties.All[0].IsAway, JewelsAtServer));
        // An errand that is stopped also brings the party home, but without a result. Only the
        // paid return leaves one.
        Assert.Equal(hasFound, GroundDispatchUtil.ReadDungeonResultView().enableFlag != 0);
    }

    /// <summary>Some errors are temporary. After other errors, the party is still away, and comes home with the next attempt.</summary>
    [Theory]
    [InlineData("INTERNAL_SERVER_ERROR", true)]
    [InlineData("UNSUPPORTED_API_CALLED", false)]
    public void What_cannot_be_saved_at_once_is_found_once(string error, bool passes)
    {
        Earn(0);
        Assert.Equal(Const.ResultCode.NoError, GroundDispatchUtil.EnterDungeon(dungeon, school, 0));
        int money = Player.Purse.Money[0];
        // The hook removes itself before it throws, so exactly one request is refused. A repeated
        // request gets through, and so a temporary error can still end with "done" in the same
        // call.
        Requests.Running!.TestHook = place =>
        {
            if (place != "within") return;
            Requests.Running.TestHook = null;
            throw new RefusedException(error);
        };
        Assert.StartsWith(passes ? "done / " : "refused / ", Buy(() => GroundDispatchUtil.QuitWithSave(0)));
        if (!passes)
        {
            // A refused attempt must change neither the purse nor the absence, or the second
            // attempt would have nothing to bring home.
            Assert.Equal((money, true), (Player.Purse.Money[0], GroundDispatchUtil.IsAway(0)));
            Assert.Equal("done", Buy(() => GroundDispatchUtil.QuitWithSave(0)));
        }
        var view = GroundDispatchUtil.ReadDungeonResultView();
        // The purse must grow by exactly the amounts in the view. If a repeated request paid
        // twice, this sum would be wrong.
        Assert.Equal((money + view.carryVellinCount + view.everyClearRewardVellin, false), (Player.Purse.Money[0], Player.Parties.All[0].IsAway));
    }

    /// <param name="members">The state of each member: at home, in hospital, away with another party, or no member.</param>
    [Theory]
    [InlineData("home home home", null)]
    [InlineData("home none none", null)]
    [InlineData("hospital home home", QUEST_CONFIRMATION__TEXT_MEMBER_TREATMENT)]
    [InlineData("hospital hospital none", QUEST_CONFIRMATION__TEXT_MEMBER_TREATMENT)]
    [InlineData("hospital hospital hospital", QUEST_CONFIRMATION__TEXT_TEAM_TREATMENT)]
    [InlineData("hospital away home", QUEST_CONFIRMATION__TEXT_PARTY_MEMBER_NOT_ON_GROUND)]
    public void Only_who_is_home_and_well_can_go(string members, MESSAGE_MD_COMMON? hindrance)
    {
        var party = Player.Parties.All[1];
        var other = Player.Parties.All[0];
        // The other party is emptied, so that it holds nobody but the character that a row marks
        // as away. That character is a member of both parties at once.
        other.Members = [0, 0, 0];
        foreach (var (place, state) in members.Split(' ').Index())
        {
            if (state == "none") continue;
            Player.Receive(new(Rules.RewardSort.Character, "polka", 1, 1));
            var member = Player.Characters.Last();
            party.Members[place] = member.Id;
            // With the largest possible time, the treatment cannot end during the test.
            if (state == "hospital") member.HospitalUntil = int.MaxValue;
            if (state == "away") other.Members[0] = member.Id;
        }
        // The errand must start before Data is updated, because FindHindrance gets its party from
        // Data and would otherwise not see the absence.
        if (members.Contains("away")) Assert.Equal(Const.ResultCode.NoError, GroundDispatchUtil.EnterDungeon(dungeon, school, 0));
        Data.UpdatePartyWarehouse(true);
        Data.UpdatePartyUnitAll();
        // Absence counts before illness, as "hospital away home" shows. Two patients and an empty
        // place give the text for a member; only three patients give the one for the team.
        Assert.Equal(hindrance, GroundDispatchPreparation.FindHindrance(Data.GetPartyUnit(1)!));
    }

    /// <summary>
    /// The first party is back from its errand. The game must welcome it only if the player needs this party, and not if the player needs a party
    /// that rests in a dungeon.
    /// </summary>
    [Theory]
    [InlineData(Const.PartyUnitPlayingStatus.Delivery, "おかえり！")]
    [InlineData(Const.PartyUnitPlayingStatus.SuspendPlay, "探索中です")]
    public void Whoever_is_needed_is_welcomed_and_nobody_in_their_place(Const.PartyUnitPlayingStatus where, string told)
    {
        Assert.Equal(Const.ResultCode.NoError, GroundDispatchUtil.EnterDungeon(dungeon, school, 0));
        var party = Player.Parties.All[0];
        // Moving the date back by a day ends the errand without waiting. Dispatch is filled by
        // EnterDungeon, so the order matters.
        party.Dispatch = party.Dispatch! with { Date = ABS_UTIL.GetQelDateTime(Client.GameData.GetNow().AddDays(-1)) };
        GroundDispatchUtil.TellAbsence(where, TEAM_EDIT__WARNING_TEAM_BUSY);
        Frames(5);
        // Single also makes sure that no second dialog has opened.
        Assert.Equal(told, GameScene.Dialogs.Single().m_textTitleText.Text);
    }

    /// <summary>
    /// The money carried home and the reward for clearing are added, 120 + 50 = 170, and the boss's
    /// item is the only find. With enableFlag at 0, the same view is worth nothing.
    /// </summary>
    [Fact]
    public void Money_is_counted_together()
    {
        var view = new KorvoDungeonResultViewParameter
        {
            enableFlag = 1, carryVellinCount = 120, everyClearRewardStatus = KorvoConst.RewardStatus.NormalGet,
            everyClearRewardVellin = 50, bossDropRewardItemIndex = Key<dg.item.Index>("CRYSTAL_BLUE"),
        };
        var (money, finds) = GroundDispatchUtil.CountFinds(view, new());
        Assert.Equal((170, view.bossDropRewardItemIndex), (money, Assert.Single(finds).itemIndex));
        view.enableFlag = 0;
        // The pattern always matches. It only gives the result a name, so that both of its parts
        // can be compared in one expression.
        Assert.Equal((0, 0), GroundDispatchUtil.CountFinds(view, new()) is var nothing ? (nothing.Money, nothing.Finds.Length) : default);
    }

    /// <summary>A link from outside can contain any party and any mode.</summary>
    [Fact]
    public void Only_parties_that_are_away_can_be_looked_after()
    {
        string[] anybody =
            ["DispatchPreparation?Mode=Dispatching&Unit=0", "DispatchProgress?UnitIndex=0", "DispatchResult?UnitIndex=0", $"DispatchPreparation?Dungeon={(uint)dungeon}"];
        string[] nobody = ["DispatchPreparation", "DispatchPreparation?Mode=Dispatching&Unit=16", "DispatchComplete", "DispatchResult", "DispatchResult?UnitIndex=-5"];
        // The last path only prepares an errand to a dungeon, so it opens even while everybody is
        // at home.
        Assert.Equal([false, false, false, true], anybody.Select(path => Opens("menu/" + path)));
        Assert.Equal(Const.ResultCode.NoError, GroundDispatchUtil.EnterDungeon(dungeon, school, 0));
        Assert.All(anybody, path => Assert.True(Opens("menu/" + path)));
        // Party 0 is away by now, so these paths fail because they name no party, or one that is
        // not on an errand.
        Assert.DoesNotContain(true, nobody.Select(path => Opens("menu/" + path)));
    }

    /// <summary>
    /// 6 and 7 lie on both sides of a border between two texts, so a shifted border fails one of
    /// these rows.
    /// </summary>
    [Theory]
    [InlineData(0, QUEST_CONFIRMATION__TEXT_DIVU_1), InlineData(3, QUEST_CONFIRMATION__TEXT_DIVU_3)]
    [InlineData(6, QUEST_CONFIRMATION__TEXT_DIVU_4), InlineData(7, QUEST_CONFIRMATION__TEXT_DIVU_5)]
    public void The_spirit_knows_what_to_expect(int worth, MESSAGE_MD_COMMON comment) => Assert.Equal(comment, new GroundDispatchDivuTextCondition().GetDivuTextId(worth));
}
