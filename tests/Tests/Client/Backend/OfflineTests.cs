/*
 * Runs the client with its backend switched off and checks that requests are still answered and
 * that a new player can get started. The constructor turns the backend off before each test case.
 * Replies arrive while frames run, so tests advance the loop before they look at a promise.
 */
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests the game without any service.</summary>
public sealed class OfflineTests : GameDataTest
{
    static UiaData Online => UiaData.Instance;

    /// <summary>
    /// The promise must still be open right after the call, so callers can count on a reply never
    /// arriving inside the request itself. A failure shows the promise's error as the message.
    /// </summary>
    static T Answer<T>(Promise<T> promise)
    {
        Assert.False(promise.IsSettled);
        Frames(40);
        Assert.True(promise.IsResolved, $"{promise.Error}");
        return promise.Value!;
    }

    public OfflineTests()
    {
        Frames();
        Online.UseBrennik(false);
    }

    /// <summary>
    /// Replies are compared as serialized text, so field order matters too. The shared resource
    /// comes back with fixed values, whatever type and value were asked for.
    /// </summary>
    public static TheoryData<Func<SkIF, Promise<SkJsonNode>>, string> Replies => new()
    {
        { sk => sk.GetBrennikUserIgnoreError(), """{"is_created":1,"player_id":0,"player_account_status":0}""" },
        { sk => sk.GetLoginBonusRecord(5, true, 1, 10), "{}" },
        { sk => sk.SRCreateResource(1002, "7", 60), """{"shared_resource":{"id":0,"player_id":0,"type":1001,"value":"0","created_at":0,"updated_at":0,"expired_at":0}}""" },
        { sk => sk.SendGuildRequestIgnoreShortSinceError(5), "{}" },
    };

    [Theory]
    [MemberData(nameof(Replies))]
    public void Everything_is_answered_a_frame_later(Func<SkIF, Promise<SkJsonNode>> ask, string reply) => Assert.Equal(reply, Answer(ask(Online.sk)).Serialize());

    [Fact]
    public void A_login_bonus_has_the_number_that_was_asked_for() => Assert.Equal(5, Answer(Online.sk.GetLoginBonusRecord(5, 1, 10))["id"].AsInt);

    [Fact]
    public void A_new_player_can_begin_and_come_home()
    {
        // The steps are delegates, so each request starts only after the one before it has
        // resolved. Called directly in the array, they would all start at once.
        foreach (var step in (Func<Promise>[])[() => Online.CheckPlayerStatusForBootstrap(false), Online.Init1,
            () => Online.CreatePlayerData("ミナト", ""), Online.GetFriendAll, Online.CheckCommandMessage])
        {
            var done = step();
            Frames(60);
            Assert.True(done.IsResolved, $"{done.Error}");
        }
        Assert.True(Online.IsGameDataReady);
        Assert.Equal(500, Data.GetMoney());
    }
}
