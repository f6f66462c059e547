using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

/// <summary>The panel below the hub's header, with the values that the current screen wants, such as the player's money.</summary>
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
        foreach (var part in Object.Children) part.Active = false;
        Object.Active = items.Length > 0;
        if (items.Length == 0) return;
        AppendUpperEdge(items);
        foreach (var item in items)
            if (Array.Find(Rows, row => row.Item == item) is { } row) Append(row.Object);
        Append(BottomBlock);
        FindVisibleRows();
        Refresh();
    }

    /// <summary>Adds the top of the panel: the player's level if the items contain it, otherwise a plain edge.</summary>
    void AppendUpperEdge(HeaderItem[] items)
    {
        // Both items show the player's level. PlayerInfo also shows his experience.
        bool showsLevel = items.Any(item => item is HeaderItem.GakuenLevel or HeaderItem.PlayerInfo);
        if (showsLevel) LevelBlock.ShowsExperience = items.Contains(HeaderItem.PlayerInfo);
        Append(showsLevel ? LevelBlock.Object : TopBlock);
    }

    /// <summary>Finds the visible rows that show a value. <see cref="Refresh"/> updates only these rows.</summary>
    void FindVisibleRows()
    {
        foreach (var part in Object.Children)
            if (part.Active && part.Get<HeaderRow>() is { } row) visibleRows.Add(row);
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

/// <summary>A row of the header panel. It is updated in every frame, so it should only set its texts when its value has changed.</summary>
public abstract class HeaderRow : Component
{
    public HeaderItem Item { get; set; }

    /// <summary>Whether the value comes from the server with the player's data. The row is not updated before this data is loaded.</summary>
    public virtual bool NeedsPlayer => Item is HeaderItem.Vestrel or HeaderItem.Stamina or HeaderItem.FriendPoint or HeaderItem.RestructurePoint;
    public abstract void Refresh();
}
