/*
 * Checks when a finished dungeon leads to a secret area, and which players hear of it. A find
 * depends on the points, on the result of the run and on the areas already known, so the tests set
 * points and areas in the shared player data before they call TryFriendDungeonDiscover. The last
 * test needs no find: it draws listeners from players that the service returns.
 */
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;

namespace Quorlane.Tests;

/// <summary>Tests the secret areas that players find and share with friends.</summary>
public sealed class FriendDungeonTests : GameDataTest
{
    static UiaPlayer.CFriendDungeon Found => UiaData.Instance.Player.FriendDungeon;

    /// <param name="known">How many of the two secret areas the player already knows.</param>
    [Theory]
    [InlineData(100, 0, DungeonResultCode.Clear, true)]
    [InlineData(100, 1, DungeonResultCode.Clear, true)]
    [InlineData(100, 2, DungeonResultCode.Clear, false)]
    [InlineData(0, 0, DungeonResultCode.Clear, false)]
    [InlineData(100, 0, DungeonResultCode.Dead, false)]
    public void A_find_uses_up_the_points_that_led_to_it(int points, int known, DungeonResultCode result, bool isFound)
    {
        // The known areas are still open for an hour, so they count as known during the test.
        foreach (string area in new[] { "COURTYARD", "SHORTCUT" }.Take(known)) Found.AddDiscoveredArea(5, (int)Key<world.area.Index>(area), Client.GameData.GetNow().AddHours(1));
        Data.WriteFriendDungeonPoint(points);
        var find = UiaData.Instance.TryFriendDungeonDiscover(result);
        // With 100 points and one known area, a find leaves 0 points and two areas. With both
        // areas known, the 100 points and the two areas stay.
        Assert.Equal((isFound, isFound ? 0 : points, known + (isFound ? 1 : 0)), (find != null, Data.ReadFriendDungeonPoint(), Found.DiscoveredAreaList.Count));
        // A new area stays open for 24 hours. Some time has passed since the find, so slightly
        // less is left.
        if (find != null) Assert.InRange((find.DiscoveredArea.ExpiredAt - Client.GameData.GetNow()).TotalHours, 23, 24);
    }

    /// <summary>A player who already has the largest number of areas must keep the points, because no further area can be added.</summary>
    [Fact]
    public void Who_has_found_enough_keeps_the_points()
    {
        // The areas are plain numbers from 1 up to the maximum. Here the length of the list
        // matters, not which areas it holds.
        for (int area = 1; area <= SkProbability.FD_DISCOVER_MAX; area++) Found.AddDiscoveredArea(5, area, Client.GameData.GetNow().AddHours(1));
        Data.WriteFriendDungeonPoint(100);
        Assert.Null(UiaData.Instance.TryFriendDungeonDiscover(DungeonResultCode.Clear));
        Assert.Equal(100, Data.ReadFriendDungeonPoint());
    }

    /// <summary>
    /// Somebody can be in several groups at once, but must be drawn only once.
    /// </summary>
    [Fact]
    public void A_few_hear_of_it_and_each_once()
    {
        SkData.LetOthersCatchUp();
        List<UiaOtherPlayer> players = [];
        UiaData.Instance.sk.SearchForPlayer(new(SkConst.SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL), ["public_data"], PlayerSearchOrder.KEY_ASC, 1, 20)
            .Done(reply => players = SkUtil.CreateOtherPlayerList(reply));
        // The list is filled only when the reply arrives, so this must come before the first use
        // of players. The slices below need at least 15 of them.
        SkData.Finish();
        var some = players[..3];
        // The same three players form all the groups, so the result is 3 and not 9.
        Assert.Equal(3, FriendDungeons.ChoosePlayersToTell(1, some, some, some).Count);
        var drawn = FriendDungeons.ChoosePlayersToTell(1, players[..10], players[5..15], players);
        // The first two groups share five players, and the third contains both. The second pair of
        // values is equal only if nobody was drawn twice.
        Assert.Equal((SkProbability.FD_LOTTERY_COUNT, drawn.Count), (drawn.Count, drawn.Distinct().Count()));
    }
}
