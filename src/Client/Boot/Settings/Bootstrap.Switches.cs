namespace Quorlane.Client.Boot;

// What a settings file can change about the start.
public sealed partial class Bootstrap
{
    /// <summary>The bundle with texts that come with the game.</summary>
    public const string TextResources = "weftsystem/";

    public static bool ShowSplash { get; set; } = true;
    public static bool SkipTitle { get; set; }
    public static bool SkipEnquete { get; set; }

    /// <summary>False for a game without the service, which begins anew each time and keeps nothing.</summary>
    public static bool UseBrennik { get; set; } = true;

    /// <summary>Asks with which prepared player a new game begins.</summary>
    public static bool SelectFixedData { get; set; }

    /// <summary>A new player begins with the story. Without it everything is open at once.</summary>
    public static bool EnableOpening { get; set; } = true;

    /// <summary>Where a game begins. Only developers begin elsewhere.</summary>
    public static GameSceneManager.MainSceneType FirstScene { get; set; } = GameSceneManager.MainSceneType.GROUND;

    public static RevisionInfo RevInfo { get; } = new();
}
