using Quorlane.Client.Items;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Dungeon;

// The sale of items after a run. At first, all found items that can be sold are selected. A tap selects an item, or removes it from the selection.
public sealed partial class ResultBag
{
    readonly List<Item> sellItems = [];
    bool isAsking;

    /// <summary>The buttons that leave this page. They are hidden while the player selects items.</summary>
    public SceneObject HomeButtons { get; set; } = null!;
    public SceneObject SaleButtons { get; set; } = null!;
    public Button SellButton { get; set; } = null!;
    public Button DecideButton { get; set; } = null!;

    public bool IsSelling { get; private set; }

    /// <summary>
    /// Called when the player wants to sell items. Those that were packed at home are not selected at first, because the player probably needs them in the
    /// next run.
    /// </summary>
    public void OnClickSellButton()
    {
        IsSelling = true;
        Choose(Things.Where(thing => thing.IsFound && CanGo(thing)).Select(thing => thing.Item));
    }

    public void OnClickSellOffButton() => Leave();

    public void OnClickSellDecideButton()
    {
        if (isAsking || sellItems.Count == 0) return;
        isAsking = true;
        Run(Sell());
    }

    /// <summary>Updates the selection. The player may have locked or unlocked an item in its details.</summary>
    public void RefreshItemBag() => Choose(sellItems.Where(item => !item.Lock));

    IEnumerable<Thing> Things => List.Items.Select(item => (Thing)item.Data!);

    static bool CanGo(Thing thing) => thing is { IsLost: false, Item: { XId: > 0, Lock: false, OwnerXid: 0 } };

    async Routine Sell()
    {
        try { await ItemSale.Sell([.. sellItems], Settle); }
        finally { isAsking = false; }
    }

    /// <summary>Saves the sale and updates the list. Items that are still in the warehouse were not sold, and stay in the list.</summary>
    async Routine Settle()
    {
        await UiaData.Instance.KeepWhatIsDone();
        GameData.Instance._ResetTopLeftParameter();
        GameData.Instance.RefreshWarehouse();
        var warehouse = GameData.Instance.GetItemWarehouse();
        List.SetItems([.. Things.Where(thing => !sellItems.Contains(thing.Item) || warehouse.GetItem(thing.Item.XId) != null)]);
        Leave();
        Sold?.Invoke();
    }

    void Toggle(Item item)
    {
        if (!IsSelling) return;
        if (!sellItems.Remove(item)) sellItems.Add(item);
        Choose([.. sellItems]);
    }

    void Leave()
    {
        IsSelling = false;
        Choose([]);
    }

    void Choose(IEnumerable<Item> items)
    {
        Item[] chosen = [.. items];
        sellItems.Clear();
        sellItems.AddRange(chosen);
        HomeButtons.Active = SellButton.Object.Active = !IsSelling;
        SaleButtons.Active = IsSelling;
        DecideButton.Interactable = sellItems.Count > 0;
        Count.Text = $"{Things.Count(thing => !thing.IsLost)}";
        SellButton.Interactable = Things.Any(CanGo);
        List.RedrawAll();
    }
}
