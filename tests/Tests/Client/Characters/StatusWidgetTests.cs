using Quorlane.Client.Characters.Widgets;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class StatusWidgetTests : GameDataTest
{
    [Theory]
    [InlineData(150, 100, 200, false, "50% 0.5")]
    [InlineData(100, 100, 10100, false, "0% 0")]
    [InlineData(101, 100, 10100, false, "1% 0.0001")]
    [InlineData(500, 100, 0, false, "100% 1")]
    [InlineData(500, 500, 500, false, "100% 1")]
    [InlineData(0, 0, 0, false, "0% 0")]
    [InlineData(50, 0, 100, true, "max 1")]
    public void Experience_shows_the_way_to_the_next_level(int now, int from, int to, bool isMax, string expected)
    {
        var gauge = BaseExpUI.CreateUI(new SceneObject("Parent"), "Exp")!;
        gauge.SetExp(now, from, to, isMax);
        string words = gauge.maxCaption_.Active ? "max" : gauge.nextLevelPercent_.Text;
        Assert.Equal(expected, FormattableString.Invariant($"{words} {gauge.gradationImg_.Fill:0.####}"));
    }

    [Theory]
    [InlineData(5, 2, "NNNAA")]
    [InlineData(6, 0, "NNNNNN")]
    [InlineData(2, 3, "NNNN")]
    public void The_last_stars_are_those_of_awakening(int all, int awakened, string expected)
    {
        var stars = RarityUI.CreateUI(new SceneObject("Parent"), "Stars")!;
        stars.SetRarity(4, 0);
        stars.SetRarity(all, awakened);
        Assert.Equal(expected, string.Concat(stars.rarityImgList_.Where(star => star.Object.Active).Select(star => star.Sprite!.Name["Ui_Icon_ItemIconStar_".Length])));
    }
}
