using Quorlane.Client.Items;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Dungeon;

// What nobody needs at home can be sold at once. All that can go is chosen at first, and a tap takes one out or in again.
public sealed partial class ResultBag
{
    readonly List<Item> sellItems = [];
    bool isAsking;

    /// <summary>They lead on, and are away while things are chosen.</summary>
    public SceneObject HomeButtons { get; set; } = null!;
    public SceneObject SaleButtons { get; set; } = null!;
    public Button SellButton { get; set; } = null!;

    public bool IsSelling => sellItems.Count > 0;

    public void OnClickSellButton() => Choose(Things.Where(CanGo).Select(thing => thing.Item));

    public void OnClickSellOffButton() => Choose([]);

    public void OnClickSellDecideButton()
    {
        if (isAsking || !IsSelling) return;
        isAsking = true;
        Run(Sell());
    }

    /// <summary>The player may have locked something in its detail, or unlocked it.</summary>
    public void RefreshItemBag() => Choose(sellItems.Where(item => !item.Lock));

    IEnumerable<Thing> Things => List.Items.Select(item => (Thing)item.Data!);

    static bool CanGo(Thing thing) => thing is { IsLost: false, Item: { XId: > 0, Lock: false, OwnerXid: 0 } };

    async Routine Sell()
    {
        try { await ItemSale.Sell([.. sellItems], Settle); }
        finally { isAsking = false; }
    }

    /// <summary>What is still in the warehouse stays here too.</summary>
    async Routine Settle()
    {
        await UiaData.Instance.KeepWhatIsDone();
        GameData.Instance._ResetTopLeftParameter();
        GameData.Instance.RefreshWarehouse();
        var warehouse = GameData.Instance.GetItemWarehouse();
        List.SetItems([.. Things.Where(thing => !sellItems.Contains(thing.Item) || warehouse.GetItem(thing.Item.XId) != null)]);
        Choose([]);
        Sold?.Invoke();
    }

    void Toggle(Item item)
    {
        if (!IsSelling) return;
        if (!sellItems.Remove(item)) sellItems.Add(item);
        Choose([.. sellItems]);
    }

    void Choose(IEnumerable<Item> items)
    {
        Item[] chosen = [.. items];
        sellItems.Clear();
        sellItems.AddRange(chosen);
        HomeButtons.Active = SellButton.Object.Active = !IsSelling;
        SaleButtons.Active = IsSelling;
        Count.Text = $"{Things.Count(thing => !thing.IsLost)}";
        SellButton.Interactable = Things.Any(CanGo);
        List.RedrawAll();
    }
}
