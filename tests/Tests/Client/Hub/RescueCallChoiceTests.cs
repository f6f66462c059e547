using System.Text.Json.Nodes;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using static Quorlane.Client.Hub.UiaCacheRescueCall;

namespace Quorlane.Tests;

/// <summary>Tests how the game chooses a few calls for rescue of each kind.</summary>
public sealed class RescueCallChoiceTests : GameDataTest
{
    static CRescueCall Call(int player, string dungeon)
    {
        var request = new UiaPlayer.CRescueRequest();
        request.SetRescueInfo(new() { dungeonIndex = Key<dg.dungeon.Index>(dungeon), startFloorIndex = 1, deadFloorIndex = 2 },
            new(new JsonObject { ["shared_resource"] = new JsonObject { ["id"] = player, ["expired_at"] = 0 } }));
        return new(request, UiaOtherPlayer.Of(player, Client.GameData.GetNow(), new()));
    }

    static List<CRescueCall> Calls(int first, int count, string dungeon = "D11001") => [.. Enumerable.Range(first, count).Select(player => Call(player, dungeon))];

    /// <param name="friends">The number of friends who call. They are the players from 1 on. The last of them are also the first guild members.</param>
    /// <param name="close">How many calls of friends and guild members the game must choose.</param>
    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(5, 0, 0, 3)]
    [InlineData(0, 2, 0, 2)]
    [InlineData(1, 1, 1, 1)]
    [InlineData(4, 4, 2, 3)]
    public void Nobody_is_offered_twice_and_friends_and_members_come_first(int friends, int members, int both, int close)
    {
        for (int i = 0; i < 20; i++)
        {
            List<CRescueCall> friend = Calls(1, friends), guild = Calls(1 + friends - both, members);
            // Calls of strangers, of a player who is already known, and from an event.
            List<CRescueCall> anybody = [.. Calls(1, 1), .. Calls(100, 5), .. Calls(200, 2, "D13010")];
            var proc = new RescueCallsByKind._RescueListProc(friend, guild, anybody);
            var saved = new UiaPlayer.CRescueCall();
            proc.Calculate(saved);

            Assert.Equal((close, 3, 2, false), (saved.FriendOrGuildList.Count, saved.GeneralList.Count, saved.EventList.Count, saved.IsExpired));
            Assert.Equal(saved.FriendOrGuildList.Count + 5, saved.GetRescueCallPlayerIdSet().Count);
            if (friends > 0) Assert.InRange(saved.FriendOrGuildList[0], 1, friends);
            if (friends > both && members > both) Assert.InRange(saved.FriendOrGuildList[1], 1 + friends - both, friends + members - both);
            if (friends + members > 0) Assert.All(saved.GeneralList, player => Assert.InRange(player, 100, 104));
            Assert.All(saved.EventList, player => Assert.InRange(player, 200, 201));
            if (both > 0) Assert.True(proc.GetCallRecord(friends).OtherPlayer is { IsFriend: true, IsSameGuild: true });
        }
    }

    /// <summary>Dungeons that are open only on certain days have a single difficulty. So the row does not show it.</summary>
    [Theory]
    [InlineData("D11001", true)]
    [InlineData("D13001", false)]
    public void Calls_from_the_story_tell_how_hard_it_is(string dungeon, bool tells)
    {
        var row = Layouts.Create("hub/RescueCall", new SceneObject("Canvas"))!.Get<RescueListItem>()!;
        row.SetRescueCall(Call(1, dungeon), () => { });
        Assert.Equal(tells, row.DifficultyPanel.Object.Active);
    }
}
