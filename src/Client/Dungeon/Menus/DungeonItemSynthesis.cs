using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>The panel for merging items into another one. It shows this item before and after the merge.</summary>
public sealed class DungeonItemSynthesis : Component
{
    readonly List<Item> chosen = [];
    int mostThings, mostCount;

    public ItemThumbnail Before { get; set; } = null!;
    public ItemThumbnail After { get; set; } = null!;
    public Label Chosen { get; set; } = null!;
    public Label Most { get; set; } = null!;

    /// <summary>The numbers of the chosen items, in the order in which the player has chosen them.</summary>
    public uint[] Xids => [.. chosen.Select(item => item.XId)];

    public void Open(KorvoDoreoMenuParameter question)
    {
        chosen.Clear();
        mostThings = question.MultiLimitItemCount;
        mostCount = question.MultiLimitParameterCount;
        var thing = BagThings.UsedOf(question);
        (Before.Item, After.Item) = (thing, thing.Copy());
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
        if (chosen.RemoveAll(other => other.XId == item.XId) == 0 && After.Item!.Count < mostCount && chosen.Count < mostThings) chosen.Add(item);
        Show();
    }

    void Show()
    {
        After.Item!.Count = Math.Min(Before.Item!.Count + chosen.Sum(item => item.Count), Math.Max(mostCount, Before.Item.Count));
        After.Redraw();
        Chosen.Text = $"{chosen.Count}";
        Most.Text = $"{mostThings}";
    }
}
