/*
 * Checks the whole course of an errand: the forecast of its worth, the departure, the state kept
 * over a restart, and the return with or without finds. The messages work on the player's parties,
 * so the departure must come before the end of the errand. A second test checks how many parties
 * can be on an errand at once.
 */
using Quorlane.Client.Native;
using Quorlane.GameCore;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests errands, on which a party goes to a dungeon by itself.</summary>
public sealed class DispatchTests : GameDataTest
{
    /// <summary>
    /// Sent along as parameter1, and expected back unchanged from the party's marker.
    /// </summary>
    const int Start = 0x0D050900;

    static PlayerParty Party => Player.Parties.All[0];

    /// <summary>Returns a request that sends a party on an errand. The day is in July 2026, and the 6th is a Monday.</summary>
    static KorvoDeliveryDungeonParameter Wish(string dungeon = "D11001", short unit = 0, int day = 6) => new()
    {
        dungeonIndex = Key<dg.dungeon.Index>(dungeon), areaIndex = Key<world.area.Index>("SCHOOL"), unitIndex = unit,
        dateTime = ABS_UTIL.GetQelDateTime(2026, 7, day, 13, 5, 9), parameter0 = (int)Key<world.area.Index>("SCHOOL"), parameter1 = Start,
    };

    static int Send(MsgV8 message, object? load = null, int p0 = 0, int p1 = 0) => Bind.KorvoCall_EdiAPI_V8(message, here, load, p0, p1);

    /// <summary>The party always finds gears. How many other items it finds depends on the party, and there are more on Thursdays.</summary>
    [Theory, InlineData(1, 6, 7), InlineData(1, 9, 10), InlineData(0, 6, 0)]
    public void The_party_comes_home_with_what_it_has_found(int finishes, int day, int count)
    {
        int worth = Send(MsgV8.ReadDeliveryDungeonRewardValue, Wish());
        Assert.Equal((6, 0), (worth, Send(MsgV8.DeliveryDungeon, Wish(day: day))));
        Restart();
        var marker = Data.ReadPartyUnitAll()[0];
        Assert.Equal((5, Start, worth), (marker.status, marker.deliveryParameter1, marker.deliveryRewardValue));
        // Read after the departure, so the comparisons below see only what the return brings.
        int money = Player.Purse.Money[0], gears = Player.CountOf("ELEMENT_GEAR");

        Assert.Equal(0, Send(MsgV8.QuitDeliveryDungeon, null, 0, finishes));
        // The party is already home, so the errand cannot end twice.
        Assert.NotEqual(0, Send(MsgV8.QuitDeliveryDungeon, null, 0, finishes));
        marker = Data.ReadPartyUnitAll()[0];
        Assert.Equal((1, Key<dg.dungeon.Index>("D11001")), (marker.status, marker.dungeonIndex));
        var view = new KorvoDungeonResultViewParameter();
        var finds = new KorvoDungeonDeathPenaltyParameter();
        Send(MsgV8.ReadDungeonResultView, view);
        Send(MsgV8.ReadDungeonDeathPenalty, finds);
        // Both result windows are enabled only for a finished errand.
        Assert.Equal((finishes, finishes), (view.enableFlag, finds.enableFlag));
        Assert.Equal(count, finds.itemBagIndex.Count(item => item != 0));
        Assert.Equal(money + view.carryVellinCount + view.everyClearRewardVellin, Player.Purse.Money[0]);
        Assert.Equal(finishes == 1, Player.CountOf("ELEMENT_GEAR") > gears && view.everyClearRewardStatus == RewardStatus.NormalGet);
    }

    [Fact]
    public void Only_one_party_is_away()
    {
        // The second party needs a member of its own, so that its refusal comes from the errand of
        // the first.
        Player.Parties.All[1].Members[0] = Player.Characters.Last().Id;
        Party.Members = [Player.Characters.First().Id, 0, 0];
        Assert.Equal(0, Send(MsgV8.DeliveryDungeon, Wish()));
        foreach (short unit in new short[] { 0, 1 })
            Assert.Equal((int)ResultCode.EnterDungeonError_BadUnitStatus, Send(MsgV8.DeliveryDungeon, Wish(unit: unit)));
        // The limit holds for errands only: the second party may still enter the same dungeon in
        // the usual way.
        var other = new KorvoEnterDungeonParameter { dungeonIndex = Wish().dungeonIndex, unitIndex = 1, dateTime = Wish().dateTime };
        Assert.Equal(0, Send(MsgV8.IsEnterDungeon, other));
    }
}
