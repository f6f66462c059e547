using System.Xml;
using Quorlane.Client.Boot;
using Quorlane.Client.Features.Accounts;
using static Quorlane.Client.Shell.GameSceneManager;

namespace Quorlane.Workbench;

/// <summary>Applies the settings from "developer.ini" in the player's folder. The published game does not contain this project.</summary>
public static class DeveloperSettings
{
    const string JumpLink = ":///jump";

    /// <summary>The six digits that unlock a locked build; empty if the settings contain no code.</summary>
    internal static string AccessCode { get; set; } = "";

    /// <summary>Applies the settings.</summary>
    /// <returns>The name of the first scene of the program.</returns>
    public static string Apply()
    {
        AddScenes();
        var settings = ReadAndApply(Path.Combine(Storage.Folder, "developer.ini"));
        AutoDoc.Enable = settings.GetBool("General", "AutoDocEnable", false);
        AccessCode = settings.GetString("General", "AccessCode", "");
        // Without the title screen, the game begins with a scene that asks the developer how to begin.
        if (Bootstrap.SkipTitle) Bootstrap.FirstScene = MainSceneType.TEST;
        ApplyJumpLink();
        // The scene "LockLaunch" asks for the access code before the game starts.
        bool isLocked = settings.GetBool("General", "BootLock", false);
        return isLocked ? "LockLaunch" : "Bootstrap";
    }

    /// <summary>Adds the main scenes that are only for developers.</summary>
    public static void AddScenes()
    {
        LayoutVocabulary.AddComponents(typeof(DeveloperSettings).Assembly);
        var usualSource = Scenes.CreateObjects;
        Scenes.CreateObjects = name => usualSource(name) ?? Bundles.Find<SceneObject>($"workbench/{name}")?.Copy();
    }

    /// <summary>Opens the main scene that a developer's link names. Removes the link, because the game would not understand it.</summary>
    static void ApplyJumpLink()
    {
        // The link with which the program was started; empty if there was none.
        string link = KeyValueStore.Shared.GetString(UrlSchemeReceiver.BootScheme);
        int position = link.IndexOf(JumpLink, StringComparison.Ordinal);
        if (position < 0) return;
        KeyValueStore.Shared.Remove(UrlSchemeReceiver.BootScheme);
        DebugJumpMain.Target = link[(position + JumpLink.Length)..].Trim(' ', '/');
        Bootstrap.FirstScene = MainSceneType.DEBUG_JUMP;
        Bootstrap.SkipTitle = true;
    }

    /// <summary>Reads the file, and applies the settings that the published game also has. Returns all settings.</summary>
    static IniFile ReadAndApply(string file)
    {
        var settings = new IniFile();
        try
        {
            if (File.Exists(file)) settings.LoadFromFile(file);
            // The file is already parsed. Despite its name, this method applies the settings to the game.
            BootstrapIniLoader.ParseIniFile(settings);
        }
        catch (Exception problem) when (Storage.IsProblem(problem) || problem is FormatException or OverflowException or ArgumentException or XmlException)
        {
            Log.Error($"\"{file}\" cannot be read: {problem.Message}");
        }
        return settings;
    }
}
