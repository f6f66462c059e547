namespace Quorlane.ContentBuilder.Core;

/// <summary>
/// Makes files for the game's bundles from one kind of content. If the code in its <see cref="CodeFolder"/> changes, all of its parts are made again.
/// </summary>
interface IContentMaker
{
    string CodeFolder { get; }

    /// <summary>Further code folders that the parts depend on. If their code changes, the parts are made again too.</summary>
    IEnumerable<string> SharedCode => [];

    /// <summary>Returns the parts to make, each with the files that it depends on. Must be quick, because every build calls this method.</summary>
    IEnumerable<Part> Plan(ContentFolder content);
}

/// <summary>The smallest unit of content that is made again when one of its inputs changes.</summary>
/// <param name="Bundle">The name of the bundle that gets the files.</param>
/// <param name="Name">A name that no other part of the same maker has.</param>
/// <param name="Inputs">The paths of all files that the part depends on.</param>
/// <param name="Make">Writes the files. If it throws an exception, the build reports it as an error of this part.</param>
sealed record Part(string Bundle, string Name, IReadOnlyList<string> Inputs, Action<PartOutput> Make)
{
    /// <summary>The table rows that the part depends on. A change of other rows in the same table does not make the part again.</summary>
    public IReadOnlyList<TableRow> Rows { get; init; } = [];
}

/// <summary>Writes the files of one part.</summary>
sealed class PartOutput(string folder)
{
    public void Write(string fileName, byte[] bytes) => File.WriteAllBytes(Path.Combine(folder, fileName), bytes);
    public void Write(string fileName, string text) => File.WriteAllText(Path.Combine(folder, fileName), text);

    public void Write(string fileName, Action<Stream> write)
    {
        using var stream = File.Create(Path.Combine(folder, fileName));
        write(stream);
    }
}

/// <summary>The folder "content", which has the files that authors edit.</summary>
sealed class ContentFolder(string path)
{
    public string Path => path;

    /// <summary>Returns the files in a folder and its subfolders, sorted by their paths; none if the folder does not exist.</summary>
    public IEnumerable<string> Files(string folder, string pattern)
    {
        string at = System.IO.Path.Combine(path, folder);
        return Directory.Exists(at) ? Directory.EnumerateFiles(at, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [];
    }

    /// <summary>Returns the path of a file relative to the content folder, such as "layouts/system/Dialog.xml".</summary>
    public string Relative(string file) => System.IO.Path.GetRelativePath(path, file).Replace('\\', '/');

    /// <summary>
    /// Returns the bundle that a file belongs to: the name of the second folder in its path, such as "system" for "layouts/system/Dialog.xml".
    /// </summary>
    public string BundleOf(string file) => Relative(file).Split('/')[1].ToLowerInvariant();
}
