using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

/// <summary>What the player has, below the hub's header: the values that the screen asks for, in its order.</summary>
public sealed class HeaderPanel : Component
{
    readonly List<HeaderRow> shown = [];

    /// <summary>The panel begins with the player's level, or else with a plain edge.</summary>
    public SceneObject TopBlock { get; set; } = null!;
    public HeaderLevel LevelBlock { get; set; } = null!;
    public SceneObject BottomBlock { get; set; } = null!;
    public HeaderRow[] Rows { get; set; } = [];

    /// <summary>A tap on the level leads to more about the player.</summary>
    public bool isEnableOnClick => LevelBlock.Object.Active && !LevelBlock.TellsNumbers;

    public void Show(HeaderItem[] items)
    {
        shown.Clear();
        foreach (var part in Object.Children) part.Active = false;
        Object.Active = items.Length > 0;
        if (items.Length == 0) return;
        bool tellsLevel = items.Any(item => item is HeaderItem.GakuenLevel or HeaderItem.PlayerInfo);
        if (tellsLevel) LevelBlock.TellsNumbers = items.Contains(HeaderItem.PlayerInfo);
        Add(tellsLevel ? LevelBlock.Object : TopBlock);
        foreach (var item in items)
            if (Array.Find(Rows, row => row.Item == item) is { } row) Add(row.Object);
        Add(BottomBlock);
        shown.AddRange(Object.Children.Where(part => part.Active).Select(part => part.Get<HeaderRow>()).OfType<HeaderRow>());
        Refresh();
    }

    /// <summary>Called in every frame.</summary>
    public void Refresh()
    {
        if (GameData.Current == null) return;
        bool isReady = UiaData.Current?.IsGameDataReady == true;
        foreach (var row in shown)
            if (isReady || !row.NeedsPlayer) row.Refresh();
    }

    void Add(SceneObject part)
    {
        part.Active = true;
        part.MoveToFront();
    }
}

/// <summary>One part of the panel. It changes its texts only with its values, so that a quiet frame costs nothing.</summary>
public abstract class HeaderRow : Component
{
    public HeaderItem Item { get; set; }

    /// <summary>The server keeps the value, so it is known only after the player's data has come.</summary>
    public virtual bool NeedsPlayer => Item is HeaderItem.Vestrel or HeaderItem.Stamina or HeaderItem.FriendPoint or HeaderItem.RestructurePoint;
    public abstract void Refresh();
}
