namespace Quorlane.Client.Boot;

/// <summary>
/// Remembers whether the game was started normally, with the boot scene. A main scene that was opened alone does not set up the systems that all main scenes
/// share.
/// </summary>
public static class SceneInitJumper
{
    static bool disabled;

    /// <summary>Called when the game starts normally.</summary>
    public static void Disable() => disabled = true;
    /// <summary>Whether the game was started normally.</summary>
    public static bool IsDisabled() => disabled;
}
