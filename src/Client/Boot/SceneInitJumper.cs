namespace Quorlane.Client.Boot;

/// <summary>Remembers whether the game was started normally, and not with a single scene that was opened alone.</summary>
public static class SceneInitJumper
{
    static bool disabled;

    /// <summary>Ends the mode for a single scene that is opened alone. Called when the game is started normally.</summary>
    public static void Disable() => disabled = true;
    /// <summary>Returns whether <see cref="Disable"/> was called, which means that the game was started normally.</summary>
    public static bool IsDisabled() => disabled;
}
