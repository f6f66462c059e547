using Quorlane.Client.Hub;
using Quorlane.Client.Script;

namespace Quorlane.Client.Features.Books;

/// <summary>Shows a story again. It has the screen for itself, and leaves everything as it was.</summary>
public static class StoryReplay
{
    static bool isPlaying;

    /// <param name="screen">What gives way to it.</param>
    public static async Routine Play(string story, SceneObject screen)
    {
        if (isPlaying) return;
        isPlaying = true;
        var showFurniture = Production.HideFurniture();
        Show(screen, false);
        try { await ScenarioScriptManager.Instance.ExecuteDrama(story, true, true); }
        finally
        {
            isPlaying = false;
            showFurniture();
            Show(screen, true);
        }
    }

    /// <summary>The screen keeps running, as it waits for the story.</summary>
    static void Show(SceneObject screen, bool on)
    {
        if (screen.IsAlive && screen.GetOrAdd<AlphaGroup>() is var group)
        {
            group.Alpha = on ? 1 : 0;
            group.TakesHits = on;
        }
    }
}
