using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>Sells items after the player has agreed. For valuable items, asks him a second time.</summary>
static class ItemSale
{
    /// <summary>The id of the button that confirms the sale. All dialogs of this class use it.</summary>
    const int ProceedButton = 2;

    /// <summary>The reasons why an item is valuable, each with the text that warns the player.</summary>
    static readonly (MESSAGE_MD_COMMON Text, Predicate<Item> AppliesTo)[] warnings =
    [
        (ITEM_LIST__TEXT_SELL_WARNING_LEVEL, item => item.Level > 1),
        (ITEM_LIST__TEXT_SELL_WARNING_RARITY, item => item.Rarity > 2),
        (ITEM_LIST__TEXT_SELL_WARNING_AWAKENING, item => item.UpperLevel > 0),
    ];

    static GameData Data => GameData.Instance;

    /// <param name="saveAndUpdate">Called after the sale. It must save the game and update the screen.</param>
    /// <returns>False if the player has cancelled the sale.</returns>
    public static async Routine<bool> Sell(IReadOnlyList<Item> items, Func<Routine> saveAndUpdate)
    {
        var sale = new DialogSellConfirm.Param(items, items.Sum(item => item.Price), JunkOf(items));
        string question = Words.Of(ITEM_LIST__DIALOG_SELL_1, ("n0", items.Count));
        bool isConfirmed = await Confirm("System/DialogSellConfirm", sale, question);
        if (!isConfirmed) return false;
        var valuableItems = items.Where(IsValuable).ToList();
        bool isSure = valuableItems.Count == 0 || await ConfirmValuable(valuableItems);
        if (!isSure) return false;
        int moneyBefore = Data.GetMoneyForLog();
        var (soldItems, results, isFull) = SellOrTakeApart(items);
        UiaData.Instance.SendLogItemSell(soldItems, results, moneyBefore);
        await saveAndUpdate();
        bool isAnySold = soldItems.Count > 0;
        if (isAnySold) SoundSystem.Instance.PlaySe("SE_MO_MONEY");
        int money = results.Sum(result => result.vellinCount);
        await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, ResultText(money, isAnySold, isFull));
        return true;
    }

    static Routine<bool> ConfirmValuable(List<Item> valuableItems) =>
        Confirm("System/DialogSellRareConfirm", new DialogSellRareConfirm.Param(valuableItems), WarningOf(valuableItems));

    static string ResultText(int money, bool isAnySold, bool isFull)
    {
        if (isFull) return Words.Of(MESSAGE_MD_DUNGEON.RESULT__DIALOG_SELL_HOME_ITEM_OVER, ("n0", money));
        return Words.Of(isAnySold ? ITEM_LIST__DIALOG_SELL_2 : ITEM_LIST__DIALOG_SELL_REFUSED, ("n0", money));
    }

    /// <summary>Sells items or takes them apart, without asking the player. Items that the game core refuses stay.</summary>
    /// <returns>The items that are gone, the result for each, and whether some stayed because the store of materials is full.</returns>
    public static (List<Item> Gone, List<KorvoItemBreakResult> Results, bool IsFull) SellOrTakeApart(IReadOnlyList<Item> items)
    {
        var soldItems = new List<Item>();
        var results = new List<KorvoItemBreakResult>();
        bool isMaterialStoreFull = false;
        foreach (var item in items)
        {
            var result = new KorvoItemBreakResult();
            var code = Data.ExecuteItemBreak(item.XId, result);
            // The player has no room for the materials that he would get for this item.
            if (code == Const.ResultCode.ItemBreakError_HomeItemError) isMaterialStoreFull = true;
            if (code != 0) continue;
            soldItems.Add(item);
            results.Add(result);
        }
        return (soldItems, results, isMaterialStoreFull);
    }

    /// <summary>Returns how many junk points the player gets for these items.</summary>
    public static int JunkOf(IReadOnlyList<Item> items) => items.Sum(item => Data.ForecastItemBreak(item.XId).garbageCount);

    /// <summary>Asks the player a question about items. He cannot lock items meanwhile.</summary>
    /// <returns>Whether the player wants to go on.</returns>
    public static async Routine<bool> Confirm(Func<Promise<int>> ask)
    {
        Data.IsItemSellFlag = true;
        try { return await ask() == ProceedButton; }
        finally { Data.IsItemSellFlag = false; }
    }

    static Routine<bool> Confirm<T>(string layout, T param, string question) =>
        Confirm(() => DialogContent<T>.Open(layout, param, question, CommonDialog.Option.CONFIRM_YES_NO));

    /// <summary>Returns whether to warn the player before he sells the item, because it is rare or he may have improved it.</summary>
    static bool IsValuable(Item item) => !item.IsConsumable && warnings.Any(warning => warning.AppliesTo(item));

    static string WarningOf(List<Item> valuableItems)
    {
        var reasons = warnings.Where(warning => valuableItems.Exists(warning.AppliesTo)).Select(warning => Words.Of(warning.Text));
        return Words.Of(ITEM_LIST__DIALOG_SELL_WARNING_1) + string.Join('\n', reasons);
    }
}
