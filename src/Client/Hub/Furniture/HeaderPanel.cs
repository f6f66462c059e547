using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

/// <summary>
/// The panel below the hub's header, with values such as the player's money. The current screen decides which values the panel shows, and in which order.
/// </summary>
public sealed class HeaderPanel : Component
{
    readonly List<HeaderRow> visibleRows = [];

    /// <summary>The upper edge of the panel. If the panel shows the player's level, <see cref="LevelBlock"/> takes the place of this edge.</summary>
    public SceneObject TopBlock { get; set; } = null!;
    public HeaderLevel LevelBlock { get; set; } = null!;
    public SceneObject BottomBlock { get; set; } = null!;
    public HeaderRow[] Rows { get; set; } = [];

    /// <summary>Whether a tap on the player's level opens more information about the player.</summary>
    public bool isEnableOnClick => LevelBlock.Object.Active && !LevelBlock.ShowsExperience;

    public void Show(HeaderItem[] items)
    {
        visibleRows.Clear();
        // Hide everything. Then show the wanted parts one after another, from top to bottom.
        foreach (var part in Object.Children) part.Active = false;
        Object.Active = items.Length > 0;
        if (items.Length == 0) return;
        // Both items show the player's level. PlayerInfo also shows his experience.
        bool showsLevel = items.Any(item => item is HeaderItem.GakuenLevel or HeaderItem.PlayerInfo);
        if (showsLevel) LevelBlock.ShowsExperience = items.Contains(HeaderItem.PlayerInfo);
        Append(showsLevel ? LevelBlock.Object : TopBlock);
        foreach (var item in items)
            if (Array.Find(Rows, row => row.Item == item) is { } row) Append(row.Object);
        Append(BottomBlock);
        foreach (var part in Object.Children)
        {
            // Only rows have values that Refresh updates. The edges of the panel have none.
            if (part.Active && part.Get<HeaderRow>() is { } row) visibleRows.Add(row);
        }
        Refresh();
    }

    /// <summary>Updates the visible values. Called in every frame.</summary>
    public void Refresh()
    {
        if (GameData.Current == null) return;
        bool isReady = UiaData.Current?.IsGameDataReady == true;
        foreach (var row in visibleRows)
            if (isReady || !row.NeedsPlayer) row.Refresh();
    }

    /// <summary>Shows a part of the panel below all parts that are already visible.</summary>
    void Append(SceneObject part)
    {
        part.Active = true;
        part.MoveToFront();
    }
}

/// <summary>A row of the header panel, which is updated in every frame. To save time, a row should only change its texts when its value has changed.</summary>
public abstract class HeaderRow : Component
{
    public HeaderItem Item { get; set; }

    /// <summary>Whether the value comes from the server with the player's data. The row is not updated before this data is loaded.</summary>
    public virtual bool NeedsPlayer => Item is HeaderItem.Vestrel or HeaderItem.Stamina or HeaderItem.FriendPoint or HeaderItem.RestructurePoint;
    public abstract void Refresh();
}
