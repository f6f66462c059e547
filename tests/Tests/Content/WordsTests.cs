/*
 * Checks rules about words by reading the repository's files as plain text. Source code must hold
 * no Japanese sentences for players, content must avoid the words its glossary rejects, and links
 * must lead to pages that exist. Each failure names what broke the rule.
 */
using System.Text.RegularExpressions;
using Quorlane.Engine;

namespace Quorlane.Tests;

public partial class WordsTests
{
    /// <summary>Files that may contain Japanese text. They work with single letters, report mistakes to programmers, or name the values of a field.</summary>
    static readonly string[] exceptions = ["TextLayout.cs", "TextFormatter.cs", "BytesReader.cs", "Singleton.cs", "OpenActivityView.cs", "dungeon.cs", "Page.cs"];

    /// <summary>
    /// Matches a line on which a Japanese letter follows a quotation mark with no other mark
    /// between them. Lines that are only a comment are skipped.
    /// </summary>
    [GeneratedRegex("""^(?!\s*//).*"[^"]*[\p{IsHiragana}\p{IsKatakana}\p{IsCJKUnifiedIdeographs}]""")]
    private static partial Regex Sentence { get; }

    [Fact]
    public void What_players_read_lives_in_the_content() =>
        Assert.Empty(Directory.EnumerateFiles(Path.Combine(Repository.Folder!, "src"), "*.cs", SearchOption.AllDirectories)
            .Where(file => !exceptions.Contains(Path.GetFileName(file)) && !file.Contains("/src/Workbench/"))
            .SelectMany(file => File.ReadLines(file).Where(line => Sentence.IsMatch(line)).Select(line => $"{file}: {line.Trim()}")));

    [Fact]
    public void One_thing_has_one_word()
    {
        string content = Path.Combine(Repository.Folder!, "content");
        // Skip(2) passes over the table's heading and the rule beneath it. A row starts with a
        // bar, so part 0 is empty and part 3 is the third column. Empty cells must go, because
        // every line contains the empty string.
        string[] others = [.. File.ReadLines(Path.Combine(content, "texts", "README.md")).Where(line => line.StartsWith('|')).Skip(2)
            .Select(line => line.Split('|')[3].Trim()).Where(word => word != "")];
        Assert.Empty(Directory.EnumerateFiles(content, "*", SearchOption.AllDirectories).Where(file => file.EndsWith(".tsv") || file.EndsWith(".xml"))
            .SelectMany(file => File.ReadLines(file).SelectMany(line => others.Where(line.Contains).Select(word => $"{file}: {word} in {line}"))));
    }

    [Fact]
    public void Pages_that_are_linked_exist()
    {
        string pages = Path.Combine(Repository.Folder!, "content", "pages");
        // Banners name their page with a leading @, links as "(page:name)". Both are reduced to
        // the bare name, to which ".md" is added.
        var banners = new[] { "school-banners", "boosts" }.SelectMany(table => new Sheet(table).CellsOf("target text")).Select(target => target.Cell.TrimStart('@'));
        Assert.Empty(Directory.EnumerateFiles(pages).SelectMany(file => Link.Matches(File.ReadAllText(file)).Select(link => link.Groups[1].Value)).Concat(banners)
            .Where(name => !File.Exists(Path.Combine(pages, name + ".md"))).Distinct());
    }

    [GeneratedRegex(@"\(page:(\w+)\)")]
    private static partial Regex Link { get; }
}
