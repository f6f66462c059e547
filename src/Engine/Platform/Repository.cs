namespace Quorlane.Engine;

/// <summary>The folder with the sources, for a program that runs where it was built.</summary>
public static class Repository
{
    /// <summary>None for an installed game.</summary>
    public static string? Folder { get; } = Find();

    static string? Find()
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (at != null && at.Name != "artifacts") at = at.Parent;
        return at?.Parent?.FullName;
    }
}
