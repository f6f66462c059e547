using System.Text.RegularExpressions;

namespace Quorlane.Client.Ui.Pages;

/// <summary>A page from content/pages, split into rows.</summary>
public sealed partial record PageText(string Title, IReadOnlyList<PageText.Row> Rows)
{
    /// <summary>The kinds of rows. For each kind, the bundle "page" has a layout with the same name.</summary>
    public enum Kind { Text, Heading, Item, Note, Link, Picture, Divider }

    /// <param name="Target">The address that a link opens, or the name of the sprite for a picture; empty for all other rows.</param>
    public readonly record struct Row(Kind Kind, string Text, string Target = "");

    /// <summary>Returns the page with this address; null if there is none.</summary>
    public static PageText? Find(string address)
    {
        if (!address.StartsWith(SkConst.PAGE_ADDRESS, StringComparison.Ordinal)) return null;
        string name = address[SkConst.PAGE_ADDRESS.Length..];
        return Bundles.Find<TextAsset>($"pages/{name}") is { } page ? Read(page.Text) : null;
    }

    public static PageText Read(string text)
    {
        string title = "";
        var rows = new List<Row>();
        foreach (string line in text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.StartsWith("# ")) title = line[2..];
            else rows.Add(ReadRow(line));
        }
        return new(title, rows);
    }

    static Row ReadRow(string line) => line switch
    {
        "---" => new(Kind.Divider, ""),
        _ when line.StartsWith("## ") => new(Kind.Heading, line[3..]),
        _ when line.StartsWith("- ") => new(Kind.Item, line[2..]),
        _ when line.StartsWith("> ") => new(Kind.Note, line[2..]),
        _ when Reference().Match(line) is { Success: true, Groups: var parts } =>
            new(parts["mark"].Length > 0 ? Kind.Picture : Kind.Link, parts["text"].Value, parts["target"].Value),
        _ => new(Kind.Text, line),
    };

    [GeneratedRegex(@"^(?<mark>!?)\[(?<text>[^\]]*)\]\((?<target>[^)\s]+)\)$")]
    private static partial Regex Reference();
}
