/*
 * Runs the shared story manager through a real drama, so the tests see its backgrounds and voices
 * in the state that playing leaves them in. The constructor enters the game and plays the start of
 * an episode to its end before a test body begins. Routines advance while frames pass, so `Play`
 * runs frames until a routine reports that it is done. The background theory replays a list of
 * steps and then reads the colour of the filter layer in view. The voice tests check how a scene
 * name leads to a bank, and then follow one bank from request to release.
 */
using Quorlane.Client.Script;
using Quorlane.Client.Story;
using Quorlane.Engine;
using static Quorlane.Client.Story.DramaLogManager;

namespace Quorlane.Tests;

/// <summary>Tests the backgrounds and the sounds of stories.</summary>
public sealed class StoryStageTests : GameTest
{
    public StoryStageTests()
    {
        EnterGame();
        Play(Story.StartDrama("ch01m010_scene01", episode: true));
    }

    static DramaLogManager Story => DramaLogManager.Instance;

    static void Play(Routine part) => FramesUntil(() => part.IsDone);

    /// <param name="steps">
    /// What the story does, one after another: "place" shows a place, "paper" plain paper in the given light, and any other word sets the light of
    /// the place.
    /// </param>
    /// <param name="seen">The colour that lies over the place or the paper at the end; "plain" for no colour.</param>
    [Theory]
    [InlineData("paper Normal", "#4b849dff")]
    [InlineData("place", "plain")]
    [InlineData("place, Red, Log", "#00404cc0")]
    [InlineData("place, Red, Log, place", "#4d0000c0")]
    [InlineData("place, Red, paper Blue", "#2490eeff")]
    [InlineData("place, Red, paper Blue, place", "plain")]
    [InlineData("place, Red, None", "plain")]
    [InlineData("paper Blue, Red", "#4d0000c0")]
    public void Places_and_plain_paper_take_turns(string steps, string seen)
    {
        // Loading takes frames, and the lookup gives null until the background has arrived.
        // Without the wait, a "place" step could hand null to `SetBg1`.
        BgSprite.LoadASyncScnearioScript("GATE");
        FramesUntil(() => ScenarioScriptManager.Instance.FindProductionDramaBg("GATE") != null);
        foreach (string[] step in steps.Split(", ").Select(step => step.Split(' ')))
        {
            if (step[0] == "place") Story.SetBg1(ScenarioScriptManager.Instance.FindProductionDramaBg("GATE"));
            else if (step[0] == "paper") Story.SetBg1BeforeBg(Enum.Parse<BgFilterType>(step[1]), 0);
            else Story.SetBg1Filter(Enum.Parse<BgFilterType>(step[0]), 0);
        }
        // A layer counts as seen if both it and its parent are active, which leaves out a filter
        // whose ground is hidden. In "place, Red, paper Blue" one layer remains and has the blue
        // of the paper. `Assert.Single` fails if both layers show at once.
        Image[] shown = [.. new[] { Story.BeforeBgFilter, Story.CaptureBgFilter }.Where(layer => layer.Object.Active && layer.Object.Parent!.Active)];
        Assert.Equal(seen, shown is [] ? "plain" : $"{Assert.Single(shown).Color}");
    }

    /// <summary>
    /// A letter after the scene number does not change the bank, so "scene03b" shares that of
    /// "scene03". Names outside the pattern give null, even when just the "h" of "ch" is absent.
    /// </summary>
    [Theory]
    [InlineData("ch01m002_scene03", "CH01_M002_S03")]
    [InlineData("ch01m002_scene03b", "CH01_M002_S03")]
    [InlineData("event_001", null)]
    [InlineData("c01m002_scene03", null)]
    public void Scenes_can_have_voices_of_their_own(string scene, string? bank) => Assert.Equal(bank, GetScenarioVoiceBankName(scene));

    [Fact]
    public void Everybody_has_one_voice_at_a_time()
    {
        // Asking twice for the same character gives one bank, and an unknown name adds none and
        // raises no error.
        Story.PrepareCharaVoiceBank("AKARI");
        Story.PrepareCharaVoiceBank("AKARI");
        Story.PrepareCharaVoiceBank("NOBODY");
        Assert.Equal(["VO_TRUMPET_DRAMA"], Story.Voices.Banks);
        Play(Story.LoadCharaVoiceBank());

        Story.SetTalkVoice("vo_trumpet_say_1");
        Assert.True(Story.PlayTalkVoice());
        Assert.Equal("VO_TRUMPET_SAY_1", Story.GetTalkVoice());
        // Playing uses up the voice that was set, so a second call finds nothing to play and
        // returns false.
        Assert.False(Story.PlayTalkVoice());
        Assert.Null(Story.GetTalkVoice());

        Assert.True(Story.ReplayVoice("VO_TRUMPET_SAY_FINE"));
        // A replay is turned down right after another has begun, and the same request succeeds ten
        // frames later.
        Assert.False(Story.ReplayVoice("VO_TRUMPET_SAY_SAD"));
        Frames(10);
        Assert.True(Story.ReplayVoice("VO_TRUMPET_SAY_SAD"));
        Play(Story.StopDrama("ch01m010_scene01"));
        Assert.False(Story.Voices.IsBusy);
        Assert.Empty(Story.Voices.Banks);
    }
}
