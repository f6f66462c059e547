using System.Text.RegularExpressions;

namespace Quorlane.Client.Ui.Pages;

/// <summary>A page of content/pages, line by line as its writer made it.</summary>
public sealed partial record PageText(string Title, IReadOnlyList<PageText.Row> Rows)
{
    /// <summary>Each has a layout of its name in the bundle "page".</summary>
    public enum Kind { Text, Heading, Item, Note, Link, Picture, Divider }

    /// <param name="Target">Where a link leads, or which picture is shown.</param>
    public readonly record struct Row(Kind Kind, string Text, string Target = "");

    /// <summary>None when there is no such page.</summary>
    public static PageText? Find(string address) =>
        address.StartsWith(SkConst.PAGE_ADDRESS, StringComparison.Ordinal)
            && Bundles.Find<TextAsset>($"pages/{address[SkConst.PAGE_ADDRESS.Length..]}") is { } page ? Read(page.Text) : null;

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
