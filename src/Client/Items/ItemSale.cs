using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>
/// Sells items, for all screens that do so. The player is asked first, and asked again if an item is valuable. Afterwards he is told what he got.
/// </summary>
static class ItemSale
{
    const int Proceed = 2;

    static GameData Data => GameData.Instance;

    /// <param name="settle">Called after the sale. It must save the game and update the screen.</param>
    /// <returns>False if the player has cancelled the sale.</returns>
    public static async Routine<bool> Sell(IReadOnlyList<Item> items, Func<Routine> settle)
    {
        var sale = new DialogSellConfirm.Param(items, items.Sum(item => item.Price), JunkOf(items));
        if (!await Confirm("System/DialogSellConfirm", sale, Words.Of(ITEM_LIST__DIALOG_SELL_1, ("n0", items.Count)))) return false;
        var rare = items.Where(IsValuable).ToList();
        if (rare.Count > 0 && !await Confirm("System/DialogSellRareConfirm", new DialogSellRareConfirm.Param(rare), WarningOf(rare))) return false;
        int before = Data.GetMoneyForLog();
        var (gone, results, isFull) = Break(items);
        UiaData.Instance.SendLogItemSell(gone, results, before);
        await settle();
        if (gone.Count > 0) SoundSystem.Instance.PlaySe("SE_MO_MONEY");
        int money = results.Sum(result => result.vellinCount);
        await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, isFull ? Words.Of(MESSAGE_MD_DUNGEON.RESULT__DIALOG_SELL_HOME_ITEM_OVER, ("n0", money))
            : Words.Of(gone.Count > 0 ? ITEM_LIST__DIALOG_SELL_2 : ITEM_LIST__DIALOG_SELL_REFUSED, ("n0", money)));
        return true;
    }

    /// <summary>Sells items or takes them apart. Items that the game core refuses stay.</summary>
    /// <returns>The items that are gone, the result for each of them, and whether there was no room for the materials that other items would leave.</returns>
    public static (List<Item> Gone, List<KorvoItemBreakResult> Results, bool IsFull) Break(IReadOnlyList<Item> items)
    {
        var gone = new List<Item>();
        var results = new List<KorvoItemBreakResult>();
        bool isFull = false;
        foreach (var item in items)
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

    /// <summary>Returns how many junk points the player gets for these items.</summary>
    public static int JunkOf(IReadOnlyList<Item> items) => items.Sum(item => Data.ForecastItemBreak(item.XId).garbageCount);

    /// <summary>Asks the player a question about items. While it is open, he cannot lock any item.</summary>
    /// <returns>Whether the player wants to go on.</returns>
    public static async Routine<bool> Confirm(Func<Promise<int>> ask)
    {
        Data.IsItemSellFlag = true;
        try { return await ask() == Proceed; }
        finally { Data.IsItemSellFlag = false; }
    }

    static Routine<bool> Confirm<T>(string layout, T param, string question) =>
        Confirm(() => DialogContent<T>.Open(layout, param, question, CommonDialog.Option.CONFIRM_YES_NO));

    /// <summary>Returns whether the item is rare, or may have been improved by the player.</summary>
    static bool IsValuable(Item item) => !item.IsConsumable && (item.Level > 1 || item.Rarity > 2 || item.UpperLevel > 0);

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
