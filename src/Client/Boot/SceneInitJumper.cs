namespace Quorlane.Client.Boot;

/// <summary>
/// Tells main scenes whether the game has started normally, with the boot scene. If a main scene was opened alone instead, it does not set up the systems that
/// all scenes share.
/// </summary>
public static class SceneInitJumper
{
    static bool disabled;

    public static void Disable() => disabled = true;
    public static bool IsDisabled() => disabled;
}
