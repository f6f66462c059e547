namespace Quorlane.Client.Boot;

/// <summary>Remembers whether the game was started normally. Otherwise, a developer has opened a single scene alone to test it.</summary>
public static class SceneInitJumper
{
    static bool disabled;

    /// <summary>Remembers that the game was started normally, and not with a single scene that a developer tests.</summary>
    public static void Disable() => disabled = true;
    /// <summary>Returns whether <see cref="Disable"/> was called, which means that the game was started normally.</summary>
    public static bool IsDisabled() => disabled;
}
