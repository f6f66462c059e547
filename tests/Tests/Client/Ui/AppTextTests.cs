/*
 * Checks how a text with tags and private characters becomes the text that is laid out, plus a
 * list of the emoji to draw in it. `ReplaceTags` leaves a placeholder character for each emoji and
 * records its index and picture, so text and list must agree. A second group of checks covers the
 * tables that the replacement looks tags and characters up in.
 */
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class AppTextTests
{
    static AppTextTests() => UiSetup.Prepare();

    /// <summary>In the expected texts, "〠" stands for an emoji. The names of the emoji's pictures follow after the text.</summary>
    [Theory]
    [InlineData("ただの文", "ただの文")]
    [InlineData("abc[CR]def", "abc\ndef")]
    [InlineData("[M:IC01]", "〠", "Emoji_ic01_fighter")]
    [InlineData("a[M:HP]b[M:SP]", "a〠b〠", "Emoji_hp", "Emoji_sp")]
    [InlineData("x\uF745", "x〠", "Emoji_vestrel")]
    [InlineData("\uF751[M:IC52]", "〠〠", "Emoji_ic51_box", "Emoji_ic52_orvane")]
    [InlineData("[M:XYZ][b]x[b:2]", "[M:XYZ][b]x[b:2]")]
    [InlineData("a\uF700b\uF7A0c", "abc")]
    [InlineData("a[bc", "a")]
    [InlineData("", "")]
    public void Tags_are_replaced(string source, string shown, params string[] sprites)
    {
        var text = SceneObject.Template("Text").Add<AppText>();
        text.Text = source;
        Assert.True(text.ReplaceTags(false));
        // Unknown closed tags stay as they are, unknown private characters vanish, and an unclosed
        // bracket cuts off the rest: "a[bc" becomes "a".
        Assert.Equal(shown, text.m_ReplacedText);
        Assert.Equal(sprites, text.ReplaceInfos.Select(i => i.Emoji.SpriteName));
        Assert.All(text.ReplaceInfos, i => Assert.Equal(EmojiIconResources.PLACEMENT_CHAR, shown[i.Index]));
        // The result tells whether there was work to do, so a second call on an unchanged text
        // gives false.
        Assert.False(text.ReplaceTags(false));
    }

    [Fact]
    public void Later_lines_of_the_emoji_table_replace_earlier_ones()
    {
        Assert.Equal((92, 92), (EmojiIconResources.InfoByTag.Count, EmojiIconResources.InfoByChar.Count));
        Assert.Equal("Emoji_curse", EmojiIconResources.InfoByTag["ICCR"].SpriteName);
    }
}
