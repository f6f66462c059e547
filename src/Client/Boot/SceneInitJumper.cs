namespace Quorlane.Client.Boot;

/// <summary>
/// Tells a main scene whether the game has started with the boot scene, as usual. If not, the main scene does not set up the systems that all main scenes
/// share.
/// </summary>
public static class SceneInitJumper
{
    static bool disabled;

    public static void Disable() => disabled = true;
    public static bool IsDisabled() => disabled;
}
