using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>Missions and their rewards, from one day to the next.</summary>
public sealed class MissionTests : CoreTest
{
    static GameData Data => GameData.Instance;

    public MissionTests()
    {
        KeyValueStore.Shared.Clear();
        UiaData.CreateInstance(true);
        Bind.KorvoCall_EdiAPI_V8(MsgV8.InitializeGameData, here, 1);
        GameData.DeleteInstance();
        GameData.CreateInstance();
        BeginDay(1);
    }

    public override void Dispose()
    {
        GameData.DeleteInstance();
        base.Dispose();
    }

    /// <summary>Sets the clock to a morning, and renews the missions as the client does then.</summary>
    static void BeginDay(int day)
    {
        UiaData.Instance.BrennikTimeOffset = 0;
        UiaData.Instance.BrennikTimeOffset = (int)(new DateTime(2027, 1, day, 9, 10, 0) - GameData.GetNow()).TotalSeconds;
        Bind.KorvoCall_EdiAPI_V8(MsgV8.UpdateMissionState, here, new KorvoMissionDateParameter { datetime = GameData.GetNowQelTime() });
    }

    /// <summary>The player's data goes to the server, and comes back to a new game.</summary>
    static void Restart()
    {
        string saved = Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here);
        EntryPoints.Core = new();
        Assert.Equal(0, Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, here, saved));
    }

    static int Id(string mission) => (int)MasterTables.Shared.Key(typeof(xd.MissionItem.Index), mission)!;

    static KorvoMissionStateParameter? State(string mission, int mode = ReadMissionStateMode.Normal)
    {
        var states = new KorvoMissionStateParameter[Const.GameData.MissionIndexMax];
        int count = Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadMissionState, here, states, mode, GameData.GetNowQelTime());
        return states.Take(count).FirstOrDefault(state => state.xid == Id(mission));
    }

    public static TheoryData<string, Action, int> Deeds => new()
    {
        { "daily_login", () => Data.MissionProgressLogin(false), 1 },
        { "friend_request", () => Data.MissionProgressFriendApply(), 1 },
        { "profile", () => Data.MissionProgressProfileApply(), 1 },
        { "presents_10", () => Data.MissionProgressPresentBox(), 1 },
        { "draws_30", () => Data.MissionProgressGachaSingle(), 1 },
        { "draws_30", () => Data.MissionProgressGachaEleven(), 11 },
        { "followers_5", () => Data.MissionProgressWriteFriendCount(3), 3 },
        { "followers_5", () => Data.MissionProgressWriteFriendCount(30), 5 },
        { "support_30", () => Data.MissionProgressAddChosenGuestCounter(4), 4 },
        { "support_30", () => Data.MissionProgressAddChosenGuestCounter(-4), 0 },
    };

    [Theory, MemberData(nameof(Deeds))]
    public void What_the_player_does_counts(string mission, Action deed, int points)
    {
        deed();
        Restart();
        Assert.Equal(points, State(mission)!.nowPoint);
    }

    [Fact]
    public void A_daily_mission_gives_its_reward_once_a_day()
    {
        int login = Id("daily_login");
        Assert.Equal((int)ResultCode.MissionRewardError_NotRiseYet, Data.CheckMissionReward(login));
        Data.MissionProgressLogin(false);
        Assert.Equal(1, Badges());
        Assert.Equal(0, Data.GiftMissionReward(login, out var gift));
        Assert.Equal("おにぎり", KorvoV8.GetStringByKorvoCharArray(gift.itemName));
        Assert.NotNull(EntryPoints.Core.Player.Items.Find((int)gift.itemXID));
        BeginDay(1);
        Restart();
        Assert.Equal((int)ResultCode.MissionRewardError_Closed, Data.GiftMissionReward(login, out gift));
        Assert.Equal((1, 0), (gift.nothingGift, Badges()));
        BeginDay(2);
        Assert.Equal((int)ResultCode.MissionRewardError_NotRiseYet, Data.CheckMissionReward(login));
        Data.MissionProgressLogin(false);
        Assert.Equal(0, Data.CheckMissionReward(login));

        static int Badges()
        {
            var badges = new KorvoMissionAttentionNumberResult();
            Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadMissionStateAttentionNumber, here, badges, GameData.GetNowQelTime());
            return badges.missionCount;
        }
    }

    /// <summary>The client may tell of the login before anything else of the day.</summary>
    [Fact]
    public void A_login_counts_for_the_day_that_it_begins()
    {
        UiaData.Instance.BrennikTimeOffset += 24 * 60 * 60;
        Data.MissionProgressLogin(false);
        Assert.Equal(1, State("daily_login")!.nowPoint);
    }

    [Fact]
    public void A_reward_waits_until_there_is_room_for_it()
    {
        var player = EntryPoints.Core.Player;
        Data.MissionProgressLogin(false);
        while (player.FreeRoomForItems > 0) player.Receive(new(GameCore.Rules.RewardSort.Item, "FOOD_RICE_1"));
        int count = player.Items.Count;
        Assert.Equal((int)ResultCode.MissionRewardError_ItemWarehouseOver, Data.GiftMissionReward(Id("daily_login"), out _));
        player.Items.Remove(player.Items.First(item => player.WearerOf(item.Id) == null));
        Assert.Equal(0, Data.GiftMissionReward(Id("daily_login"), out _));
        Assert.Equal(count, player.Items.Count);
    }
}
