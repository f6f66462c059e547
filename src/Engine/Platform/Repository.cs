namespace Quorlane.Engine;

/// <summary>The folder with the source code of the game, for a program that runs where it was built.</summary>
public static class Repository
{
    /// <summary>The path of the folder with the source code; null for an installed game.</summary>
    public static string? Folder { get; } = Find();

    /// <summary>Returns the path of another program that was built together with this one.</summary>
    public static string Program(string project, string file)
    {
        var programFolder = new DirectoryInfo(AppContext.BaseDirectory);
        return Path.Combine(programFolder.Parent!.Parent!.FullName, project, programFolder.Name, file);
    }

    static string? Find()
    {
        if (Directory.Exists(Path.Combine(AppContext.BaseDirectory, "content"))) return null;
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (folder != null && folder.Name != "artifacts") folder = folder.Parent;
        return folder?.Parent?.FullName;
    }
}
