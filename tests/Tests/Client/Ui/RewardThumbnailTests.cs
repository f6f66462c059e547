/*
 * Checks how a reward icon chooses its picture, name and count, and how the helpers for spans and
 * colours format their values. An icon can be filled through `Reward`, `Gift` or `Vestrel`, and
 * the cases set several of them to show which one decides. The result is read after one frame,
 * because the icon is drawn by the game loop.
 */
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using static Quorlane.Client.Ui.Widgets.PresentationUtil;

namespace Quorlane.Tests;

public sealed class RewardThumbnailTests : GameDataTest
{
    /// <summary>
    /// An item goes before a creature in the same reward, and a value set later replaces an earlier
    /// one: a gift of 500 followed by a reward of 5 shows "x5".
    /// </summary>
    public static TheoryData<string, Action<RewardThumbnail>> Cases => new()
    {
        { "Item いやしの薬 x1", icon => icon.Reward = new() { itemIndex = Key<dg.item.Index>("POTION_HEAL_1"), creatureIndex = Key<dg.creature.Index>("sen") } },
        { "Character  ", icon => icon.Reward = new() { creatureIndex = Key<dg.creature.Index>("sen"), creatureCount = 1 } },
        { "Item お金 x500", icon => icon.Gift = new() { vellin = 500 } },
        { "Item  x30", icon => icon.Gift = new() { guildEventPoint = 30 } },
        { "VestrelThumbnail 星の弁玉 x5", icon => { icon.Gift = new() { vellin = 500 }; icon.Reward = new() { magicCount = 5 }; } },
        { "VestrelThumbnail  x0", icon => { icon.Reward = new() { magicCount = 5 }; icon.Vestrel = 0; } },
        { "  ", icon => { icon.Vestrel = 5; icon.Reward = null; } },
    };

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_reward_shows_what_it_is_and_how_much(string expected, Action<RewardThumbnail> fill)
    {
        var icon = new SceneObject("Reward").Add<RewardThumbnail>();
        fill(icon);
        GameLoop.Update(1 / 60f);
        // At most one child may be visible, since `SingleOrDefault` throws if there are two. With
        // no reward there is none, and the reading is two spaces.
        var shown = icon.Object.Children.SingleOrDefault(child => child.Active);
        string? count = (shown?.Find("Count") ?? shown?.Find("Number"))?.Get<Label>()?.Text;
        Assert.Equal(expected, $"{shown?.Name} {icon.GetRewardGiftName()} {count}");
    }

    /// <summary>
    /// Spans are cut down to whole units, so 29 days and 23.5 hours stay "29日前". The shortest span
    /// is one minute, even for a time that has already passed. For `Before` the hours are
    /// subtracted from now, otherwise added.
    /// </summary>
    [Theory]
    [InlineData(0, SpanStringType.Before, "1分前")]
    [InlineData(59 * 24, SpanStringType.Before, "1か月前")]
    [InlineData(29 * 24 + 23.5, SpanStringType.Before, "29日前")]
    [InlineData(91 * 24, SpanStringType.Before, "ずっと前")]
    [InlineData(3.5, SpanStringType.None, "あと3時間")]
    [InlineData(-5, SpanStringType.None, "あと1分")]
    public void Spans_are_told_in_one_unit(double hours, SpanStringType type, string expected) =>
        Assert.Equal(expected, DateTimeToSpanString(Client.GameData.GetNow().AddHours(type == SpanStringType.None ? hours : -hours), type));

    [Fact]
    public void Colours_have_six_or_eight_digits()
    {
        // Six digits give a full alpha. The last two of eight are the alpha, here hexadecimal 28,
        // which is 40 of 255.
        Assert.Equal((1f, 40 / 255f), (ColorFromString("A5E9FF").A, ColorFromString("A5E9FF28").A));
        Assert.Throws<ArgumentException>(() => ColorFromString("A5E9FF2"));
    }
}
