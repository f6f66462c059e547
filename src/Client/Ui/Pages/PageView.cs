using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Ui.Pages;

/// <summary>
/// Shows a page of the game. The player can follow links to other pages and go back. <see cref="LinkOpened"/> is raised for all other links.
/// </summary>
public sealed class PageView : Component
{
    /// <summary>The addresses of the pages to which the player can go back.</summary>
    readonly Stack<string> previousPages = new();
    string currentPage = "";

    public AppScrollRect Lines { get; set; } = null!;
    public Label Title { get; set; } = null!;

    /// <summary>The button that goes back to the previous page. Hidden while there is none.</summary>
    public SceneObject BackButton { get; set; } = null!;

    /// <summary>Raised when the player taps a link that does not lead to a page of the game. The argument is the address.</summary>
    public event Action<string>? LinkOpened;

    public bool CanGoBack => previousPages.Count > 0;

    /// <summary>Shows a page, and forgets all pages that were shown before.</summary>
    public void Open(string address)
    {
        previousPages.Clear();
        Show(address);
    }

    public void GoBack()
    {
        if (previousPages.TryPop(out string? last)) Show(last);
    }

    void Follow(string address)
    {
        if (!address.StartsWith(SkConst.PAGE_ADDRESS, StringComparison.Ordinal))
        {
            LinkOpened?.Invoke(address);
            return;
        }
        previousPages.Push(currentPage);
        Show(address);
    }

    void Show(string address)
    {
        currentPage = address;
        var page = PageText.Find(address);
        if (page == null) DebugSystem.Warning($"There is no page \"{address}\".");
        Title.Text = page?.Title ?? "";
        BackButton.Active = CanGoBack;
        foreach (var oldRow in Lines.Content.Children.ToArray()) oldRow.Destroy();
        var rows = page?.Rows ?? [new(PageText.Kind.Text, Words.Of(MESSAGE_MD_BOOTSTRAP.PAGE_MISSING))];
        foreach (var row in rows) Add(row);
        Lines.ResetScrollBar(resetPosition: true);
    }

    void Add(PageText.Row row)
    {
        var line = Layouts.Create($"page/{row.Kind}", Lines.Content);
        if (line.Find("Text")?.Get<Label>() is { } label) label.Text = Fill(row.Text);
        if (row.Kind == PageText.Kind.Link) line.Get<AppButton>()!.Click.Add(() => Follow(row.Target));
        if (row.Kind == PageText.Kind.Picture) line.Get<Image>()!.Sprite = Bundles.Find<Sprite>(row.Target);
    }

    /// <summary>Replaces the placeholders in a text, such as "{player}" for the player's id.</summary>
    static string Fill(string text) => text
        .Replace("{player}", UiaData.Current?.Player.PlayerId is { } id and > 0 ? $"{id}" : "-")
        .Replace("{version}", BuildVersion.VERSION_STRING)
        .Replace("{folder}", Storage.Folder);
}
