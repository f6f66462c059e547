namespace Quorlane.Client.Boot;

/// <summary>
/// Remembers whether the game was started normally, with the boot scene. A main scene that was opened alone does not set up the systems that all main scenes
/// share.
/// </summary>
public static class SceneInitJumper
{
    static bool disabled;

    /// <summary>Remembers that the game was started normally, and not by opening a single scene.</summary>
    public static void Disable() => disabled = true;
    /// <summary>Returns whether <see cref="Disable"/> was called, which means that the game was started normally.</summary>
    public static bool IsDisabled() => disabled;
}
