/*
 * Checks what a character icon shows, when it is drawn again, and how it reacts to taps. The cases
 * set properties on an icon that already has a character, and `Read` turns the result into one
 * string with the marks before the bar and the words after it. Some tests call `Redraw`
 * themselves, while the test of drawing times lets the game loop do it. `Bare` and `Signs` strip
 * an icon so that a case sees just the mark it is about.
 */
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Ui.Gestures;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using Stat = Quorlane.Client.Ui.Thumbnails.CharacterThumbnail.Stat;
using static Quorlane.Client.Ui.Thumbnails.CharacterThumbnail;

namespace Quorlane.Tests;

public sealed class CharacterThumbnailTests : ThumbnailTest
{
    /// <summary>
    /// Each case has the expected reading and the change that leads to it. The change runs after
    /// the character is set and before the icon is drawn, so it may also replace the character, as
    /// the case with an empty `PartyStatus` does.
    /// </summary>
    public static TheoryData<string, Action<CharacterThumbnail>> Cases => new()
    {
        { "Star_Normal_03 Area_CITY UI_Class_FIGHTER | Lv1", _ => { } },
        { "Star_Normal_03 | ", icon => { icon.EnableTerrain = false; icon.Mode = ViewMode.Easy; } },
        { "Star_Awakening_03 UI_StatusCrown Area_CITY UI_Class_FIGHTER Lock | Lv42 <color=#45f8ff>5</color>", icon => icon.PartyStatus!.SetDebugStatus(42, true, true, 5) },
        { "Plate Star_Normal_03 StatImage_new Area_CITY UI_Class_FIGHTER | Lv1", icon => { icon.Checked = true; icon.IsNew = true; } },
        // If a character has several signs, only the first one counts, and some signs have no picture. Small icons leave out most signs.
        { "StatImage_guest | ", icon => Signs(icon, ViewMode.Max, Stat.Guest | Stat.Public) },
        { " | ", icon => Signs(icon, ViewMode.Max, Stat.Team1 | Stat.Guest) },
        { " | ", icon => Signs(icon, ViewMode.Normal, Stat.Guest) },
        // The state that the screen sets comes first. After that comes a level that is too low, and last that the character is in a party.
        { "Ui_Thumbnail_Veil | 編成中", icon => Bare(icon).ShowNotSelectFrame = true },
        { " | ", icon => { Bare(icon).ShowNotSelectFrame = true; icon.ShowNotSelectFrameButNotParty = true; } },
        { "Ui_Thumbnail_Veil | レベル不足", icon => { Bare(icon).ShowNotSelectFrame = true; icon.LevelDeficitView_ = true; } },
        { "Ui_Thumbnail_Veil | おでかけ中", icon =>
        {
            // All three reasons for a veil are set here, and the words of `Search` win over those
            // for the level and the party.
            Bare(icon).ShowNotSelectFrame = true;
            icon.LevelDeficitView_ = true;
            icon.DisableState = DisableStateType.Search;
        } },
        { " | ", icon => Bare(icon).DisableState = DisableStateType.Unknown },
        { " | ", icon => { Bare(icon).PartyStatus = new(); icon.IsNew = true; icon.ShowNumber = true; } },
    };

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_character_shows_its_marks_and_words(string expected, Action<CharacterThumbnail> change)
    {
        var icon = new SceneObject("Icon").Add<CharacterThumbnail>();
        icon.PartyStatus = Roster[1];
        change(icon);
        icon.Redraw();
        Assert.Equal(expected, Read(icon));
    }

    [Fact]
    public void It_is_drawn_once_a_frame_and_only_when_something_has_changed()
    {
        var icon = new SceneObject("Icon").Add<CharacterThumbnail>();
        icon.PartyStatus = Roster[1];
        icon.ShowNumber = true;
        GameLoop.Update(1 / 60f);
        // Neither of these two settings asks for a new drawing, so the next frame still shows "x0"
        // from the first one although the count is already 3.
        icon.Count = 3;
        icon.Checked = false;
        GameLoop.Update(1 / 60f);
        Assert.EndsWith("Lv1 x0", Read(icon));
        // Setting the character asks for a new drawing even if it is the same one. That is what
        // finally brings the count of 3 to the screen.
        icon.PartyStatus = icon.PartyStatus;
        GameLoop.Update(1 / 60f);
        Assert.EndsWith("Lv1 x3", Read(icon));
        // The marker name is built from the creature's index, so the tutorial can find the icon of
        // a certain character.
        Assert.Equal($"Char{(int)Roster[1].GetCreatureIndex()}", icon.Get<GuideMaskMarker>()!.MarkerName);
    }

    /// <summary>
    /// The sound follows from the state at the time of drawing. A state does not silence the button
    /// by itself: `Name` keeps the usual sound, and `Search` takes it away.
    /// </summary>
    [Theory]
    [InlineData(DisableStateType.None, AppButton.SoundType.Decide)]
    [InlineData(DisableStateType.Name, AppButton.SoundType.Decide)]
    [InlineData(DisableStateType.Search, AppButton.SoundType.None)]
    public void A_tap_in_vain_is_silent(DisableStateType state, AppButton.SoundType expected)
    {
        var icon = new SceneObject("Icon").Add<CharacterThumbnail>();
        icon.PartyStatus = Roster[1];
        icon.DisableState = state;
        icon.Redraw();
        Assert.Equal(expected, icon.Get<AppButton>()!.m_ClickSound);
    }

    [Fact]
    public void An_icon_that_told_nothing_can_tell_more_on_the_next_screen_and_the_other_way_round()
    {
        var icon = new SceneObject("Icon").Add<CharacterThumbnail>();
        icon.PartyStatus = Roster[1];
        // One icon is used for all three rounds, because icons are reused between screens. The
        // order covers both switching the long tap on and switching it off again.
        foreach (bool tells in (bool[])[false, true, false])
        {
            icon.ShowDetailOnLongTap = tells;
            icon.Redraw();
            // The component may be absent as long as the icon has had nothing to tell, hence the
            // null check. The finger is lifted at the end of each round so that no press reaches
            // into the next one.
            icon.Get<LongTapable>()?.OnPointerDown(new() { Id = 0 });
            Assert.Equal(tells, LongTapable.AnyUsed);
            icon.Get<LongTapable>()?.OnPointerUp(new() { Id = 0 });
        }
    }

    /// <summary>
    /// Takes away the usual marks first, so that a sign from `Status` is the only thing left to
    /// read.
    /// </summary>
    static void Signs(CharacterThumbnail icon, ViewMode mode, Stat signs)
    {
        Bare(icon).Mode = mode;
        icon.Status = signs;
    }

    /// <summary>
    /// Turns off level, stars and terrain and returns the same icon, so that a case can set the
    /// next property in one expression. With these off, the sign of the class is missing from the
    /// reading as well.
    /// </summary>
    static CharacterThumbnail Bare(CharacterThumbnail icon)
    {
        icon.EnableLevel = false;
        icon.EnableRarity = false;
        icon.EnableTerrain = false;
        return icon;
    }
}
