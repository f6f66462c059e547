using System.Text.Json;

namespace Quorlane.Workbench;

// At its top, the menu shows the entries again that were chosen earlier.
public sealed partial class DebugMenu
{
    /// <summary>An entry that a developer has chosen earlier.</summary>
    /// <param name="LastUpdate">The time when the entry was last chosen, in seconds since 1970.</param>
    sealed record HistoryItem(string Title, int LastUpdate);

    sealed record HistoryInfo(List<HistoryItem> History);

    List<HistoryItem> history_ = [];

    string HistoryKey => $"DebugMenu.{option_.Title}";

    void LoadHistory()
    {
        history_ = [];
        if (option_.HistoryCount <= 0 || KeyValueStore.Shared.GetString(HistoryKey) is not { Length: > 0 } savedHistory) return;
        try { history_ = JsonSerializer.Deserialize<HistoryInfo>(savedHistory)?.History ?? []; }
        catch (JsonException) { }
    }

    void AddToHistory(string title)
    {
        if (option_.HistoryCount <= 0) return;
        var choice = new HistoryItem(title, (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds());
        int position = history_.FindIndex(item => item.Title == title);
        if (position < 0) history_.Insert(0, choice);
        else history_[position] = choice;
        KeyValueStore.Shared.Set(HistoryKey, JsonSerializer.Serialize(new HistoryInfo(history_)));
        KeyValueStore.Shared.Save();
    }

    IEnumerable<Item> ItemsWithHistory()
    {
        if (history_.Count == 0) return option_.Items;
        var chosenEarlier = option_.Items.Where(item => history_.Exists(old => old.Title == item.Title));
        return [Item.Separator("HISTORY"), .. chosenEarlier, Item.Separator("MENU"), .. option_.Items];
    }
}
