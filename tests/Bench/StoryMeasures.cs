using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using Quorlane.Client.Story;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>Measures a story scene with a background, several speakers, sparks and ash.</summary>
static class StoryMeasures
{
    const string Page = "ch01m010_scene01";

    sealed class Home : GameScene
    {
        public Home() => Do("read the news", News.Read);
    }

    static DramaLogManager Story => DramaLogManager.Instance;

    static readonly Lazy<bool> home = new(() =>
    {
        ScenePlayer.Play(new Home());
        return true;
    });

    /// <summary>Shows a frame of the story scene, compared with Raylib alone drawing the same quads.</summary>
    public static (Action, Action) Drawn()
    {
        _ = home.Value;
        Begin();
        for (int i = 0; i < 600; i++)
        {
            if (i % 60 == 0 && i < 400) Story.ForwardTouchSense.Get<DramaLogTouch>()!.Tap();
            Show();
        }
        Story.SetSparks(DramaLogManager.SparksType.Both, 1);
        for (int i = 0; i < 120; i++) Show();
        return (Show, InterfaceMeasures.PlainQuads(Story.Object));
    }

    /// <summary>Measures the time from the start of the scene until the curtain opens. The other column is ending the scene.</summary>
    public static (Action, Action) Beginning()
    {
        _ = home.Value;
        if (Story.IsDramaStarted) End();
        return (Begin, End);
    }

    static void Begin()
    {
        ScenarioScriptManager.Instance.ExecuteDrama(Page, _bDebug: true, bEpisode: true);
        Measure.ShowUntil(() => !Fader.Instance.IsFadeouted(FadeConst.Pattern.TOP));
    }

    static void End()
    {
        ScenarioScriptManager.Instance.DebugCancel = true;
        Measure.ShowUntil(() => !Story.IsDramaStarted && !Story.FixedPanel.Active);
    }

    static void Show() => Window.ShowFrame(1 / 60f);
}
