using Quorlane.Client.Items;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Dungeon;

// The sale of items after a run. A tap selects an item, or removes it from the selection.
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

    /// <summary>Selects only items from the run for sale, because the player probably needs those that he had packed at home.</summary>
    public void OnClickSellButton()
    {
        IsSelling = true;
        SelectForSale(CarriedItems.Where(carried => carried.IsFound && CanSell(carried)).Select(carried => carried.Item));
    }

    public void OnClickSellOffButton() => StopSelling();

    public void OnClickSellDecideButton()
    {
        if (isAsking || sellItems.Count == 0) return;
        isAsking = true;
        Run(Sell());
    }

    /// <summary>Updates the selection. The player may have locked or unlocked an item in its details.</summary>
    public void RefreshItemBag() => SelectForSale(sellItems.Where(item => !item.Lock));

    IEnumerable<CarriedItem> CarriedItems => List.Items.Select(item => (CarriedItem)item.Data!);

    static bool CanSell(CarriedItem carried) => carried is { IsLost: false, Item: { XId: > 0, Lock: false, OwnerXid: 0 } };

    async Routine Sell()
    {
        try { await ItemSale.Sell([.. sellItems], FinishSale); }
        finally { isAsking = false; }
    }

    /// <summary>Saves the sale and updates the list. Items that are still in the warehouse were not sold, and stay in the list.</summary>
    async Routine FinishSale()
    {
        await UiaData.Instance.SaveFinishedChanges();
        // Let the header of the hub read the player's money again.
        GameData.Instance._ResetTopLeftParameter();
        GameData.Instance.RefreshWarehouse();
        var warehouse = GameData.Instance.GetItemWarehouse();
        List.SetItems([.. CarriedItems.Where(carried => !IsSold(carried.Item))]);
        StopSelling();
        Sold?.Invoke();

        bool IsSold(Item item) => sellItems.Contains(item) && warehouse.GetItem(item.XId) == null;
    }

    void Toggle(Item item)
    {
        if (!IsSelling) return;
        if (!sellItems.Remove(item)) sellItems.Add(item);
        SelectForSale([.. sellItems]);
    }

    void StopSelling()
    {
        IsSelling = false;
        SelectForSale([]);
    }

    void SelectForSale(IEnumerable<Item> items)
    {
        // Copy the items before the selection is cleared, because the caller may have taken them from it.
        Item[] newSelection = [.. items];
        sellItems.Clear();
        sellItems.AddRange(newSelection);
        UpdateButtons();
        List.RedrawAll();
    }

    void UpdateButtons()
    {
        HomeButtons.Active = !IsSelling;
        SellButton.Object.Active = !IsSelling;
        SaleButtons.Active = IsSelling;
        DecideButton.Interactable = sellItems.Count > 0;
        Count.Text = $"{CarriedItems.Count(carried => !carried.IsLost)}";
        SellButton.Interactable = CarriedItems.Any(CanSell);
    }
}
