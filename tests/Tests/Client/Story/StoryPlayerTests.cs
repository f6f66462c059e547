using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore.Stories;
using Quorlane.Records;

namespace Quorlane.Tests;

/// <summary>A reader taps, lets the story go on by itself, or skips it, and always comes back to the game as it was.</summary>
public sealed class StoryPlayerTests : GameTest
{
    /// <summary>No page takes longer, even if nobody hurries.</summary>
    const int MostFrames = 20 * 60 * 60;

    readonly Scripts before = Scripts.Shared;

    public StoryPlayerTests() => EnterGame();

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
        var playing = ScenarioScriptManager.Instance.ExecuteDrama(page, _bDebug: true, bEpisode: true);
        Read(playing, Story.OnPointerUp);
        Assert.Empty(TakeErrors());
        Assert.Equal(title, Story.GetScriptText((int)SymbolHash.Of(page + "_01")));
        AssertClean();
    }

    static void Read(Routine playing, Action act)
    {
        for (int i = 0; !playing.IsDone; i++)
        {
            Assert.True(i < MostFrames, $"The story stands still: {Story.forwardSeq}, {Story.progress} of {Story.sectionCount}, {Story.mainObject?.Name} {Story.mainObject?.Get<BaseCommon>()?.GetText()}.");
            act();
            Frames();
            if (i % 8 == 0) Thread.Sleep(1);
        }
    }

    static void AssertClean()
    {
        Assert.False(Story.IsDramaStarted);
        Assert.Empty(Story.logbuffer);
        Assert.Equal([], Story.Object.Tree(includeInactive: false).Select(part => part.Get<Image>()?.Object.Name).OfType<string>());
        Assert.True(Fader.Instance.IsFadeined(FadeConst.Pattern.TOP));
        Assert.False(ScreenLocker.IsModaled);
    }
}
