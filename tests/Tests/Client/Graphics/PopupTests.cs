using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Engine;
using ValueType = Quorlane.Client.popup.ValueType;

namespace Quorlane.Tests;

public sealed class PopupTests : GameTest
{
    public PopupTests() => EnterGame();

    static PopupValueController Controller => PopupValueController.Instance;

    static IPopupValue Pop(int value, ValueType type) => Controller.CreatePopup(value, type, null, Color.White, false, 0, 0);

    static IEnumerable<SceneObject> Popups => Client.Shell.GameSystem.Instance.CommonCanvas!.Children.Where(at => at.Name == "Popup");
    static IEnumerable<string> Shown => Popups.Select(at => string.Concat(at.GetBelow<Image>().Select(image => image.Sprite!.Name[^1])));

    [Fact]
    public void Numbers_at_one_place_stand_above_each_other()
    {
        ValueType[] types = [ValueType.DAMAGE, ValueType.DAMAGE, ValueType.DAMAGE, ValueType.HEAL, ValueType.MISS, .. Enumerable.Repeat(ValueType.DAMAGE, 6)];
        foreach (var type in types) Controller.CreatePopup(7, type, new Vector3(3, 1, 3), 0, 0);
        Frames();
        float[] heights = [.. Popups.Select(popup => popup.Position.Y)];
        Assert.Equal([0, 10, 20, 40, 60, 70, 80, 90, 0, 0, 0], heights.Select(height => MathF.Round(height - heights[0])));
    }

    [Theory]
    [InlineData(ValueType.DAMAGE, 0, "0")]
    [InlineData(ValueType.HEAL, 1203, "1203")]
    [InlineData(ValueType.DAMAGE_ENEMY, 123456, "99999")]
    [InlineData(ValueType.COUNT_DOWN, 1234, "999")]
    [InlineData(ValueType.COUNT_DOWN, -5, "0")]
    public void A_number_has_its_digits(ValueType type, int value, string digits)
    {
        Pop(value, type);
        Frames();
        Assert.Equal([digits], Shown);
    }

    [Fact]
    public void Only_countdowns_stay_until_somebody_ends_them()
    {
        var countdown = Pop(12, ValueType.COUNT_DOWN);
        Pop(30, ValueType.DAMAGE);
        Frames(120);
        Assert.Equal(["12"], Shown);
        countdown.ReSetKetaValue(9, Color.White);
        Pop(31, ValueType.DAMAGE);
        Frames();
        Controller.RequestAllClearOneShot();
        Frames(2);
        Assert.Equal(["9"], Shown);
        countdown.RequestManualDestroy();
        Frames(2);
        Assert.Empty(Shown);
    }
}
