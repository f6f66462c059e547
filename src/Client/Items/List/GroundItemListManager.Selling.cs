using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

// This part of the class sells items or takes them apart. For the game core, both are the same.
public partial class GroundItemListManager
{
    const int maxSellItemNum = 100, maxDisassembleItemNum = 10;

    /// <summary>The chosen items, in the order in which the player chose them. The items of a stack are listed one by one.</summary>
    readonly List<Item> sellItems_ = [];
    bool isSaleRunning;

    public ItemSalePanel SellPanel { get; set; } = null!;
    public ItemSalePanel DisassemblePanel { get; set; } = null!;

    bool IsSellingList => viewMode is ViewMode.Sell or ViewMode.Disassemble;
    int MaxChosen => viewMode == ViewMode.Disassemble ? maxDisassembleItemNum : maxSellItemNum;

    public void OnItemSellClear()
    {
        sellItems_.Clear();
        ShowChosen();
    }

    public void OnItemSell() => RunSale(Sell);
    public void OnItemDisassemble() => RunSale(TakeApart);

    static bool CanBeSold(Item item) => !item.Lock && item.OwnerXid == 0;

    static List<Item> PiecesOf(Item item) => Data.GetItemWarehouse().FindAll(piece => piece.Id == item.Id && CanBeSold(piece));

    /// <summary>Chooses an item, or clears the choice. For a stack, asks how many of its items to choose.</summary>
    void ChooseToSell(Item item, SceneObject icon)
    {
        if (!CanBeSold(item))
        {
            bool isWorn = item.OwnerXid != 0;
            CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(isWorn ? ITEM_LIST__DIALOG_CAUTION_WORN : ITEM_LIST__DIALOG_CAUTION_LOCKED));
            return;
        }
        if (IsStackable(item) && PiecesOf(item) is { Count: > 1 } stack)
        {
            AskQuantity(item, stack, icon);
            return;
        }
        bool wasChosen = sellItems_.RemoveAll(piece => piece.XId == item.XId) > 0;
        if (wasChosen) ShowChosen();
        else AddToChosen([item]);
    }

    void AskQuantity(Item item, List<Item> stack, SceneObject icon)
    {
        int chosenOfStack = sellItems_.Count(piece => piece.Id == item.Id);
        int chosenOfOthers = sellItems_.Count - chosenOfStack;
        int maxQuantity = Math.Min(stack.Count, MaxChosen - chosenOfOthers);
        if (maxQuantity == 0)
        {
            ShowLimitReached();
            return;
        }
        DialogConsumableItemQuantity.Open(item.Id, chosenOfStack, maxQuantity, icon).Done(answer =>
        {
            int pressedButton = answer[0];
            int quantity = answer[1];
            if (pressedButton != CommonDialog.PositiveButton) return;
            sellItems_.RemoveAll(piece => piece.Id == item.Id);
            AddToChosen(stack.Take(quantity));
        });
    }

    void AddToChosen(IEnumerable<Item> items)
    {
        foreach (var item in items)
        {
            if (sellItems_.Count >= MaxChosen)
            {
                ShowLimitReached();
                break;
            }
            sellItems_.Add(item);
        }
        ShowChosen();
    }

    void ShowLimitReached() => CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(ITEM_LIST__DIALOG_CAUTION_OVER, ("n0", MaxChosen)));

    void ShowChosen()
    {
        updateSellInfo();
        RedrawAllItems();
    }

    /// <summary>Shows how many items are chosen, and what they are worth. Drops items that can no longer be sold.</summary>
    void updateSellInfo()
    {
        if (!IsSellingList) return;
        sellItems_.RemoveAll(item => !IsStillForSale(item));
        var panel = viewMode == ViewMode.Sell ? SellPanel : DisassemblePanel;
        panel.Show(sellItems_.Count, MaxChosen, sellItems_.Sum(item => item.Price), ItemSale.JunkOf(sellItems_));
    }

    static bool IsStillForSale(Item item)
    {
        var present = Data.GetItemWarehouse().GetItem(item.XId);
        return present != null && CanBeSold(present);
    }

    /// <summary>Returns the position of the item among the chosen ones, from 1; for a stack, the number of its chosen items.</summary>
    int SaleNumberOf(ScrollListItem entry)
    {
        var item = ItemOf(entry);
        bool isStack = entry.IsStack;
        if (isStack) return sellItems_.Count(piece => piece.Id == item.Id);
        var singleItems = sellItems_.FindAll(piece => !IsStackable(piece));
        return singleItems.FindIndex(piece => piece.XId == item.XId) + 1;
    }

    /// <summary>Sells the chosen items or takes them apart. Does nothing while an earlier sale is still running.</summary>
    void RunSale(Func<Routine> sale)
    {
        if (isSaleRunning || sellItems_.Count == 0) return;
        Run(RunOnce());

        async Routine RunOnce()
        {
            isSaleRunning = true;
            try { await sale(); }
            finally { isSaleRunning = false; }
        }
    }

    async Routine Sell() => await ItemSale.Sell(sellItems_, SaveAndUpdate);

    async Routine TakeApart()
    {
        if (!await ItemSale.Confirm(() => DialogDisassembleConfirm.Open(sellItems_))) return;
        int junkBefore = Data.GetGarakutaPoint();
        var (takenApart, results, isFull) = ItemSale.SellOrTakeApart(sellItems_);
        UiaData.Instance.SendLogItemDisassembly(takenApart, results, junkBefore);
        await SaveAndUpdate();
        if (results.Count > 0) await DialogDisassembleResult.Open(takenApart, results);
        if (isFull) await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(ITEM_LIST__DIALOG_DISASSEMBLE_OVER));
    }

    async Routine SaveAndUpdate()
    {
        Data.RefreshWarehouse();
        await UiaData.Instance.SaveFinishedChanges();
        sellItems_.Clear();
        // Let the header of the hub read the player's money again.
        Data._ResetTopLeftParameter();
        updateItemInfo();
    }
}
