namespace Quorlane.ContentBuilder.Core;

/// <summary>Turns one kind of content from what an author edits into files inside bundles. Changes in its <see cref="CodeFolder"/> make its parts anew.</summary>
interface IContentMaker
{
    string CodeFolder { get; }

    /// <summary>Other folders whose code shapes its parts.</summary>
    IEnumerable<string> SharedCode => [];

    /// <summary>Lists the parts to make, each with the files it is made from. Called at every build, so it only looks at names.</summary>
    IEnumerable<Part> Plan(ContentFolder content);
}

/// <summary>The smallest thing that is made anew by itself.</summary>
/// <param name="Bundle">The bundle its files go into.</param>
/// <param name="Name">Unique within its maker.</param>
/// <param name="Inputs">Everything it depends on.</param>
/// <param name="Make">Writes the files; an exception is reported as this part's problem.</param>
sealed record Part(string Bundle, string Name, IReadOnlyList<string> Inputs, Action<PartOutput> Make)
{
    /// <summary>The rows of tables it is made from, so that another row's change leaves it alone.</summary>
    public IReadOnlyList<TableRow> Rows { get; init; } = [];
}

/// <summary>Takes the files of one part.</summary>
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

/// <summary>The folder with the authors' files.</summary>
sealed class ContentFolder(string path)
{
    public string Path => path;

    /// <summary>Files below a folder, in a steady order. A missing folder has none.</summary>
    public IEnumerable<string> Files(string folder, string pattern)
    {
        string at = System.IO.Path.Combine(path, folder);
        return Directory.Exists(at) ? Directory.EnumerateFiles(at, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [];
    }

    /// <summary>"layouts/system/Dialog.xml" for a full path.</summary>
    public string Relative(string file) => System.IO.Path.GetRelativePath(path, file).Replace('\\', '/');

    /// <summary>The folder right below the kind's own: the bundle a file belongs to.</summary>
    public string BundleOf(string file) => Relative(file).Split('/')[1].ToLowerInvariant();
}
