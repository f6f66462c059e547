namespace Quorlane.Engine;

/// <summary>The folder with the sources, for a program that runs where it was built.</summary>
public static class Repository
{
    /// <summary>None for an installed game, which has its content beside it.</summary>
    public static string? Folder { get; } = Find();

    /// <summary>Another program that was built along with this one.</summary>
    public static string Program(string project, string file)
    {
        var here = new DirectoryInfo(AppContext.BaseDirectory);
        return Path.Combine(here.Parent!.Parent!.FullName, project, here.Name, file);
    }

    static string? Find()
    {
        if (Directory.Exists(Path.Combine(AppContext.BaseDirectory, "content"))) return null;
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (at != null && at.Name != "artifacts") at = at.Parent;
        return at?.Parent?.FullName;
    }
}
