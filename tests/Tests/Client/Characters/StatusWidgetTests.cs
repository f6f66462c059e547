/*
 * Checks single widgets of the character screens without opening a whole screen. Most tests create
 * a widget below an empty parent, set its values and read back texts, colours, sprites or active
 * parts. Others call a widget twice or hide its parent, to show that nothing is left over from the
 * earlier use.
 */
using Quorlane.Client.Characters;
using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class StatusWidgetTests : GameDataTest
{
    /// <summary>
    /// The share is (now - from) / (to - from): 150 between 100 and 200 gives 50 / 100 = 0.5. One
    /// point of 10000 fills 0.0001 but is written as 1%. Without a span ahead the gauge is full,
    /// except when all values are 0.
    /// </summary>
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
        // The invariant culture keeps the decimal point the same on every machine, and four
        // decimals are enough to show 0.0001.
        Assert.Equal(expected, FormattableString.Invariant($"{words} {gauge.gradationImg_.Fill:0.####}"));
    }

    /// <summary>
    /// Five stars with two awakened give three N and then two A. In the last row more stars are
    /// awakened than there are, so the four from the earlier call stay.
    /// </summary>
    [Theory]
    [InlineData(5, 2, "NNNAA")]
    [InlineData(6, 0, "NNNNNN")]
    [InlineData(2, 3, "NNNN")]
    public void The_last_stars_are_those_of_awakening(int all, int awakened, string expected)
    {
        var stars = RarityUI.CreateUI(new SceneObject("Parent"), "Stars")!;
        stars.SetRarity(4, 0);
        stars.SetRarity(all, awakened);
        // Takes the one letter after the common start of the sprite's name, and leaves out stars
        // that are switched off.
        Assert.Equal(expected, string.Concat(stars.rarityImgList_.Where(star => star.Object.Active).Select(star => star.Sprite!.Name["Ui_Icon_ItemIconStar_".Length])));
    }

    /// <summary>
    /// The warning colour appears at level 10 of 50, but not at level 1 or at the highest level
    /// itself.
    /// </summary>
    [Theory]
    [InlineData(1, 50, "ink")]
    [InlineData(10, 50, "bad")]
    [InlineData(50, 50, "ink")]
    public void A_limit_break_before_the_highest_level_is_a_waste(int now, int max, string expected)
    {
        var level = LevelLimitUI.CreateResultUI(new SceneObject("Parent"), "Level")!;
        level.SetResultLevels(now, max, 60);
        Assert.Equal((Theme.Color(expected), $"{max}", "60"), (level.maxLevel_.Color, level.maxLevel_.Text, level.nextLevel.Text));
    }

    /// <summary>
    /// A next maximum of 0 means no change, so the old 50 stays without colour. Any other value is
    /// shown in colour, whether it rises to 55 or falls to 45.
    /// </summary>
    [Theory]
    [InlineData(0, "/50")]
    [InlineData(55, "/>55")]
    [InlineData(45, "/>45")]
    public void A_result_tells_the_highest_level_only_when_it_changes(int nextMax, string expected)
    {
        var level = LevelResultUI.CreateResultUI(new SceneObject("Parent"), "Level")!;
        level.SetResultLevels(10, 50, 12, nextMax);
        // Closing tags are removed and each opening tag becomes ">", so the sign marks a coloured
        // number whatever the colour is.
        Assert.Equal(expected, System.Text.RegularExpressions.Regex.Replace(level.maxLevel_.Text.Replace("</color>", ""), "<.*?>", ">"));
    }

    /// <summary>
    /// With four stars the ring's place shows a lock even though an item is passed in. With five it
    /// shows the item or an empty place, and a weapon needs no such rarity.
    /// </summary>
    [Theory]
    [InlineData(4, EquipIconAllUI.EquipType.ACCESSORIES, true, "Frame LockItemIcon ItemName")]
    [InlineData(5, EquipIconAllUI.EquipType.ACCESSORIES, false, "Frame NoItemIcon ItemName")]
    [InlineData(5, EquipIconAllUI.EquipType.ACCESSORIES, true, "ItemIcon ItemName")]
    [InlineData(1, EquipIconAllUI.EquipType.WEAPON, true, "ItemIcon ItemName")]
    public void Rings_need_five_stars(int rarity, EquipIconAllUI.EquipType place, bool isWorn, string expected)
    {
        var slot = EquipIconAllUI.CreateUI(new SceneObject("Parent"), place, "Slot")!;
        slot.SetEquipItem(rarity, isWorn ? Roster[0].GetItemObjectArray()[0] : null);
        Assert.Equal(expected, string.Join(' ', slot.Object.Children.Where(part => part.Active).Select(part => part.Name)));
        slot.SetLockEquip();
        Assert.Equal("BlankItemIcon", string.Join(' ', slot.Object.Children.Where(part => part.Active).Select(part => part.Name)));
    }

    /// <summary>The first list still waits for the server when the player opens the list of another character.</summary>
    [Fact]
    public void Episodes_are_those_of_whoever_was_asked_for_last()
    {
        var list = Layouts.Create("menu/memberEpisodeList").Get<MemberEpisodeList>()!;
        foreach (var who in Roster.Take(2)) list.Setup(who);
        // Runs a third of a second of game time, so that the answers to both requests can arrive
        // before the list is read.
        for (int i = 0; i < 20; i++) GameLoop.Update(1 / 60f);
        var told = list.List.Items.Select(item => (KorvoMissionStateParameter)item.Data!).ToList();
        // Needed because the check of all episodes would also pass on an empty list.
        Assert.NotEmpty(told);
        Assert.All(told, episode => Assert.Equal((uint)Roster[1].DegenerateCreatureIndex, episode.characterIndex));
    }

    [Fact]
    public void An_explanation_goes_with_its_screen()
    {
        var screen = new SceneObject("Screen");
        var window = SkillExplanationSkillWindowUI.CreateUI(screen, "Window", chaseTocuhPointEnable: false)!;
        window.Open("words", "name", null);
        Assert.True(window.RootLayout.ActiveInTree);
        // The parent is hidden and shown again, because an open window below a hidden parent is
        // invisible anyway. Its own flag must have been cleared.
        screen.Active = false;
        screen.Active = true;
        Assert.Equal((false, false), (window.RootLayout.Active, window.CloseButton.Object.Active));
    }

    [Fact]
    public void Equipment_that_was_only_shown_can_be_changed_on_the_next_screen()
    {
        var gear = Layouts.Create("menu/EquipmentItemAllUI").Get<EquipmentItemAllUI>()!;
        int chosen = -1;
        gear.SetEquipmentItemList(Roster[0]);
        // Without a handler a click must do nothing and make no sound. The same widget then gets a
        // real handler, which must restore the sound and report place 1.
        gear.SetEquipmentItemBtnEventError(null, 0);
        gear.EquipIconAllUIList[1].ItemThumbnail.OnClick.Invoke();
        Assert.Equal((-1, AppButton.SoundType.None), (chosen, gear.EquipIconAllUIList[1].NoItemBtn.m_ClickSound));
        gear.SetEquipmentItemBtnEvent((place, _) => chosen = place);
        gear.EquipIconAllUIList[1].ItemThumbnail.OnClick.Invoke();
        Assert.Equal((1, AppButton.SoundType.Decide), (chosen, gear.EquipIconAllUIList[1].NoItemBtn.m_ClickSound));
    }
}
