using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>How things are sold, wherever it happens: the player is asked, once more for what is valuable, and hears what it has brought.</summary>
static class ItemSale
{
    const int Proceed = 2;

    static GameData Data => GameData.Instance;

    /// <param name="settle">Saves and brings the screen up to date, once the things are gone.</param>
    /// <returns>Whether the player went through with it.</returns>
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

    /// <summary>Only what the game core has taken counts.</summary>
    /// <returns>What is gone, what came of each, and whether there was no room for what others would have left.</returns>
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

    /// <summary>Junk points that they leave behind.</summary>
    public static int JunkOf(IReadOnlyList<Item> items) => items.Sum(item => Data.ForecastItemBreak(item.XId).garbageCount);

    /// <summary>Whoever looks at an item meanwhile cannot lock it.</summary>
    public static async Routine<bool> Confirm(Func<Promise<int>> ask)
    {
        Data.IsItemSellFlag = true;
        try { return await ask() == Proceed; }
        finally { Data.IsItemSellFlag = false; }
    }

    static Routine<bool> Confirm<T>(string layout, T param, string question) =>
        Confirm(() => DialogContent<T>.Open(layout, param, question, CommonDialog.Option.CONFIRM_YES_NO));

    /// <summary>The player may have put work or luck into it.</summary>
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
