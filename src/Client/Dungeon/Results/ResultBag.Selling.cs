using Quorlane.Client.Items;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Dungeon;

// What nobody needs at home can be sold at once. All finds that can go are chosen at first, and a tap takes one out or in again.
public sealed partial class ResultBag
{
    readonly List<Item> sellItems = [];
    bool isAsking;

    /// <summary>They lead on, and are away while things are chosen.</summary>
    public SceneObject HomeButtons { get; set; } = null!;
    public SceneObject SaleButtons { get; set; } = null!;
    public Button SellButton { get; set; } = null!;
    public Button DecideButton { get; set; } = null!;

    public bool IsSelling { get; private set; }

    /// <summary>What was packed at home is wanted on the next way too, so it only goes if the player chooses it.</summary>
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
