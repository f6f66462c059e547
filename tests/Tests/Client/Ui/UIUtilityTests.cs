/*
 * Tests small UI helpers: identifiers in object names, colours for changed values, capped badges,
 * bit tests and event binding. Apart from the scene object, the event and the GameData instance
 * that single tests make, the helpers work on plain values.
 */
using Quorlane.Client;
using Quorlane.Client.Ui;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class UIUtilityTests
{
    public UIUtilityTests() => UiSetup.Prepare();

    /// <summary>
    /// The identifier is what follows the first colon, or the whole name if there is none. So
    /// "a:b:7" gives "b:7", which is not a number and throws. Spaces around a number do no harm.
    /// </summary>
    [Theory]
    [InlineData("Dungeon:12", "12", 12)]
    [InlineData("Skill: -3 ", " -3 ", -3)]
    [InlineData("Row", "Row", null)]
    [InlineData("Row:", "", null)]
    [InlineData("a:b:7", "b:7", null)]
    public void Names_carry_identifiers(string name, string text, int? number)
    {
        var named = SceneObject.Template(name);
        Assert.Equal(text, UIUtility.GetStringId(named));
        if (number != null) Assert.Equal(number, UIUtility.GetId(named));
        else Assert.Throws<FormatException>(() => UIUtility.GetId(named));
    }

    /// <summary>
    /// A higher second value counts as up. The last case catches a comparison by subtraction:
    /// int.MaxValue - int.MinValue overflows to -1 and would look like a fall.
    /// </summary>
    [Theory]
    [InlineData(5, 7, UIUtility.PARAM_UP_COLOR_TAG, UIUtility.PARAM_METAL_UP_COLOR_TAG)]
    [InlineData(7, 5, UIUtility.PARAM_DOWN_COLOR_TAG, UIUtility.PARAM_DOWN_COLOR_TAG)]
    [InlineData(5, 5, UIUtility.PARAM_EVEN_COLOR_TAG, UIUtility.PARAM_DEF_COLOR_TAG)]
    [InlineData(int.MinValue, int.MaxValue, UIUtility.PARAM_UP_COLOR_TAG, UIUtility.PARAM_METAL_UP_COLOR_TAG)]
    public void Changes_are_coloured(int now, int then, string color, string onMetal)
    {
        Assert.Equal(Color.Parse(color), UIUtility.GetParamUpDownColor(now, then, false, false));
        Assert.Equal(Color.Parse(onMetal), UIUtility.GetMetalParamUpDownColor(now, then));
    }

    /// <summary>
    /// The limit itself is already capped: 98 is shown as it is, 99 becomes "99+".
    /// </summary>
    [Theory]
    [InlineData(3, "3")]
    [InlineData(98, "98")]
    [InlineData(99, "99+")]
    [InlineData(500, "99+")]
    public void Badges_are_capped(int count, string text)
    {
        GameData.CreateInstance();
        Assert.Equal(text, UIUtility.GetBatchText(count, 99));
        GameData.DeleteInstance();
    }

    /// <summary>
    /// Only the lowest five bits of the position count, so position 32 tests bit 0. Position 31 is
    /// the sign bit.
    /// </summary>
    [Theory]
    [InlineData(30, 1 << 30, true)]
    [InlineData(31, int.MinValue, true)]
    [InlineData(32, 1, true)]
    [InlineData(0, 2, false)]
    public void Bits_are_counted_modulo_32(int bit, int word, bool set) => Assert.Equal(set, UIUtility.GetBit(bit, word));

    /// <summary>
    /// Binding null returns null and also keeps the earlier action, so "b" is still called.
    /// </summary>
    [Fact]
    public void Binding_twice_leaves_the_last_action()
    {
        string called = "";
        var click = new UiEvent();
        UIUtility.SetEventListener(click, () => called += "a");
        UIUtility.SetEventListener(click, () => called += "b");
        Assert.Null(UIUtility.SetEventListener(click, null));
        click.Invoke();
        Assert.Equal("b", called);
    }
}
