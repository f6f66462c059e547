using Quorlane.Client.Features.Dialogs;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Lists;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

// What the player parts with: sold or taken apart, which is one thing to the game core. What is locked or worn always stays.
public sealed partial class GroundItemListManager
{
    const int maxSellItemNum = 100, maxDisassembleItemNum = 10, Proceed = 2;

    /// <summary>In the order in which they were chosen, each piece by itself.</summary>
    readonly List<Item> sellItems_ = [];
    bool isParting;

    public ItemSalePanel SellPanel { get; set; } = null!;
    public ItemSalePanel DisassemblePanel { get; set; } = null!;

    bool IsForParting => viewMode is ViewMode.Sell or ViewMode.Disassemble;
    int MostChosen => viewMode == ViewMode.Disassemble ? maxDisassembleItemNum : maxSellItemNum;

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
        if (!CanGo(item)) return;
        if (IsStackable(item) && PiecesOf(item) is { Count: > 1 } pieces)
        {
            int chosen = sellItems_.Count(piece => piece.Id == item.Id);
            DialogConsumableItemQuantity.Open(item.Id, chosen, pieces.Count, icon).Done(answer =>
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
            if (sellItems_.Count >= MostChosen)
            {
                CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(ITEM_LIST__DIALOG_CAUTION_OVER, ("n0", MostChosen)));
                break;
            }
            sellItems_.Add(item);
        }
        ShowChosen();
    }

    void ShowChosen()
    {
        updateSellInfo();
        RedrawAllItems();
    }

    /// <summary>What has been locked or has gone meanwhile is no longer chosen.</summary>
    void updateSellInfo()
    {
        if (!IsForParting) return;
        var warehouse = Data.GetItemWarehouse();
        sellItems_.RemoveAll(item => warehouse.GetItem(item.XId) is not { } now || !CanGo(now));
        (viewMode == ViewMode.Sell ? SellPanel : DisassemblePanel).Show(sellItems_.Count, MostChosen, sellItems_.Sum(item => item.Price), getGarakutaGet(sellItems_));
    }

    static int getGarakutaGet(List<Item> items) => items.Sum(item => Data.ForecastItemBreak(item.XId).garbageCount);

    /// <summary>The place among what was chosen, or how many of a stack were.</summary>
    int NumberInChosen(ScrollListItem cell)
    {
        var item = ItemOf(cell);
        return cell.Consume ? sellItems_.Count(piece => piece.Id == item.Id) : sellItems_.FindAll(piece => !IsStackable(piece)).FindIndex(piece => piece.XId == item.XId) + 1;
    }

    /// <summary>One question at a time.</summary>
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

    async Routine Sell()
    {
        var sale = new DialogSellConfirm.Param(sellItems_, sellItems_.Sum(item => item.Price), getGarakutaGet(sellItems_));
        if (!await Confirm("System/DialogSellConfirm", sale, Words.Of(ITEM_LIST__DIALOG_SELL_1, ("n0", sellItems_.Count)))) return;
        var rare = checkSellItems();
        if (rare.Count > 0 && !await Confirm("System/DialogSellRareConfirm", new DialogSellRareConfirm.Param(rare), WarningOf(rare))) return;
        int before = Data.GetMoneyForLog();
        var (gone, results, isFull) = Break();
        UiaData.Instance.SendLogItemSell(gone, results, before);
        await Settle();
        SoundSystem.Instance.PlaySe("SE_MO_MONEY");
        int money = results.Sum(result => result.vellinCount);
        await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, isFull ? Words.Of(MESSAGE_MD_DUNGEON.RESULT__DIALOG_SELL_HOME_ITEM_OVER, ("n0", money))
            : Words.Of(gone.Count > 0 ? ITEM_LIST__DIALOG_SELL_2 : ITEM_LIST__DIALOG_SELL_REFUSED, ("n0", money)));
    }

    async Routine TakeApart()
    {
        if (await DialogDisassembleConfirm.Open(sellItems_) != Proceed) return;
        int before = Data.GetGarakutaPoint();
        var (gone, results, isFull) = Break();
        UiaData.Instance.SendLogItemDisassembly(gone, results, before);
        await Settle();
        if (results.Count > 0) await DialogDisassembleResult.Open(gone, results);
        if (isFull) await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(ITEM_LIST__DIALOG_DISASSEMBLE_OVER));
    }

    /// <summary>Only what the game core has taken counts.</summary>
    /// <returns>What is gone, what came of each, and whether there was no room for what others would have left.</returns>
    (List<Item> Gone, List<KorvoItemBreakResult> Results, bool IsFull) Break()
    {
        var (gone, results, isFull) = (new List<Item>(), new List<KorvoItemBreakResult>(), false);
        foreach (var item in sellItems_)
        {
            var result = new KorvoItemBreakResult();
            var code = Data.ExecuteItemBreak(item.XId, result);
            isFull |= code == Const.ResultCode.ItemBreakError_HomeItemError;
            if (code != 0) continue;
            gone.Add(item);
            results.Add(result);
        }
        return (gone, results, isFull);
    }

    async Routine Settle()
    {
        sellItems_.Clear();
        Data._ResetTopLeftParameter();
        Data.RefreshWarehouse();
        updateItemInfo();
        var saved = UiaData.Instance.SaveGameDataJSONtoServer().WithScreenLock();
        // Without it the sale is done all the same, and the next save takes it along.
        await Wait.For(() => saved.IsSettled);
    }

    /// <summary>Whoever looks at an item meanwhile cannot lock it.</summary>
    static async Routine<bool> Confirm(string layout, object param, string question)
    {
        Data.IsItemSellFlag = true;
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        (option.PrefabName, option.CustomParam) = (layout, param);
        try { return await CommonDialog.Open(option, question) == Proceed; }
        finally { Data.IsItemSellFlag = false; }
    }

    /// <summary>What the player may have put work or luck into.</summary>
    List<Item> checkSellItems() => sellItems_.FindAll(item => !item.IsConsumable && (item.Level > 1 || item.Rarity > 2 || item.UpperLevel > 0));

    static string WarningOf(List<Item> rare)
    {
        (MESSAGE_MD_COMMON Text, Predicate<Item> Holds)[] warnings =
        [
            (ITEM_LIST__TEXT_SELL_WARNING_LEVEL, item => item.Level > 1), (ITEM_LIST__TEXT_SELL_WARNING_RARITY, item => item.Rarity > 2),
            (ITEM_LIST__TEXT_SELL_WARNING_AWAKENING, item => item.UpperLevel > 0),
        ];
        return Words.Of(ITEM_LIST__DIALOG_SELL_WARNING_1) + string.Join('\n', warnings.Where(warning => rare.Exists(warning.Holds)).Select(warning => Words.Of(warning.Text)));
    }
}
