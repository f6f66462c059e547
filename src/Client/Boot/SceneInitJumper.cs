namespace Quorlane.Client.Boot;

/// <summary>Whether the game has come here by its own start. Main scenes that are opened alone set nothing up.</summary>
public static class SceneInitJumper
{
    static bool disabled;

    public static void Disable() => disabled = true;
    public static bool IsDisabled() => disabled;
}
