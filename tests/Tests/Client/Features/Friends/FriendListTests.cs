using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Sorting;
using static Quorlane.Client.PlayerData.UiaPlayer.CFriendDungeon;
using static Quorlane.Client.Ui.Sorting.CharacterSortKey;
using static Quorlane.Client.Ui.Sorting.SortOrder;

namespace Quorlane.Tests;

/// <summary>Tests the order of friends, and the order of the secret areas that a player looks for.</summary>
public sealed class FriendListTests : GameDataTest
{
    /// <summary>
    /// Friends for the tests. A was the last one to play, and C is the oldest friend. All lend the same character, and B and C even at the same
    /// level.
    /// </summary>
    static UiaOtherPlayer[] Friends =>
        [Friend("A", 9, 30, updated: 300, since: 200), Friend("B", 5, 10, updated: 100, since: 300), Friend("C", 7, 10, updated: 200, since: 100, favorite: 1)];

    static UiaOtherPlayer Friend(string name, int schoolLevel, int level, int updated, int since, int favorite = 0)
    {
        var shown = SkUtil.CreateNpcJson(1, name, schoolLevel, (dg.creature.Index)Const.CreatureIndex.PRIEST_04_01, level)["player_data"].AsObject!.DeepClone();
        return new(new(new JsonObject { ["player_id"] = 1, ["updated_at"] = updated, ["player_data"] = shown })) { FriendDate = SkUtil.GetDateTime(since), Favorite = favorite };
    }

    [Theory]
    [InlineData(LastPlay, Asc, "ACB")]
    [InlineData(LastPlay, Desc, "BCA")]
    [InlineData(Register, Asc, "BAC")]
    [InlineData(SchoolRank, Asc, "BCA")]
    [InlineData(FriendName, Desc, "CBA")]
    [InlineData(FriendLock, Desc, "CAB")]
    [InlineData(Level, Desc, "ACB")]
    public void Friends_are_sorted_by_what_they_are_or_whom_they_lend(CharacterSortKey key, SortOrder order, string expected) =>
        Assert.Equal(expected, Sorted(new() { CharacterSortKey = key, SortOrder = order }));

    [Fact]
    public void A_filter_looks_at_their_characters() => Assert.Equal("", Sorted(new() { HasAllRarityFileter = false, RarityFilter = [6] }));

    static string Sorted(SortOption option) =>
        string.Concat(OtherPlayerSorting.SortFilterOtherPlayer(Friends, option, friend => friend.FriendDate).Select(friend => friend.PublicData.Name));

    /// <param name="before">The areas that the player wants, the most wanted one first; 0 for none.</param>
    [Theory]
    [InlineData("000", 1, 4, "4")]
    [InlineData("120", 0, 2, "21")]
    [InlineData("120", 2, 1, "21")]
    [InlineData("120", 1, 2, "12")]
    [InlineData("123", 1, 4, "143")]
    public void No_place_is_wanted_twice(string before, int target, int area, string after)
    {
        var wishes = new UiaPlayer.CFriendDungeon();
        wishes.SetAttentionList([.. GroundFriendDungeonSelect.Put([.. before.Select(old => new CAttention(old - '0', old - '0'))], target, new(area, 9))]);
        Assert.Equal(after, string.Concat(wishes.AttentionList.Select(wish => wish.AreaIndex)));
        Assert.Equal(9, wishes.AttentionList.Single(wish => wish.AreaIndex == area).ItemIndex);
    }
}
