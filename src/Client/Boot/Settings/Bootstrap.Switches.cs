namespace Quorlane.Client.Boot;

// Settings for developers that change how the game starts.
public sealed partial class Bootstrap
{
    /// <summary>The path of the bundle that contains text files with settings.</summary>
    public const string TextResources = "weftsystem/";

    public static bool ShowSplash { get; set; } = true;
    public static bool SkipTitle { get; set; }
    public static bool SkipEnquete { get; set; }

    /// <summary>Whether the game uses the service. Without the service, each start begins with a new player, and nothing is saved.</summary>
    public static bool UseBrennik { get; set; } = true;

    /// <summary>Whether to ask with which of the prepared players a new game begins.</summary>
    public static bool SelectFixedData { get; set; }

    /// <summary>Whether new players begin with the opening of the story. Otherwise, all features are unlocked from the start.</summary>
    public static bool EnableOpening { get; set; } = true;

    /// <summary>The main scene in which the game begins. Only developers change it.</summary>
    public static GameSceneManager.MainSceneType FirstScene { get; set; } = GameSceneManager.MainSceneType.GROUND;

    public static RevisionInfo RevInfo { get; } = new();
}
