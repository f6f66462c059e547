using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>The panel for adding bundles of stones to another bundle. It shows this bundle before and after the merge.</summary>
public sealed class DungeonItemSynthesis : Component
{
    readonly List<Item> chosen = [];
    int maxChosen, maxStonesInBundle;

    public ItemThumbnail Before { get; set; } = null!;
    public ItemThumbnail After { get; set; } = null!;
    public Label Chosen { get; set; } = null!;
    public Label Most { get; set; } = null!;

    /// <summary>The ids of the chosen items, in the order in which the player has chosen them.</summary>
    public uint[] Xids => [.. chosen.Select(item => item.XId)];

    public void Open(KorvoDoreoMenuParameter choice)
    {
        chosen.Clear();
        maxChosen = choice.MultiLimitItemCount;
        // The player adds bundles of stones to another bundle. This is the highest number of stones that one bundle can contain.
        maxStonesInBundle = choice.MultiLimitParameterCount;
        var growingBundle = BagItems.BaseItemOf(choice);
        Before.Item = growingBundle;
        After.Item = growingBundle.Copy();
        Object.Active = true;
        Show();
    }

    public void Close()
    {
        chosen.Clear();
        Object.Active = false;
    }

    public bool Has(Item item) => chosen.Exists(other => other.XId == item.XId);

    /// <summary>Chooses an item if there is room for more, or removes it from the choice.</summary>
    public void Toggle(Item item)
    {
        bool wasChosen = chosen.RemoveAll(other => other.XId == item.XId) > 0;
        bool hasRoom = After.Item!.Count < maxStonesInBundle && chosen.Count < maxChosen;
        if (!wasChosen && hasRoom) chosen.Add(item);
        Show();
    }

    void Show()
    {
        int countBefore = Before.Item!.Count;
        int wantedCount = countBefore + chosen.Sum(item => item.Count);
        // Never lower the count of an item that is already above the limit.
        int limit = Math.Max(maxStonesInBundle, countBefore);
        After.Item!.Count = Math.Min(wantedCount, limit);
        After.Redraw();
        Chosen.Text = $"{chosen.Count}";
        Most.Text = $"{maxChosen}";
    }
}
