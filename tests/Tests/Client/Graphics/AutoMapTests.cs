/*
 * Tests the map of a dungeon: its icons, its sizes, and which mark a touch means. The constructor
 * enters the first dungeon, waits until the map is valid and allows input, so each test begins
 * with a visible map. The tests then send requests or press buttons, let frames pass where the map
 * needs them, and read back icons, texts or targets. A cell lies at x * 10 - 315 and 325 - y * 10
 * on the map, and the expected positions rely on this.
 */
using System.Numerics;
using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

public sealed class AutoMapTests : GameTest
{
    readonly AutoMapScaler scaler;

    public AutoMapTests()
    {
        EnterGame();
        FirstDungeon.Enter();
        FramesUntil(() => AutoMap.IsValid);
        Frames();
        scaler = Map.Object.Get<AutoMapScaler>()!;
        GameData.Instance.dungeon!.IsInputEnable_ = true;
        Map.SetVisible(true);
    }

    static AutoMap Map => AutoMap.Instance;

    /// <summary>
    /// Inactive icons are left out, so a hidden map gives an empty list.
    /// </summary>
    static IEnumerable<string> Icons => Map.objectCtrl_.GetBelow<Image>(includeInactive: false).Where(icon =>
        icon.Sprite!.Name.StartsWith("Ui_MapIcon") && icon.Object.Parent!.Name == "AutoMapImage")
        .Select(icon => $"{icon.Sprite!.Name["Ui_MapIcon_".Length..]} {icon.Object.Position.X} {icon.Object.Position.Y}");

    [Fact]
    public void Icons_stay_until_others_are_asked_for()
    {
        Map.SetRequestMoster(32, 32, 9);
        Map.SetRequestMoster(10, 20, 2);
        Map.SetRequestItem(0, 0, 2);
        Frames(3);
        string[] expected = ["Stairs2 -315 325", "Monster2 5 5", "Leader2 -215 125"];
        Assert.Equal(expected, Icons);
        Assert.True(Map.LeaderAnimeIcon_ is { ActiveInTree: true, Parent.Position: { X: -215, Y: 125 } });
        Map.ClearRequestItem();
        // Nothing clears the earlier monsters, yet this request replaces both, because frames have
        // passed since they were asked for.
        Map.SetRequestMoster(33, 32, 0);
        Frames();
        Assert.Equal(["Monster2 15 5"], Icons);
        Assert.False(Map.LeaderAnimeIcon_.ActiveInTree);
        Map.SetVisible(false);
        // A request that arrives while the map is hidden must not get lost. It appears below, once
        // the map is visible again.
        Map.SetRequestItem(32, 32, 0);
        Frames();
        Assert.Empty(Icons);
        Map.SetVisible(true);
        Frames();
        Assert.Equal(["Item2 5 5", "Monster2 15 5"], Icons);
    }

    /// <summary>Presses the button for the size of the map again and again. `sizes` lists the sizes that appear.</summary>
    [Theory]
    [InlineData(0, "200% 100% 200%")]
    [InlineData(2, "100% 200%")]
    [InlineData(3, "300% 100%")]
    public void A_button_changes_the_size(int first, string sizes)
    {
        scaler.SetScaleNoSilent(first);
        Assert.Equal(first == 3, scaler.IsFullMapMode);
        foreach (string size in sizes.Split(' '))
        {
            // With -1, 100% and 200% take turns, 300% falls to 100%, and the full map returns to
            // 300%.
            scaler.SetScaleNo(-1);
            Assert.Equal(size, scaler.mapscaleText_.Text);
        }
    }

    /// <summary>Puts the mark of an enemy, of stairs or of a trap on the map, and touches the map some cells beside the mark.</summary>
    [Theory]
    [InlineData("foe", 0, false, 40)]
    [InlineData("foe", 1, true, 40)]
    [InlineData("stairs", 1, true, 40)]
    [InlineData("stairs", 5, true, 45)]
    [InlineData("trap", 0, true, 41)]
    [InlineData("trap", 1, true, 41)]
    [InlineData("trap", 1, false, 40)]
    public void A_finger_means_the_mark_beside_it(string mark, int beside, bool isFloorKnown, int meant)
    {
        // Known floor matters beside a trap: a touch on cell 40 or 41 then means the free cell 41.
        // Without known floor, the trap itself is meant.
        for (int x = 40; isFloorKnown && x < 50; x++) Map.SetPixel(x, 9, AutoMap.s_aPixelTable[1]);
        if (mark == "foe") Map.SetRequestMoster(40, 9, 1);
        else Map.SetRequestItem(40, 9, mark == "trap" ? 1 : 2);
        Frames();
        Assert.Equal(new MapTarget(meant, 9, mark == "foe"), Map.FindTarget(PointAt(40 + beside)));
    }

    /// <summary>Players tap where they saw the enemy a moment ago. So its last place must count for a while.</summary>
    [Fact]
    public void A_foe_is_still_meant_where_he_was_a_moment_ago()
    {
        Map.SetRequestMoster(40, 9, 1);
        Frames();
        Map.ClearRequestMonster();
        Frames(5);
        Assert.Equal(new MapTarget(40, 9, true), Map.FindTarget(PointAt(40)));
        Frames(60);
        Assert.Null(Map.FindTarget(PointAt(40)));
    }

    static Vector2 PointAt(int x)
    {
        // Row 9 lies at 325 - 90 = 235, and cell 40 at 400 - 315 = 85.
        var at = Vector3.Transform(new(x * 10 - 315, 235, 0), Map.Flag.Parent!.ToWorld);
        return new(at.X, at.Y);
    }

    [Fact]
    public void Buttons_lead_through_all_sizes()
    {
        scaler.SetScaleNoSilent(0);
        Assert.Equal(["200%", "300%", "FULL", "FULL", "300%", "200%", "100%", "100%"], new[] { 1, 1, 1, 1, -1, -1, -1, -1 }.Select(steps =>
        {
            // Unlike `SetScaleNo(-1)`, these steps stop at both ends, so FULL and 100% appear
            // twice.
            scaler.OnResize(steps);
            return scaler.mapscaleText_.Text;
        }));
    }

    [Fact]
    public void A_map_that_is_put_away_veils_nothing_when_the_display_comes_back()
    {
        scaler.SetScaleNoSilent(3);
        Map.SetVisible(false);
        foreach (bool isShown in new[] { false, true }) GameData.Instance.dungeon!.SetDispAllUI(isShown);
        Assert.Equal((false, false), (scaler.IsFullMapMode, scaler.fullmapFilter.Active));
    }

    [Fact]
    public void A_finger_that_stays_opens_the_whole_map()
    {
        scaler.OnPointerDown(new() { Id = 1 });
        Frames(40);
        Assert.True(scaler.IsFullMapMode);
        // The first press after the long touch changes nothing. Only the second one leaves the
        // full map.
        scaler.SetScaleNo(-1);
        Assert.True(scaler.IsFullMapMode);
        scaler.SetScaleNo(-1);
        Assert.False(scaler.IsFullMapMode);
    }
}
