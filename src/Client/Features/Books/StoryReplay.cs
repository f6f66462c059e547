using Quorlane.Client.Hub;
using Quorlane.Client.Script;

namespace Quorlane.Client.Features.Books;

/// <summary>Plays a story scene that the player wants to see again. Everything else on the screen is hidden meanwhile.</summary>
public static class StoryReplay
{
    static bool isPlaying;

    /// <param name="screen">The object that is hidden while the story is played.</param>
    public static async Routine Play(string story, SceneObject screen)
    {
        if (isPlaying) return;
        isPlaying = true;
        Action showHeaderAndFooter = Production.HideHeaderAndFooter();
        Show(screen, false);
        // With _bDebug, the story removes its fades from the screen when it ends.
        try { await ScenarioScriptManager.Instance.ExecuteDrama(story, _bDebug: true, bEpisode: true); }
        finally
        {
            isPlaying = false;
            showHeaderAndFooter();
            Show(screen, true);
        }
    }

    /// <summary>Shows or hides an object by its opacity. It must stay active, because it runs the code that waits for the story.</summary>
    static void Show(SceneObject screen, bool isVisible)
    {
        if (!screen.IsAlive) return;
        var group = screen.GetOrAdd<AlphaGroup>();
        group.Alpha = isVisible ? 1 : 0;
        group.TakesHits = isVisible;
    }
}
