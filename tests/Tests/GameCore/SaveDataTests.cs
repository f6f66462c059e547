using System.Text.RegularExpressions;
using Quorlane.Client.Native;
using Quorlane.GameCore;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests how the player's data goes from the game core to the server and back.</summary>
public sealed class SaveDataTests : CoreTest
{
    sealed class Purse
    {
        public int Coins { get; set; } = 5;
        public string Owner { get; set; } = "";
    }

    readonly Section<Purse> left, right;

    public SaveDataTests() => (left, right) = (EntryPoints.Core.Save.Add<Purse>("purse", 0), EntryPoints.Core.Save.Add<Purse>("purse", 100));

    [Fact]
    public void The_server_has_a_place_for_all_that_the_core_keeps() =>
        Assert.Empty(new Core().Save.Changed.Select(section => section.Name).Except(SaveSections.All));

    static int Send(MsgV8 message) => Bind.KorvoCall_EdiAPI_V8(message, here);
    static int Write(string json) => Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, here, json);

    /// <summary>Returns those of the two purse sections that have changed, so that the server must get them. Leaves out their versions.</summary>
    static string Changes()
    {
        var words = new int[500];
        int count = Bind.KorvoCall_EdiAPI_JSON(MsgJSON.ReadJSONRootObjectToSaveToServer, here, words);
        var sections = words[..count].Select(word => Bind.ReadJSON(MsgJSON.ReadGameDataJSONStringEx, here, word));
        return string.Join(' ', sections.Where(text => text.StartsWith("\"purse")).Select(text => Regex.Replace(text, "\"Version\":[0-9]+,", "")));
    }

    [Fact]
    public void The_server_gets_what_it_does_not_surely_have()
    {
        Assert.Equal("""  "purse0":{"Coins":5,"Owner":""} "purse100":{"Coins":5,"Owner":""}  """.Trim(), Changes());
        Send(MsgV8.MarkSuccessGameDataJSON);
        Assert.Equal("", Changes());

        left.Value.Owner = "灯";
        Assert.Equal("""  "purse0":{"Coins":5,"Owner":"\u706F"}  """.Trim(), Changes());
        right.Value.Coins = 6;
        Send(MsgV8.MarkSuccessGameDataJSON);
        Assert.Equal("""  "purse100":{"Coins":6,"Owner":""}  """.Trim(), Changes());

        // Perhaps the server has received the 6 coins, and perhaps not. So the 5 coins must be sent again.
        right.Value.Coins = 5;
        Assert.Equal("""  "purse100":{"Coins":5,"Owner":""}  """.Trim(), Changes());
    }

    [Fact]
    public void Data_is_read_as_it_was_written()
    {
        left.Value.Coins = 7;
        right.Value.Owner = "鍵 \"}";
        string all = Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here);
        Send(MsgV8.InitializeGameData);
        Assert.Equal((5, ""), (left.Value.Coins, right.Value.Owner));
        Assert.Equal(0, Write(all.Insert(1, "\"ofTheClient\":[1],")));
        Assert.Equal((7, "鍵 \"}"), (left.Value.Coins, right.Value.Owner));
        Assert.Equal("", Changes());
        Assert.Equal(all, Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here));
    }

    [Fact]
    public void Lists_are_as_long_as_the_game_needs_them_and_have_no_holes()
    {
        Assert.Equal(0, Write("""{"dungeonbook":{"Version":1,"ClassLevels":[3]}}"""));
        var player = EntryPoints.Core.Player;
        Assert.Equal((3u, KorvoClassLevelParameter.MC), (player.Progress.ClassLevels[0], player.Progress.ClassLevels.Length));
        Assert.NotEqual(0, Write("""{"partywarehouse0":{"Version":1,"Things":[null]}}"""));
        Assert.Contains("Things contains null", Assert.Single(TakeErrors()));
    }

    [Theory]
    [InlineData("")]
    [InlineData("[1]")]
    [InlineData("""{"purse0":{"Version":1},"purse0":{"Version":1}}""")]
    public void Unreadable_data_changes_nothing(string json)
    {
        left.Value.Coins = 8;
        Assert.Equal((int)Const.ResultCode.JSONTextSyntaxError, Write(json));
        Assert.Equal(8, left.Value.Coins);
        TakeErrors();
    }

    [Theory]
    [InlineData("""{"Version":1,"Coins":"many"}""", Const.ResultCode.JSONTextSyntaxError)]
    [InlineData("""{"Version":1,"Owner":null}""", Const.ResultCode.JSONTextSyntaxError)]
    [InlineData("""{"Version":1,"Coins":9,"Coins":9}""", Const.ResultCode.JSONTextSyntaxError)]
    [InlineData("""{"Version":999,"Coins":9}""", Const.ResultCode.JSONTextOfNewerGame)]
    [InlineData("""{"Coins":9}""", Const.ResultCode.JSONTextSyntaxError)]
    [InlineData("[9]", Const.ResultCode.JSONTextSyntaxError)]
    [InlineData("\"{\"", Const.ResultCode.JSONTextSyntaxError)]
    public void One_section_that_does_not_fit_keeps_all_from_being_taken(string foreign, Const.ResultCode result)
    {
        Assert.Equal((int)result, Write($$"""{"purse0":{"Version":1,"Coins":8},"purse100":{{foreign}}}"""));
        Assert.Equal((5, 5), (left.Value.Coins, right.Value.Coins));
        Assert.Contains("purse100", Assert.Single(TakeErrors()));
    }
}
