/*
 * Checks the hashes that identify texts, the message tables built on them, and the tags and base
 * time that a text carries. The table test needs the UI prepared and a GameData instance, which it
 * deletes again because it is shared. The other tests work on values alone.
 */
using Quorlane.Client;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui;

namespace Quorlane.Tests;

public class XStringTests
{
    /// <summary>
    /// Case does not count in either hash. The underscore in "_abc" changes the first hash, but the
    /// second is that of "abc".
    /// </summary>
    [Theory]
    [InlineData("", 0, 0)]
    [InlineData("abc", 0x01127523, 0x01127523)]
    [InlineData("ABC", 0x01127523, 0x01127523)]
    [InlineData("_abc", 0x4CBF3D74, 0x01127523)]
    [InlineData("EnterDungeon", 171834156, 171834156)]
    [InlineData("WriteNativeBoot", 1251188047, 1251188047)]
    public void Names_have_the_hashes_that_everybody_relies_on(string name, uint hash, uint withoutUnderscores) =>
        Assert.Equal((hash, withoutUnderscores), (XString.GetStringHash(name), XString.GetStringHashSU(name)));

    [Fact]
    public void Every_row_of_a_text_table_is_a_text_with_an_identifier_of_its_own()
    {
        UiSetup.Prepare();
        GameData.CreateInstance();
        foreach (var id in Enum.GetValues<MESSAGE_MD_COMMON>()) Assert.NotEqual(id.ToString(), GameData.Instance.GetCommonText(id));
        GameData.DeleteInstance();
        // Tables are found by the prefix of their names, so a new one is covered without a change
        // here.
        foreach (var table in typeof(MESSAGE_MD_COMMON).Assembly.GetTypes().Where(type => type.Name.StartsWith("MESSAGE_MD_")))
        {
            // GetValues gives one value for each name, so two names with the same hash would leave
            // fewer distinct values than names.
            Assert.Equal(Enum.GetNames(table).Length, Enum.GetValues(table).Cast<uint>().Distinct().Count());
            Assert.All(Enum.GetNames(table), name => Assert.Equal(XString.GetStringHash(name), (uint)Enum.Parse(table, name)));
        }
    }

    [Fact]
    public void A_text_can_carry_a_moment_and_what_it_counts_from()
    {
        var opening = new DateTime(2031, 2, 3, 4, 5, 6);
        var closing = new DateTime(2032, 12, 11, 10, 9, 8);
        var text = new XString.ID(MESSAGE_MD_DATABASE_TERRAIN_NAME.CITY).Get(new KorvoXStringTag("n0", 7));
        Assert.Equal(KorvoConst.MessageChannel.DatabaseTerrainName, text.ID.channel);

        string[] names = ["n0", "yyyy", "mm", "dd", "hh", "mi", "ss", "year", "month", "day", "hour", "minute", "second"];
        int[] values = [7, 2032, 12, 11, 10, 9, 8, 2031, 2, 3, 4, 5, 6];
        // In both calls the second moment fills the tags and the first becomes the base time. The
        // later call wins, so closing remains as the base.
        text = text.WithDateTimes(opening, closing).WithDateTimesEx(closing, opening);
        Assert.Equal(names.Select(XString.GetStringHash).Zip(values), text.Tags.Select(tag => (tag.ha, tag.digitValue)));
        Assert.Equal(closing, text.BaseTime);
        Assert.Equal(opening, text.WithPastTime(opening).BaseTime);
        // WithPastTime keeps its moment as the base, but WithFutureTime stores another one.
        Assert.NotEqual(opening, text.WithFutureTime(opening).BaseTime);
    }

    [Fact]
    public void Raw_text_is_shown_as_it_is()
    {
        Assert.Equal("[a]", XString.Raw("[a]"));
        // A raw text without letters still counts as a text, unlike the default value.
        Assert.False(XString.Raw("").IsEmpty);
        Assert.True(default(XString.TagedString).IsEmpty);
    }
}
