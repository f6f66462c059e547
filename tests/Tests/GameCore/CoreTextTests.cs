using Quorlane.Client.Native;
using Quorlane.Client.Shell;

namespace Quorlane.Tests;

public sealed class CoreTextTests
{
    static readonly KorvoXStringTag[] values =
    [
        new("item", "門の鍵"), new("num", 12345), new("less", -3, condition: 1), new("more", 8, condition: 0), new("same", 5, condition: 2), new("nothing", ""), new("zero", 0),
    ];

    [Theory]
    [InlineData("", "")]
    [InlineData("鍵", "鍵")]
    [InlineData("{item}を{num}個、{ITEM}", "門の鍵を12345個、門の鍵")]
    [InlineData("{num:#,0}円 {less:00}", "12,345円 -03")]
    [InlineData("{more:color} {less:color} {same:color} {more}", "<color=#0B6E68>8</color> <color=#B8302A>-3</color> 5 8")]
    [InlineData("{nothing}、{zero}", "、0")]
    [InlineData("{absent} {span} { {}", "{absent} {span} { {}")]
    public void Values_take_the_places_of_their_tags(string text, string expected) => Assert.Equal(expected, Bind.KorvoCall_XStringFormatTag(text, values));

    [Theory]
    [InlineData(0, "0秒", "0秒")]
    [InlineData(59, "59秒", "59秒")]
    [InlineData(3600 + 5, "1時間", "1時間")]
    [InlineData(-3600, "0秒", "0秒")]
    [InlineData(3 * 86400 + 4 * 3600, "3日", "3日4時間")]
    public void A_span_counts_from_the_base_time(int seconds, string roughly, string exactly)
    {
        var now = new DateTime(2031, 12, 31, 23, 0, 0);
        Bind.KorvoCall_SetBaseTimeForFormatTag(now.Year, now.Month, now.Day, now.Hour, now.Minute, now.Second);
        var text = XString.Raw("");
        Assert.Equal(roughly, Bind.KorvoCall_XStringFormatTag("{span}", text.WithDateTimes(now, now.AddSeconds(seconds)).Tags));
        Assert.Equal(exactly, Bind.KorvoCall_XStringFormatTag("{span}", text.WithDateTimesEx(now, now.AddSeconds(seconds)).Tags));
    }

    [Fact]
    public void Texts_and_words_are_found_by_table_and_identifier()
    {
        Assert.Equal("12+", new XString.ID(MESSAGE_MD_COMMON.NOTICE_BATCH_NUM_OVER).GetString(new KorvoXStringTag("num", 12)));
        Assert.Equal("", Bind.KorvoCall_XStringFormatTag(new XString.ID(2, 0), null));
        Assert.Equal("#7", Bind.KorvoCall_XStringFormatTag(new XString.ID(2, 7), null));
        // This text is empty until the publisher of the game fills it. It must not look like a missing text, which begins with "#".
        Assert.DoesNotContain("#", new XString.ID(MESSAGE_MD_COMMON.STORE_PAGE).GetString());

        var sound = Enum.GetValues<MESSAGE_MD_DATABASE_ASCII_SOUND>()[0];
        Assert.Equal($"_ASCII_SND_SYMBOL_{Bind.KorvoCall_XAsciiGetString(new(sound))}", $"{sound}");
        Assert.Equal("", Bind.KorvoCall_XAsciiGetString(new(2, 7)));

        var names = new DataExchangeByteMemoryStream();
        names.Open(0x80000);
        Bind.SoundDatabase_GetSymbols(names.Buffer, names.BufferSize);
        Assert.Equal((Enum.GetValues<MESSAGE_MD_DATABASE_ASCII_SOUND>().Length, $"{sound}"),
            (names.ReadS32(), $"_ASCII_SND_SYMBOL_{names.ReadString(System.Text.Encoding.ASCII)}"));
    }
}
