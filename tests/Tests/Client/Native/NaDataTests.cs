using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using Quorlane.GameCore;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

public sealed class NaDataTests : CoreTest
{
    sealed class Purse
    {
        public int Coins { get; set; }
    }

    readonly NaData data;

    public NaDataTests()
    {
        UiaData.CreateInstance(true);
        NaData.CreateInstance(true);
        data = NaData.Instance;
    }

    static T Wait<T>(Promise<T> promise)
    {
        Assert.False(promise.IsSettled);
        Frames(2);
        return promise.Value;
    }

    [Fact]
    public void A_failed_upload_loses_no_change()
    {
        var purse = EntryPoints.Core.Save.Add<Purse>("purse");
        purse.Value.Coins = 1;
        Assert.EndsWith("\"Coins\":1}", Wait(data.ReadGameDataJSONStringEx())["purse"]);
        purse.Value.Coins = 2;
        Assert.EndsWith("\"Coins\":2}", Wait(data.ReadGameDataJSONStringEx())["purse"]);
        data.MarkSuccessGameDataJSON();
        Assert.DoesNotContain("purse", Wait(data.ReadGameDataJSONStringEx()));
    }

    [Fact]
    public void A_new_player_may_begin_with_prepared_data()
    {
        var numbers = new List<int>();
        Answers[MsgV8.InitializeGameData] = (in Message message) => { numbers.Add(message.Argument0); return 0; };
        data.FixedPlayerDataNo = 3;
        data.NaInitializeGameData();
        data.NaInitializeGameData();
        Assert.Equal([3070595, 1], numbers);
    }

    [Fact]
    public void Missions_are_read_for_the_present_moment()
    {
        Answers[MsgV8.ReadMissionState] = (in Message message) =>
        {
            Assert.Equal((ReadMissionStateMode.Bingo, Client.GameData.GetNowQelTime()), (message.Argument0, message.Argument1));
            return message.AnswerList<KorvoMissionStateParameter>([new(), new()]);
        };
        Assert.Equal(2, Wait(data.ReadMissionState(ReadMissionStateMode.Bingo)).Count);
        Answers[MsgV8.ReadMissionStateAttentionNumber] = (in Message message) =>
            message.Answer(new KorvoMissionAttentionNumberResult { missionCount = 4, bingoCount = 5 });
        Assert.Equal([4, 5], Wait(data.ReadMissionStateAttentionNumber()));
    }

    public static TheoryData<string, Func<NaData, Promise>> Failures => new()
    {
        { "（4）", data => Mark(data, (in Message _) => 4) },
        { "（-1）", data => Mark(data, (in Message _) => throw new DivideByZeroException()) },
        {
            "セーブデータを読めなかったため、タイトルにもどります。（1001）", data =>
            {
                data.DebugErrorString = nameof(NaWriteDungeonSaveNoopMark);
                return Mark(data, (in Message _) => 0);
            }
        },
        {
            "（-1）", data =>
            {
                Answers[MsgJSON.ReadJSONRootObjectToSaveToServer] = (in Message _) => 1;
                Answers[MsgJSON.ReadGameDataJSONStringEx] = (in Message _) => Answers.AnswerText("{\"without\": {}}");
                return data.ReadGameDataJSONStringEx();
            }
        },
    };

    static Promise Mark(NaData data, Answer answer)
    {
        Answers[MsgV8.WriteDungeonSaveNoopMark] = answer;
        return data.WriteDungeonSaveNoopMark(0);
    }

    [Theory]
    [MemberData(nameof(Failures))]
    public void A_failure_is_told_and_then_rejects(string told, Func<NaData, Promise> access)
    {
        var promise = access(data);
        Frames(2);
        Assert.NotNull(promise.Error);
        Assert.EndsWith(told, TakeErrors()[^1]);
    }
}
