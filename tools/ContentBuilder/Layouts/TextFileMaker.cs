/*
 * Plans one part per source file, except that the title screen's texts are joined into one part
 * and the gradient table gives one part per row. Plan yields the parts lazily, and file contents
 * are read only when a part's callback runs. The source folder decides the bundle, either by a
 * fixed name or through BundleOf, and the new extension tells the kinds of XML apart.
 */
using Quorlane.ContentBuilder.Core;

namespace Quorlane.ContentBuilder.Layouts;

/// <summary>
/// Packs the files that the game reads as text: theme, layouts, motions, timelines, curves, effects, shaders, materials, gradients, settings, pages, and the
/// texts of the title screen.
/// </summary>
sealed class TextFileMaker : IContentMaker
{
    public string CodeFolder => "Layouts";

    public IEnumerable<Part> Plan(ContentFolder content)
    {
        yield return Copy("theme", Path.Combine(content.Path, "theme.xml"), "Theme.txt");
        foreach (string file in content.Files("layouts", "*.xml"))
            yield return Copy(content.BundleOf(file), file, Path.GetFileNameWithoutExtension(file) + ".layout");
        // Pack only the texts of the title screen. All other texts are built into the game core.
        string[] boot = [.. content.Files("texts/Bootstrap", "*.tsv")];
        // The line break between files keeps the last row of one from running into the first row
        // of the next if a file does not end with one.
        yield return new("texts", "texts/Bootstrap.txt", boot, output => output.Write("Bootstrap.txt", string.Join('\n', boot.Select(File.ReadAllText))));
        foreach (string file in content.Files("settings", "*.json").Concat(content.Files("settings", "*.txt")))
            yield return Copy("weftsystem", file, Path.GetFileName(file));
        foreach (string file in content.Files("pages", "*.md"))
            yield return Copy("pages", file, Path.GetFileNameWithoutExtension(file) + ".txt");
        foreach (string file in content.Files("motions", "*.xml"))
            yield return Copy(content.BundleOf(file), file, Path.GetFileNameWithoutExtension(file) + ".motion");
        foreach (string file in content.Files("timelines", "*.xml"))
            yield return Copy(content.BundleOf(file), file, Path.GetFileNameWithoutExtension(file) + ".timeline");
        foreach (string file in content.Files("motions", "*.curve"))
            yield return Copy(content.BundleOf(file), file, Path.GetFileName(file));
        foreach (string file in content.Files("effects", "*.xml"))
            yield return Copy("effect", file, Path.GetFileNameWithoutExtension(file) + ".effect");
        // The extension stays, so a .frag and a .surface file with the same base name do not
        // collide in the bundle.
        foreach (string file in content.Files("shaders", "*.frag").Concat(content.Files("shaders", "*.surface")))
            yield return Copy("shader", file, Path.GetFileName(file));
        foreach (string file in content.Files("shaders", "*.xml"))
            yield return Copy("shader", file, Path.GetFileNameWithoutExtension(file) + ".material");
        // A gradient has no file of its own: its row's text is the content, so the part carries
        // the row instead of a source file.
        foreach (var row in Table.Read(Path.Combine(content.Path, "shaders", "Gradients.tsv")))
            yield return new("shader", $"shader/{row["name"]}.gradient", [], output => output.Write(row["name"] + ".gradient", row.Text)) { Rows = [row] };
    }

    /// <summary>
    /// Copies the bytes unchanged. For example, an effect file Spark.xml becomes the part
    /// "effect/Spark.effect", written as "Spark.effect".
    /// </summary>
    static Part Copy(string bundle, string file, string as_) =>
        new(bundle, $"{bundle}/{as_}", [file], output => output.Write(as_, File.ReadAllBytes(file)));
}
