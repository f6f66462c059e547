/*
 * Saves screenshots and appends text lines in one folder, but only while Enable is true, which
 * DeveloperSettings.Apply reads from the settings.
 */
namespace Quorlane.Workbench;

/// <summary>Records a test of the game as a log with screenshots.</summary>
public static class AutoDoc
{
    public static bool Enable { get; set; }
    public static string OutputDir => Path.Combine(Storage.Folder, "autodoc");

    public static void Capture()
    {
        // CreateDirectory also accepts an existing folder, so no earlier setup is needed.
        if (Enable) Window.TakeScreenshot().Save(Path.Combine(Directory.CreateDirectory(OutputDir).FullName, $"ss_{DateTime.Now:yyyyMMdd_HHmmss}.png"));
    }

    /// <summary>
    /// Type "A" with keys "b" and "c" appends the line "A b c".
    /// </summary>
    public static void Log(string type, params string[] key)
    {
        if (Enable) File.AppendAllText(Path.Combine(Directory.CreateDirectory(OutputDir).FullName, "autodoc.log"), $"{type} {string.Join(' ', key)}\n");
    }
}
