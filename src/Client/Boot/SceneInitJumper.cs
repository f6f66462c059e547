namespace Quorlane.Client.Boot;

/// <summary>
/// Knows whether the program has started with the boot scene. If a main scene was opened alone instead, the scene does not create the game system.
/// </summary>
public static class SceneInitJumper
{
    static bool disabled;

    public static void Disable() => disabled = true;
    public static bool IsDisabled() => disabled;
}
