/*
 * Exercises the numbers and gauges that pop up in a dungeon. Tests create popups through the
 * shared PopupValueController, let frames pass, and then read the objects named "Popup" from the
 * common canvas. The constructor enters the game first, because that canvas is reached through the
 * running GameSystem.
 */
using System.Numerics;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;
using Quorlane.Engine;
using ValueType = Quorlane.Client.popup.ValueType;

namespace Quorlane.Tests;

public sealed class PopupTests : GameTest
{
    public PopupTests() => EnterGame();

    static PopupValueController Controller => PopupValueController.Instance;

    static IPopupValue Pop(int value, ValueType type) => Controller.CreatePopup(value, type, null, Color.White, false, 0, 0);

    static IEnumerable<SceneObject> Popups => Client.Shell.GameSystem.Instance.CommonCanvas!.Children.Where(at => at.Name == "Popup");
    /// <summary>
    /// A popup has one image per digit, and the last character of the sprite name is that digit, so
    /// joining them gives the number as it is seen.
    /// </summary>
    static IEnumerable<string> Shown => Popups.Select(at => string.Concat(at.GetBelow<Image>().Select(image => image.Sprite!.Name[^1])));

    [Fact]
    public void Numbers_at_one_place_stand_above_each_other()
    {
        ValueType[] types = [ValueType.DAMAGE, ValueType.DAMAGE, ValueType.DAMAGE, ValueType.HEAL, ValueType.MISS, .. Enumerable.Repeat(ValueType.DAMAGE, 6)];
        foreach (var type in types) Controller.CreatePopup(7, type, new Vector3(3, 1, 3), 0, 0);
        Frames();
        float[] heights = [.. Popups.Select(popup => popup.Position.Y)];
        // Damage stands 40 above the number before it, healing and a miss 80. After eight popups
        // the stack is full, and the last three are placed at the bottom again.
        Assert.Equal([0, 40, 80, 160, 240, 280, 320, 360, 0, 0, 0], heights.Select(height => MathF.Round(height - heights[0])));
    }

    [Fact]
    public void Friends_who_reach_a_new_level_together_can_all_be_read()
    {
        foreach (float x in (float[])[0, 0.2f, 0.4f]) Controller.CreatePopup(0, ValueType.LEVEL_UP, new Vector3(x, 1, 3), 0, 0);
        Frames();
        float[] heights = [.. Popups.Select(popup => popup.Position.Y)];
        Assert.Equal([0, 40, 80], heights.Select(height => MathF.Round(height - heights[0])));
    }

    [Fact]
    public void Numbers_over_neighbours_do_not_cover_each_other()
    {
        foreach (float z in (float[])[3, 3, 2, 1]) Controller.CreatePopup(20, ValueType.HEAL, new Vector3(3, 1, z), 0, 0);
        Frames();
        float[] heights = [.. Popups.Select(popup => popup.Position.Y).Order()];
        // Heights are sorted first, since only the gaps matter and not who stands where. The bound
        // of 79.9 leaves room for rounding below 80.
        Assert.All(heights.Zip(heights[1..]), pair => Assert.InRange(pair.Second - pair.First, 79.9f, 400));
    }

    [Fact]
    public void Gauges_let_go_of_whoever_has_gone()
    {
        var screen = Layouts.Create("main/DungeonMain").Get<DungeonMain>()!;
        WeakReference[] met = [.. Enumerable.Range(1, 8).Select(Meet)];
        GC.Collect();
        Assert.InRange(met.Count(one => one.IsAlive), 0, 2);

        // A method of its own, so that the strong reference to the monster ends with the call.
        // Otherwise a local variable of the test could keep it alive through the collection.
        WeakReference Meet(int id)
        {
            var monster = CharacterModel.CreateFromNative(id, 0, Crc32.Of("slime"), NormalModel.MarkerType.CIRCLE, CharacterModel.BuildMode.DUNGEON);
            screen.CreatePopupHPGauge(1, 0.5f, default, monster);
            screen.ShowBossHPGauge(id, 5, 10, 5, 0, default, monster, []);
            Client.lunet.Frame.Destroy(monster);
            Frames(2);
            return new(monster);
        }
    }

    /// <summary>
    /// Values are cut to what their type can show: five digits for damage to enemies, three for
    /// countdowns. A countdown below zero shows 0.
    /// </summary>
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
        // A fresh number, so that its disappearance two frames after the request comes from the
        // clearing and not from its age. The countdown survives the same request.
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
