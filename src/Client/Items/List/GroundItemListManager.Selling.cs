using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

// This part of the class sells items or takes them apart. For the game core, both are the same. Locked items, and items that a character wears,
// cannot be chosen.
public partial class GroundItemListManager
{
    const int maxSellItemNum = 100, maxDisassembleItemNum = 10;

    /// <summary>The chosen items, in the order in which the player chose them. Each item of a stack is an entry of its own.</summary>
    readonly List<Item> sellItems_ = [];
    bool isParting;

    public ItemSalePanel SellPanel { get; set; } = null!;
    public ItemSalePanel DisassemblePanel { get; set; } = null!;

    bool IsForParting => viewMode is ViewMode.Sell or ViewMode.Disassemble;
    int MaxChosen => viewMode == ViewMode.Disassemble ? maxDisassembleItemNum : maxSellItemNum;

    public void OnItemSellClear()
    {
        sellItems_.Clear();
        ShowChosen();
    }

    public void OnItemSell() => Part(Sell);
    public void OnItemDisassemble() => Part(TakeApart);

    static bool CanGo(Item item) => !item.Lock && item.OwnerXid == 0;

    static List<Item> PiecesOf(Item item) => Data.GetItemWarehouse().FindAll(piece => piece.Id == item.Id && CanGo(piece));

    void ChooseToPart(Item item, SceneObject icon)
    {
        if (!CanGo(item))
        {
            CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(item.OwnerXid != 0 ? ITEM_LIST__DIALOG_CAUTION_WORN : ITEM_LIST__DIALOG_CAUTION_LOCKED));
            return;
        }
        if (IsStackable(item) && PiecesOf(item) is { Count: > 1 } pieces)
        {
            int chosen = sellItems_.Count(piece => piece.Id == item.Id), room = MaxChosen - sellItems_.Count + chosen;
            if (room == 0) TellFull();
            else DialogConsumableItemQuantity.Open(item.Id, chosen, Math.Min(pieces.Count, room), icon).Done(answer =>
            {
                if (answer is not [0, var quantity]) return;
                sellItems_.RemoveAll(piece => piece.Id == item.Id);
                AddToChosen(pieces.Take(quantity));
            });
        }
        else if (sellItems_.RemoveAll(piece => piece.XId == item.XId) > 0) ShowChosen();
        else AddToChosen([item]);
    }

    void AddToChosen(IEnumerable<Item> items)
    {
        foreach (var item in items)
        {
            if (sellItems_.Count >= MaxChosen)
            {
                TellFull();
                break;
            }
            sellItems_.Add(item);
        }
        ShowChosen();
    }

    void TellFull() => CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(ITEM_LIST__DIALOG_CAUTION_OVER, ("n0", MaxChosen)));

    void ShowChosen()
    {
        updateSellInfo();
        RedrawAllItems();
    }

    /// <summary>Shows how many items are chosen and what they bring. Items that were locked or have gone in the meantime are no longer chosen.</summary>
    void updateSellInfo()
    {
        if (!IsForParting) return;
        var warehouse = Data.GetItemWarehouse();
        sellItems_.RemoveAll(item => warehouse.GetItem(item.XId) is not { } now || !CanGo(now));
        (viewMode == ViewMode.Sell ? SellPanel : DisassemblePanel).Show(sellItems_.Count, MaxChosen, sellItems_.Sum(item => item.Price), ItemSale.JunkOf(sellItems_));
    }

    /// <summary>Returns the position of the item among the chosen ones, starting at 1. For a stack, returns how many of its items are chosen.</summary>
    int NumberInChosen(ScrollListItem cell)
    {
        var item = ItemOf(cell);
        return cell.Consume ? sellItems_.Count(piece => piece.Id == item.Id) : sellItems_.FindAll(piece => !IsStackable(piece)).FindIndex(piece => piece.XId == item.XId) + 1;
    }

    /// <summary>Sells the chosen items or takes them apart. Does nothing while an earlier sale is still running.</summary>
    void Part(Func<Routine> way)
    {
        if (isParting || sellItems_.Count == 0) return;
        Run(Once());

        async Routine Once()
        {
            isParting = true;
            try { await way(); }
            finally { isParting = false; }
        }
    }

    async Routine Sell() => await ItemSale.Sell(sellItems_, Settle);

    async Routine TakeApart()
    {
        if (!await ItemSale.Confirm(() => DialogDisassembleConfirm.Open(sellItems_))) return;
        int before = Data.GetGarakutaPoint();
        var (gone, results, isFull) = ItemSale.Break(sellItems_);
        UiaData.Instance.SendLogItemDisassembly(gone, results, before);
        await Settle();
        if (results.Count > 0) await DialogDisassembleResult.Open(gone, results);
        if (isFull) await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(ITEM_LIST__DIALOG_DISASSEMBLE_OVER));
    }

    async Routine Settle()
    {
        Data.RefreshWarehouse();
        await UiaData.Instance.KeepWhatIsDone();
        sellItems_.Clear();
        Data._ResetTopLeftParameter();
        updateItemInfo();
    }
}
