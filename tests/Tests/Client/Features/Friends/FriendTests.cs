/*
 * Plays both sides of the social features: the client under test acts through UiaData, and other
 * players act through As, which sends requests to the service in their name. The constructor must
 * run first, since it saves the player's own data and creates the three others whose ids the tests
 * use. A typical test lets the others act, lets the client fetch or answer, and then compares the
 * client's counts and lists with what the service returns. Failures are produced with TestHook on
 * the running service.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.BackendService;
using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using GameData = Quorlane.Client.GameData;
using static Quorlane.Client.PlayerData.UiaOtherPlayer.EFriendStatus;

namespace Quorlane.Tests;

/// <summary>Tests the relations between players, and the requests between their games.</summary>
public sealed class FriendTests : GameDataTest
{
    /// <summary>
    /// The order matters: ids has the same order, and Told sorts by it.
    /// </summary>
    static readonly string[] others = ["ハル", "ナギ", "リク"];

    /// <summary>
    /// The service's id for the player whose game is under test. As reaches the same player under
    /// the name "here".
    /// </summary>
    readonly int me;
    readonly int[] ids;

    static UiaData Online => UiaData.Instance;
    static UiaPlayer.CFriend Counts => Online.Player.Friend;

    public FriendTests()
    {
        Frames();
        me = (int)As("here", "GetPlayerStatus")["player_id"]!;
        Online.Player.Begin(30, 1, "名なし");
        WaitForSuccess(Online.SaveGameDataJSONtoServer());
        // Each player gets public data that carries the name, because Told finds the players by
        // their public names.
        ids = Array.ConvertAll(others, name =>
        {
            int id = (int)As(name, "CreatePlayer")["player_id"]!;
            var shown = SkUtil.CreateNpcJson(id, name, 7, (dg.creature.Index)Const.CreatureIndex.PRIEST_04_01, 10)["player_data"].AsObject!.DeepClone();
            As(name, "SavePlayerData", new { data = shown, inventoryIds = Array.Empty<long>() });
            As(name, "SetFriendsLimit", new { friendLimit = 5 });
            return id;
        });
    }

    /// <summary>Sends a request as the game of another player would. Returns the reply.</summary>
    static JsonNode As(string name, string request, object? arguments = null)
    {
        // This goes to Requests.Idle, while the tests set their hooks on Requests.Running. A
        // refusal fails the test at once and shows the reply.
        var reply = Requests.Idle.Answer(request, JsonSerializer.Serialize(arguments ?? new { }), name);
        Assert.True(reply.IsGood, reply.Body);
        return JsonNode.Parse(reply.Body)!;
    }

    /// <summary>
    /// Writes each player as name, status and favorite mark. Sorting by others makes the text
    /// independent of the order in which the service returns the players.
    /// </summary>
    static string Told(UiaCacheOtherPlayerList list) =>
        string.Join(' ', list.Records.OrderBy(player => Array.IndexOf(others, player.PublicData.Name))
            .Select(player => $"{player.PublicData.Name}:{player.FriendStatus}:{player.Favorite}"));

    [Fact]
    public void Requests_lead_to_friends()
    {
        WaitForSuccess(Online._WithRetry(Online._CheckFriendInfo));
        Assert.Equal((1, 0), (Counts.Limit, Counts.TotalCount));
        // The limit changes at the service without the client's knowledge. The next check must
        // fetch it together with the counts: limit 2, no friends, one request sent and two
        // received.
        As("here", "SetFriendsLimit", new { friendLimit = 2 });

        WaitForSuccess(Online.SendFriendRequest(ids[0]));
        foreach (string name in others[1..]) As(name, "SendFriendRequest", new { id = me, autoAcception = true });
        WaitForSuccess(Online.CheckFriendInfoForFriendTop());
        Assert.Equal((2, 0, 1, 2), (Counts.Limit, Counts.FriendCount, Counts.SentCount, Counts.ReceivedCount));
        WaitForSuccess(Online.GetFriendSent(1, 30));
        WaitForSuccess(Online.GetFriendReceivedAll());
        Assert.Equal(("ハル:SENT:0", "ナギ:RECEIVED:0 リク:RECEIVED:0"), (Told(Online.CacheFriendSent), Told(Online.CacheFriendReceived)));

        // One received request is accepted, the other refused, and the sent one withdrawn. The
        // counts must follow without another check: friends go from 0 to 1, sent from 1 to 0,
        // received from 2 to 0.
        WaitForSuccess(Online.AcceptFriendRequest(ids[1]));
        WaitForSuccess(Online.RefuseFriendRequest(ids[2]));
        WaitForSuccess(Online.DeleteFriendRequest(ids[0]));
        Assert.Equal((1, 0, 0), (Counts.FriendCount, Counts.SentCount, Counts.ReceivedCount));
        WaitForSuccess(Online.GetFriendAll());
        WaitForSuccess(Online.SetFriendFavorite(ids[1], 1));
        Assert.Equal("ナギ:FRIEND:1", Told(Online.CacheFriend));
        Assert.True(Online.CacheFriend.Records[0].FriendDate > GameData.GetNow().AddHours(-1));
        // The favorite mark must still be there when the friends are requested again, page by
        // page.
        WaitForSuccess(Online.GetFriend(1, 50));
        Assert.Equal("ナギ:FRIEND:1", Told(Online.CacheFriend));

        WaitForSuccess(Online.DeleteFriend(ids[1]));
        WaitForSuccess(Online.GetFriendAll());
        Assert.Equal((0, ""), (Counts.FriendCount, Told(Online.CacheFriend)));
    }

    /// <summary>
    /// The list is filled first. Otherwise it would be empty at the end even if the failed request
    /// had not cleared it.
    /// </summary>
    [Fact]
    public void A_list_that_cannot_be_fetched_is_empty()
    {
        WaitForSuccess(Online.SendFriendRequest(ids[0]));
        WaitForSuccess(Online.GetFriendSentAll());
        Assert.Single(Online.CacheFriendSent.Records);
        // This hook ignores the place and stays until it is removed, so repeating the request does
        // not help, unlike with a hook that throws once.
        Requests.Running!.TestHook = _ => throw new RefusedException("UNSUPPORTED_API_CALLED");
        var fetch = Online.GetFriendSentAll();
        // The caller must learn of the failure, although the list is emptied as well.
        Assert.ThrowsAny<Exception>(() => WaitForSuccess(fetch));
        Requests.Running!.TestHook = null;
        Assert.Empty(Online.CacheFriendSent.Records);
    }

    /// <summary>A run can be suspended any number of times. The player who lends a helper must be thanked only when the run is over.</summary>
    [Theory]
    [InlineData(Const.DungeonResultCode.Suspend, 0)]
    [InlineData(Const.DungeonResultCode.Request, 0)]
    [InlineData(Const.DungeonResultCode.Escape, 1)]
    public void Whoever_has_helped_is_thanked_when_the_run_is_over(Const.DungeonResultCode ending, int thanks)
    {
        // The first of the others is the helper, so the thanks must turn up in that player's
        // messages and not in the player's own.
        KorvoDungeonResultViewParameter result = new() { dungeonIndex = Const.DungeonIndex.D11001, sukettoId0 = ids[0] };
        WaitForSuccess(Online.SaveGameDataJSONtoServerForDungeonExit(0, ending, null, null, result, 0, isEmargency: false));
        Assert.Equal(thanks, As(others[0], "GetMessageQueues", new { criteria = new MessageCriteria(), ipp = 30 })["message_queues"]!.AsArray()
            .Count(message => (string?)message!["message"]!["kind"] == SkConst.IM_KIND_GUEST_WORKER_POINT));
    }

    /// <summary>
    /// One player becomes a friend, one has only been sent a request, and the third has no
    /// relation. The third is wrongly marked as a friend beforehand, so the check must also take
    /// outdated marks away.
    /// </summary>
    [Fact]
    public void Everybody_is_marked_by_what_they_are_to_the_player()
    {
        As("here", "SetFriendsLimit", new { friendLimit = 2 });
        As(others[0], "SendFriendRequest", new { id = me, autoAcception = true });
        As("here", "AcceptFriendRequest", new { id = ids[0] });
        As("here", "SendFriendRequest", new { id = ids[1], autoAcception = true });
        var players = ids.Select(id => UiaOtherPlayer.Of(id, default, Online.Player.PublicData)).ToList();
        players[2].FriendStatus = FRIEND;
        WaitForSuccess(Online._WithRetry(async () => await Online._CheckFriendConnection(players)));
        Assert.Equal([FRIEND, SENT, NONE], players.Select(player => player.FriendStatus));
    }

    /// <summary>When the game loads the player's data, it raises the limit for friends if the player's level allows more.</summary>
    [Theory]
    [InlineData(1, 20)]
    [InlineData(25, 25)]
    public void There_is_room_for_as_many_friends_as_the_level_brings(int before, int after)
    {
        // The level of this player allows 20 friends. A limit of 1 is raised to 20, but a limit of
        // 25 is not lowered.
        As("here", "SetFriendsLimit", new { friendLimit = before });
        WaitForSuccess(Online.Init1());
        Assert.Equal(after, Counts.Limit);
        // The service must know the new limit too, not just the client.
        Assert.Equal(after, (int)As("here", "GetFriendsLimit")["friend_limit"]!);
    }

    static int Courtyard => (int)Key<world.area.Index>("COURTYARD");

    /// <summary>
    /// Leaves a message from the first of the others for the player. The time in it lies one hour
    /// ahead.
    /// </summary>
    void Tell(string kind, int value) => As(others[0], "SendMessageQueues", new
    {
        playerIds = new[] { me },
        message = new SkMessageQueue.CCommandMessage { Kind = kind, IntVal1 = value, LongVal1 = SkUtil.ToUnixTime(GameData.GetNow().AddHours(1)) }.Write(),
        label = 1, expiredAt = "", serverDeleteFlag = false,
    });

    /// <summary>
    /// Members without a value are written as null or 0 and not left out. The whole text is
    /// compared, so names and order count too.
    /// </summary>
    [Fact]
    public void A_message_always_has_all_its_members() => Assert.Equal("""{"kind":"guest_worker_point","str_val1":null,"int_val1":10,"int_val2":0,"long_val1":0}""",
        new SkMessageQueue.CCommandMessage { Kind = SkConst.IM_KIND_GUEST_WORKER_POINT, IntVal1 = 10 }.Write());

    /// <summary>
    /// The number says which request is refused, counted from 1; with 0, none is.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(4)]
    public void Each_message_counts_once_whichever_request_fails(int failing)
    {
        for (int i = 0; i < 35; i++) Tell(SkConst.IM_KIND_GUEST_WORKER_POINT, 10);
        // An unknown kind must not stop the messages that follow it, and must also be gone from
        // the queue at the end.
        Tell("a kind of later games", 3);
        int call = (int)As(others[0], "CreateResource", new { type = SkConst.SR_TYPE_RESCUE, resourceValue = "0", effectiveSeconds = 60 })["shared_resource"]!["id"]!;
        // The player starts and completes a rescue for the first of the others before the reward
        // for it is sent.
        foreach (string deed in (string[])[SkConst.IM_KIND_START_RESCUING, SkConst.IM_KIND_SUCCEED_RESCUING])
            As("here", "SendMessage", new { resourceId = call, messageValue = deed });
        Tell(SkConst.IM_KIND_RESCUE_REWARD_POINT, 10);
        Tell(SkConst.IM_KIND_FRIEND_DUNGEON_DISCOVERED, 5);
        Tell(SkConst.IM_KIND_FRIEND_DUNGEON_DISCOVERED, Courtyard);
        int requests = 0;
        // Only one request is refused, and the count goes on after it. The single call below must
        // therefore get over the refusal by itself.
        Requests.Running!.TestHook = place =>
        {
            if (place != "within") return;
            requests++;
            if (requests == failing) throw new RefusedException("NETWORK_ERROR");
        };
        WaitForSuccess(Online.CheckCommandMessage());
        var points = Online.Player.Restructure;
        var found = Online.Player.FriendDungeon.DiscoveredAreaList;
        // The 35 messages bring 35 × 10 = 350 points. If messages were counted again after the
        // refusal, points and counts would be too high. Of the two messages about areas, only one
        // leads to an area, and it carries the sender's id.
        Assert.Equal((350, 35, 10, 1, ids[0]), (points.GuestPoint, points.GuestCount, points.RescuePoint, points.RescueCount, Assert.Single(found).PlayerId));
        Assert.Empty(As("here", "GetMessageQueues", new { criteria = new MessageCriteria(), ipp = 30 })["message_queues"]!.AsArray());
        // The points must also be saved at the service, because the messages they came from are
        // gone.
        Assert.Equal(350, (int)As("here", "LoadPlayerData", new { names = new[] { "restructure" } })["player"]!["restructure"]!["guest_point"]!);
    }

    /// <summary>
    /// The largest number is still accepted as a time, so the area is found. A text is not: the
    /// area is missing, and one error is reported instead.
    /// </summary>
    [Theory]
    [InlineData("9223372036854775807", 1)]
    [InlineData("\"tomorrow\"", 0)]
    public void A_message_that_makes_no_sense_holds_up_nobody(string until, int found)
    {
        // The message is put together by hand, because Write fills this member from a number and
        // could not produce the text. The quotation marks are part of the row's value.
        string message = $$"""{"kind":"{{SkConst.IM_KIND_FRIEND_DUNGEON_DISCOVERED}}","int_val1":{{Courtyard}},"long_val1":{{until}}}""";
        As(others[0], "SendMessageQueues", new { playerIds = new[] { me }, message, label = 1, expiredAt = "", serverDeleteFlag = false });
        // This comes after the odd message, and its 10 points show that the queue goes on.
        Tell(SkConst.IM_KIND_GUEST_WORKER_POINT, 10);
        WaitForSuccess(Online.CheckCommandMessage());
        Assert.Equal((10, found, 1 - found), (Online.Player.Restructure.GuestPoint, Online.Player.FriendDungeon.DiscoveredAreaList.Count, TakeErrors().Length));
    }

    [Fact]
    public void Players_can_write_to_each_other()
    {
        WaitForSuccess(Online.SendMessageQueues(ids[0], "やあ"));
        // The text is read from the receiver's queue, where it stands in the member "msg".
        Assert.Equal("やあ", (string?)As(others[0], "GetMessageQueues", new { criteria = new MessageCriteria(), ipp = 30 })["message_queues"]![0]!["message"]!["msg"]);
    }

    /// <summary>If another player has already rescued the party, the second rescuer must not get an error.</summary>
    [Fact]
    public void A_party_that_is_safe_needs_no_other_rescuer()
    {
        // One player calls for help and another completes the rescue, so the player under test
        // comes too late for both steps.
        int call = (int)As(others[0], "CreateResource", new { type = SkConst.SR_TYPE_RESCUE, resourceValue = "0", effectiveSeconds = 60 })["shared_resource"]!["id"]!;
        foreach (string message in (string[])[SkConst.IM_KIND_START_RESCUING, SkConst.IM_KIND_SUCCEED_RESCUING])
            As(others[1], "SendMessage", new { resourceId = call, messageValue = message });
        // The requests are wrapped in functions, so that the second is sent only after the first
        // has been checked.
        foreach (var ask in (Func<Promise<SkJsonNode>>[])[() => Online.sk.SRSendMessageForRescueStart(call), () => Online.sk.SRSendMessageForRescueSucceed(call)])
        {
            var reply = ask();
            Frames(5);
            // The promise must be resolved and not rejected. That the rescue was refused is seen
            // only in the details of the reply.
            Assert.True(reply.IsResolved && SkUtil.HasErrorDetail(reply.Value));
        }
    }
}
