using System.Text;
using Quorlane.Client.Native;
using Quorlane.GameCore;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

public sealed class JsonMessageTests : CoreTest
{
    [Fact]
    public void Texts_go_both_ways()
    {
        Answers[MsgJSON.WriteSukettoFromPcJSON] = (in Message message) => Answers.AnswerText(Encoding.UTF8.GetString(message.Json) + message.Argument1);
        Assert.Equal("{\"名\":1}2".Length + 2, Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteSukettoFromPcJSON, here, "{\"名\":1}", 1, 2));
        byte[] fetched = Bind.getKorvoBufferJSON();
        Assert.Equal("{\"名\":1}2", Encoding.UTF8.GetString(fetched));
        Bind.BreakKorvoBufferJSON();
        Assert.All(fetched, value => Assert.Equal(0xCD, value));

        Answers[MsgJSON.ReadTransferSukettoToPcJSON] = (in Message _) => -1;
        Assert.Equal("", Bind.ReadJSON(MsgJSON.ReadTransferSukettoToPcJSON, here));
    }

    [Fact]
    public void Records_go_with_texts()
    {
        var items = Enumerable.Range(1, 3).Select(index => new KorvoCreateItemParameter { index = (uint)index });
        object[] party = [new KorvoCreatePartyParameter { hp = 5 }, .. items];
        // The first value of each record comes right after the word that identifies the record. The character has 12 words, and each item has 5.
        Answers[MsgJSON.CreateTemporaryPartyToPcJSON] = (in Message message) =>
            int.Parse($"{message.Shared[1]}{message.Shared[13]}{message.Shared[18]}{message.Shared[23]}");
        Assert.Equal(5123, Bind.KorvoCall_EdiAPI_JSON(MsgJSON.CreateTemporaryPartyToPcJSON, here, party));

        var attributes = new KorvoCreatureAttrParameterOnGround();
        Answers[MsgJSON.ConvertSukettoPcJSON__] = (in Message message) =>
            message.Answer(new KorvoCreatureAttrParameterOnGround { XID = (uint)message.Json.Length });
        Assert.Equal(0, Bind.KorvoCall_EdiAPI_JSON(MsgJSON.ConvertSukettoPcJSON__, here, new object[] { "{}", attributes }));
        Assert.Equal(2u, attributes.XID);
        Answers[MsgJSON.ConvertSukettoPcJSON__] = (in Message _) => 4;
        Assert.Equal(4, Bind.KorvoCall_EdiAPI_JSON(MsgJSON.ConvertSukettoPcJSON__, here, new object[] { "{}", attributes }));
    }

    public static TheoryData<MsgJSON, object?> WrongLoads => new()
    {
        { MsgJSON.WriteGameDataJSONString, null },
        { MsgJSON.ReadJSONRootObjectToSaveToServer, "text" },
        { MsgJSON.CreateTemporaryPartyToPcJSON, new object[] { new KorvoCreatePartyParameter() } },
        { MsgJSON.ConvertSukettoPcJSON__, new object[] { "text", new KorvoMoneyParameter() } },
    };

    [Theory]
    [MemberData(nameof(WrongLoads))]
    public void Nothing_is_sent_with_the_wrong_things(MsgJSON name, object? load)
    {
        Answers[name] = (in Message _) => throw new InvalidOperationException("It was sent.");
        Assert.Throws<InvalidCastException>(() => Bind.KorvoCall_EdiAPI_JSON(name, here, load));
    }
}
