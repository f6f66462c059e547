using Quorlane.Client.Native;
using Quorlane.GameCore;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests messages between the client and a game core without rules, which only checks what arrives and answers.</summary>
public sealed class MessageTests : CoreTest
{
    public static TheoryData<MsgV8> Messages => new(Enum.GetValues<MsgV8>().Where(message => MessageTable.Find(message) != null));

    [Theory]
    [MemberData(nameof(Messages))]
    public void What_goes_with_a_message_arrives_and_comes_back(MsgV8 name)
    {
        const int Code = 4711;
        var exchange = MessageTable.Find(name)!;
        object? load = exchange.LengthAt != null ? new uint[] { 5, 6, 7 } : Load(exchange), answer = Load(exchange);
        uint[] sent = Words(exchange.Sent, load);

        int calls = 0;
        Answers[name] = (in Message message) =>
        {
            calls++;
            Assert.Equal((1, exchange.LengthAt == 1 ? 3 : 2, 3), (message.Argument0, message.Argument1, message.Argument2));
            Assert.Equal(exchange.LengthAt == 3 ? 3 : 4, message.Argument3);
            Assert.Equal(exchange.LengthAt != null ? (uint[])load! : [], message.Words);
            Assert.Equal(sent, message.Shared.Take(sent.Length));
            exchange.Returned?.Write(message.Shared, 0, answer!);
            return exchange.Reply == Reply.CodeOrRecords ? 0 : Code;
        };
        int result = Bind.KorvoCall_EdiAPI_V8(name, here, load, 1, 2, 3, 4);
        Assert.Equal(1, calls);
        Assert.Equal(Words(exchange.Returned, answer), Words(exchange.Returned, load));
        Assert.Equal(exchange.Reply switch { Reply.Code => Code, Reply.Count => 3, _ => 0 }, result);
    }

    const int MaxRecords = 4000;

    [Fact]
    public void The_core_answers_everything_with_whole_records()
    {
        foreach (var name in Enum.GetValues<MsgV8>())
        {
            if (MessageTable.Find(name) is not { LengthAt: null } exchange) continue;
            object? load = Load(exchange);
            Bind.KorvoCall_EdiAPI_V8(name, here, load is IKorvo[] list ? Array.CreateInstance(list.GetType().GetElementType()!, MaxRecords) : load);
        }
    }

    [Fact]
    public void Lists_travel_without_their_gaps_and_fill_the_first_places()
    {
        Answers[MsgV8.WriteHomeItem] = (in Message message) =>
        {
            Assert.Equal([1u, 3u], message.ReadList<KorvoHomeItemSet>().Select(item => item!.index));
            return 4711;
        };
        Assert.Equal(0, Bind.KorvoCall_EdiAPI_V8(MsgV8.WriteHomeItem, here, new KorvoHomeItemSet?[] { new() { index = 1 }, null, new() { index = 3 } }));

        Answers[MsgV8.ReadHomeItem] = (in Message message) => message.AnswerList<KorvoHomeItemSet>([new() { index = 8 }, new() { index = 9 }]);
        var list = new KorvoHomeItemSet?[] { null, new(), new() { index = 3 } };
        Assert.Equal(2, Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadHomeItem, here, list));
        Assert.Equal([8u, 9u, 3u], list.Select(item => item!.index));
    }

    [Fact]
    public void A_message_without_an_exchange_stays_at_home()
    {
        foreach (var name in new[] { MsgV8.None, MsgV8.ReadBossDataInfo, (MsgV8)1 })
        {
            Answers[name] = (in Message _) => throw new InvalidOperationException("It was sent.");
            Assert.Equal(0, Bind.KorvoCall_EdiAPI_V8(name, here));
        }
    }

    public static TheoryData<MsgV8, object?> WrongLoads => new()
    {
        { MsgV8.WriteMainMenuResult, new KorvoItemMenuResult() },
        { MsgV8.ReadMoney, null },
        { MsgV8.ReadHomeItem, new KorvoBoostItemSet[3] },
        { MsgV8.ReadGameOption, new byte[64] },
        { MsgV8.CheckPartyAwake, new object[] { new KorvoPartyAwakeParameter() } },
        { MsgV8.CheckPartyAwake, new object[] { new KorvoPartyAwakeParameter(), new KorvoPartyAwakeParameter() } },
    };

    [Theory]
    [MemberData(nameof(WrongLoads))]
    public void Nothing_is_sent_with_the_wrong_records(MsgV8 name, object? load)
    {
        Answers[name] = (in Message _) => throw new InvalidOperationException("It was sent.");
        Assert.StartsWith($"{name} ", Assert.Throws<InvalidCastException>(() => Bind.KorvoCall_EdiAPI_V8(name, here, load)).Message);
    }

    [Fact]
    public void What_fails_in_the_core_reaches_the_caller()
    {
        var money = new KorvoMoneyParameter();
        int Send(Answer answer)
        {
            Answers[MsgV8.ReadMoney] = answer;
            return Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadMoney, here, money);
        }
        Send((in Message message) => message.Answer(new KorvoMoneyParameter()));
        // If there is no new answer, the client must not read the answer to the previous message.
        Assert.Throws<KorvoV8.StreamException>(() => Send((in Message _) => 1));
        Assert.Throws<KorvoV8.StreamException>(() => Send((in Message message) => message.Answer(new KorvoClockParameter())));
        Assert.Throws<DivideByZeroException>(() => Send((in Message _) => throw new DivideByZeroException()));

        Answers[MsgV8.ReadHomeItem] = (in Message message) => message.AnswerList(ABS_UTIL.NewArray<KorvoHomeItemSet>(3));
        Assert.Throws<IndexOutOfRangeException>(() => Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadHomeItem, here, new KorvoHomeItemSet[2]));

        Answers[MsgV8.ForecastItemBreak] = (in Message _) => 4;
        Assert.Equal(4, Bind.KorvoCall_EdiAPI_V8(MsgV8.ForecastItemBreak, here, new KorvoItemBreakForecastResult()));
    }

    [Fact]
    public void A_message_leaves_nothing_to_collect()
    {
        KorvoMoneyParameter money = new(), answer = new();
        Answers[MsgV8.ReadMoney] = (in Message message) => message.Answer(answer);
        long Used()
        {
            for (int i = 0; i < 100; i++) Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadMoney, here, money);
            return GC.GetAllocatedBytesForCurrentThread();
        }
        Assert.Equal(Used(), Used());
    }

    /// <summary>Creates the records that a message carries, and fills them with numbers.</summary>
    static object? Load(Exchange exchange)
    {
        object? load = (exchange.Returned ?? exchange.Sent)?.CreateEmpty();
        if (exchange is { Sent: Several question, Returned: Several }) ((object[])load!)[0] = ((object[])question.CreateEmpty())[0];
        if (load is object[] and IKorvo[] list)
        {
            var kind = list.GetType().GetElementType()!;
            load = list = (IKorvo[])Array.CreateInstance(kind, 3);
            for (int i = 0; i < list.Length; i++) list[i] = (IKorvo)Activator.CreateInstance(kind)!;
        }
        foreach (object? record in load as object?[] ?? [load])
            if (record != null) RecordsRoundTripTests.Fill(record);
        return load;
    }

    static uint[] Words(Parcel? records, object? load)
    {
        var words = new uint[30000];
        return records == null ? [] : words[..records.Write(words, 0, load!)];
    }
}
