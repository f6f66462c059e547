/*
 * Plays whole pages of stories in the running game, with a reader who taps, swipes, looks back,
 * skips or does nothing. PlayPage starts a page and returns its routine; ReadUntil then runs frame
 * after frame, with an action of the reader before each, until a condition holds. The tests look
 * at the log manager's windows, progress and phase in between. Most of them end with AssertClean,
 * which checks that the story has left nothing on the screen. A page must be finished or skipped
 * before the test ends or the next page starts.
 */
using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore.Stories;
using Quorlane.Records;

using Hand = Quorlane.TestScenes.Player;

namespace Quorlane.Tests;

/// <summary>
/// Tests how stories play. The reader taps, drags, opens the log, skips, or lets the story play automatically. Afterwards the game must always be as
/// before.
/// </summary>
public sealed class StoryPlayerTests : GameTest
{
    /// <summary>The largest number of frames for a page, even if the reader does not tap fast.</summary>
    const int MaxFrames = 20 * 60 * 60;

    readonly Scripts before = Scripts.Shared;

    public StoryPlayerTests()
    {
        EnterGame();
        // From here on, input comes from the test, which the drag and the back key further down
        // rely on.
        Hand.TakeOverInput();
    }

    public override void Dispose()
    {
        Scripts.Shared = before;
        base.Dispose();
    }

    static DramaLogManager Story => DramaLogManager.Instance;

    [Theory]
    [InlineData("ch01m010_scene01", "三時のつづき")]
    [InlineData("ch02m010_scene01", "出席をとります")]
    [InlineData("sample", "見本")]
    public void Pages_play_to_their_end(string page, string title)
    {
        // OnPointerUp stands for a tap and is called before every frame, so this is the fastest
        // possible reader.
        ReadUntil(PlayPage(page), Story.OnPointerUp);
        Assert.Empty(TakeErrors());
        Assert.Equal(title, Story.GetScriptText((int)SymbolHash.Of(page + "_01")));
        AssertClean();
    }

    /// <summary>Each text must be above all newer texts, and must not overlap them.</summary>
    [Theory]
    [InlineData("ch06m010_scene02")]
    [InlineData("c02_akari_2")]
    [InlineData("sample")]
    public void No_words_of_the_log_cover_others(string page)
    {
        var playing = PlayPage(page);
        // Each round checks one resting window, first in the story and then in the log, and then
        // taps on to the next. GoesOn is false when the filter for the end is shown; the taps
        // after the loop finish the page.
        while (GoesOn())
        {
            // Wait, because the last window may still be moving to its place.
            Frames(20);
            AssertReadable();
            Assert.DoesNotContain(Story.logbuffer, window => window.Position.X > DramaLogManager.OutOfSight);
            Story.OnClickLogButton();
            AssertReadable();
            // The log may not have opened, so the button is pressed only in log mode; otherwise it
            // would start automatic play.
            if (Story.IsBacklogMode) Story.OnClickPlayButton();
            // Taps until the arrow disappears. Without this, the next round would find the same
            // arrow and check the same window again.
            if (GoesOn()) ReadUntil(() => !Story.AdvanceArrow.Active, playing, Story.OnPointerUp);
        }
        ReadUntil(playing, Story.OnPointerUp);

        bool GoesOn()
        {
            // Waits without tapping, so the story rests at a window or at its end.
            ReadUntil(() => Story.AdvanceArrow.Active || Story.EndFilter.Active, playing);
            return !Story.EndFilter.Active;
        }

        static void AssertReadable()
        {
            // The list must run from older to newer, with the current window last, because the
            // loop below compares only neighbours. Windows that are dead, hidden or moved out of
            // sight are left out, and OfType drops a current window that is null.
            BaseCommon[] seen = [.. Story.logbuffer.Concat(Story.Before.Children).Append(Story.mainObject).OfType<SceneObject>()
                .Where(window => window is { IsAlive: true, ActiveInTree: true, Position.X: < DramaLogManager.OutOfSight }).Select(window => window.Get<BaseCommon>()!)];
            // The lower edge of the older window must be above the upper edge of the newer one,
            // with less than 1 allowed for overlap. If the older stands at 100 and is 40 high, its
            // lower edge is at 80, so the newer one must end below 81.
            foreach (var (older, newer) in seen.Zip(seen.Skip(1)))
                Assert.True(Edge(older, -1) > Edge(newer, 1) - 1, $"\"{newer.GetText()}\" covers \"{older.GetText()}\".");
        }

        // Goes half the height up from the middle for side 1, and down for side -1.
        static float Edge(BaseCommon entry, int side) => entry.SolidPart.WorldPosition.Y + side * BaseCommon.GetRealHeight(entry.SolidPart) / 2;
    }

    /// <summary>
    /// When characters jump for joy or surprise, they must land where they stood. If the reader taps fast, the log must not show them in the air.
    /// </summary>
    [Fact]
    public void Who_reads_fast_sees_what_others_see()
    {
        // With 1 the reader taps in each frame in which the arrow is shown, with 40 only in every
        // fortieth. Both must see the same picture.
        Assert.Equal(Read(taps: 1), Read(taps: 40));

        string Read(int taps)
        {
            var playing = PlayPage("ch01m010_scene01");
            int wait = 0;
            StoryPlayerTests.ReadUntil(() => Story.progress >= 9, playing, () =>
            {
                // Only frames with the arrow count, so the slow reader really lets each window
                // stand for 40 frames.
                if (!Story.AdvanceArrow.Active) return;
                wait++;
                if (wait % taps == 0) Story.OnPointerUp();
            });
            StoryPlayerTests.ReadUntil(() => Story.AdvanceArrow.Active, playing);
            // Lets movements come to rest, so that the moment of the last tap makes no difference.
            Frames(60);
            // Places are rounded to whole numbers and sizes to two digits, so that tiny
            // differences in the movements do not count.
            var places = Story.characters.Tree(includeInactive: false).Concat(Story.Before.Tree(includeInactive: false)).Select(part => $"{part.Name} {part.WorldPosition:F0} {part.Scale:F2}");
            string seen = string.Join('\n', places);
            // Leaves the page by the dialog that the return button opens, because the second
            // reading needs a story that is over.
            Story.OnClickReturnButton();
            FramesUntil(() => Dialogs.Any());
            Answer(0);
            StoryPlayerTests.ReadUntil(playing, () => { });
            return seen;
        }
    }

    /// <summary>The reader swipes past a line before its voice plays. This voice must not play with the next line.</summary>
    [Fact]
    public void Voices_stay_with_their_lines()
    {
        var playing = PlayPage("c05_ririka");
        ReadUntil(() => Story.mainObject == Story.narration.Object, playing, () =>
        {
            // Both values are set before each frame, so every line is swiped away until the
            // narrator has the window. The narrator has no voice, so any voice heard then would
            // belong to an earlier line.
            Story.ScrollRect2.isDrag = true;
            Story.ScrollRect2.upSwipeDelta = new(0, 200);
        });
        ReadUntil(() => Story.AdvanceArrow.Active, playing);
        Assert.Equal((false, ""), (Story.Voices.IsBusy, Story.narration.voiceName ?? ""));
        // The lines that were swiped past must still know their voices in the log.
        Assert.All(Story.logbuffer.Concat(Story.Before.Children), said => Assert.NotEmpty(said.Get<TalkBase>()!.voiceName!));
        // The drag must end before the taps that finish the page.
        Story.ScrollRect2.isDrag = false;
        ReadUntil(playing, Story.OnPointerUp);
    }

    [Fact]
    public void A_story_goes_on_by_itself_up_to_its_last_window()
    {
        var playing = PlayPage("ch02m010_scene01");
        ReadUntil(() => Story.mainObject != null && Story.phase == DramaLogManager.ReadingPhase.CanGoOn && Story.SkipButton.Active, playing);
        Frames(30);
        // Turns automatic play on. The device must stay awake while it lasts, and may sleep again
        // at the last window.
        Story.OnClickPlayButton();
        Assert.True(GameData.Instance.IsSleepDisable());
        ReadUntil(() => Story.showsEndOfScene, playing);
        Assert.Equal((Story.sectionCount, false), (Story.progress, GameData.Instance.IsSleepDisable()));
        // Automatic play stops at the last window and does not close it, so the reader has to
        // press once more. No taps follow.
        Story.OnClickPlayButton();
        ReadUntil(playing, () => { });
        AssertClean();
    }

    /// <summary>
    /// Skips the story after the given number of frames: while it loads, during a title, a window, a change of places or a film, and at its end.
    /// </summary>
    [Theory]
    [InlineData(3)]
    [InlineData(40)]
    [InlineData(150)]
    [InlineData(420)]
    [InlineData(700)]
    [InlineData(1100)]
    [InlineData(2000)]
    [InlineData(3100)]
    public void A_reader_can_skip_at_any_moment(int frames)
    {
        var playing = PlayPage("sample");
        for (int i = 0; i < frames && !playing.IsDone; i++)
        {
            Story.OnPointerUp();
            Frames();
        }
        // The button may have no effect yet at some moments, such as while the story loads, so it
        // is pressed in each frame until the dialog is there, for 600 frames at most.
        for (int i = 0; i < 600 && !playing.IsDone && !Dialogs.Any(); i++)
        {
            Story.OnClickReturnButton();
            Frames();
        }
        // With many frames the page may already have ended by itself, and then there is no dialog
        // to answer.
        if (!playing.IsDone) Answer(0);
        ReadUntil(playing, () => { });
        Assert.Empty(TakeErrors());
        AssertClean();
    }

    [Fact]
    public void Who_looks_back_finds_the_story_as_it_was()
    {
        var playing = PlayPage("ch02m010_scene01");
        ReadUntil(() => Story.progress >= 5, playing, Story.OnPointerUp);
        // The windows must rest before their places are noted, or the comparison after the log
        // would fail because of their own movement.
        ReadUntil(() => Story.AdvanceArrow.Active, playing);
        var places = Places();
        Story.OnClickLogButton();
        Assert.True(Story.IsBacklogMode);
        Frames(10);
        // A tap in the log must not turn the page: that would change the places compared below.
        Story.OnPointerUp();
        Hand.Drag(Story.ScrollRect2.Object, new(0, -400));
        Frames(30);
        Assert.True(Story.Content.Position.Y < 0);
        Hand.PressBack();
        Frames(4);
        Assert.False(Story.IsBacklogMode);
        Assert.Equal(places, Places());
        ReadUntil(playing, Story.OnPointerUp);
        AssertClean();

        // Includes whether a window is shown, so that one which stays hidden after the log is
        // noticed too.
        static string[] Places() => [.. Story.logbuffer.Append(Story.mainObject!).Select(window => $"{window.Path} {window.WorldPosition:F0} {window.ActiveInTree}")];
    }

    /// <summary>The page has a mistake, or a picture or a film is missing. Then the rest of the scene must play, or the scene must end.</summary>
    [Theory]
    [InlineData("Say('AKARI', nil, 'NOFACE', 1)")]
    [InlineData("nothing()")]
    [InlineData("Say('NOBODY', nil, '', 1)")]
    [InlineData("Wait(ScriptBind_System():PlayMovie_('mov_none.mp4', TimeSec(0.1), TimeSec(0.1)))")]
    [InlineData("Wait(ScriptBind_Window():TalkMovie_('mov_none.mp4', 0))")]
    [InlineData("Wait(ScriptBind_Window():TalkIllust_('NOWHERE', 0))")]
    [InlineData("ScriptBind_Window():SetSectionCount(50) Say('AKARI', nil, '', 1)")]
    public void Whatever_is_wrong_the_game_goes_on(string command)
    {
        // Only the scripts needed for a page are kept beside the test scene. The mistake comes
        // after a good line, so it strikes while the page is open. In the last row the page
        // announces 50 sections but has only a few, and must still end.
        Scripts.Shared = new([Script.Read("scene",
                $"require('inc_all')\nfunction scene_init() PreparePage(2) end\nfunction scene_start() OpenPage() Say('AKARI', nil, '', 1) {command} ClosePage() end"),
            .. before.All.Where(script => script.Name is "inc_all" or "system" or "effect_function")]);
        ScenarioScriptManager.Instance.Initialize();
        ReadUntil(PlayPage("scene"), Story.OnPointerUp);
        // Takes the errors away without looking at them, because here it matters only that the
        // scene ends.
        TakeErrors();
        AssertClean();
    }

    static Routine PlayPage(string page) => ScenarioScriptManager.Instance.ExecuteDrama(page, _bDebug: true, bEpisode: true);

    static void ReadUntil(Routine playing, Action act) => ReadUntil(() => playing.IsDone, playing, act);

    /// <summary>
    /// The condition is tested before the first action, so nothing is done if it already holds. The
    /// action comes before the frame and can therefore work in that same frame.
    /// </summary>
    static void ReadUntil(Func<bool> holds, Routine playing, Action? act = null)
    {
        for (int i = 0; !holds(); i++)
        {
            // Makes the test fail after 72,000 frames instead of running for ever, and tells where
            // the story stopped.
            Assert.True(i < MaxFrames,
                $"The story stands still: {Story.phase}, {Story.progress} of {Story.sectionCount}, "
                    + $"{Story.mainObject?.Name} {Story.mainObject?.Get<BaseCommon>()?.GetText()}.");
            act?.Invoke();
            Frames();
            // Gives other threads some time now and then, since the frames run here without a
            // pause.
            if (i % 8 == 0) Thread.Sleep(1);
        }
    }

    static void AssertClean()
    {
        Assert.False(Story.IsDramaStarted);
        Assert.Empty(Story.logbuffer);
        // Looks for pictures in the active parts of the story only. An object without an image
        // gives null, which OfType drops, so a list that is not empty names what is still shown.
        Assert.Equal([], Story.Object.Tree(includeInactive: false).Select(part => part.Get<Image>()?.Object.Name).OfType<string>());
        Assert.True(Fader.Instance.IsFadeined(FadeConst.Pattern.TOP));
        Assert.False(ScreenLocker.IsModaled);
    }
}
