namespace Quorlane.BackendService.Presents;

/// <summary>Requests about the player's present box and the presents that were taken from it.</summary>
sealed partial class PresentBox : Area
{
    /// <summary>Returns a page of the player's presents, the newest first. Before that, adds the gifts that the school gives by itself.</summary>
    public object GetInventories(int page, int ipp, PresentCriteria criteria)
    {
        int player = Player;
        BringGifts(player);
        // The SQL must contain "?2" in both cases, because the numbers of its parameters must have no gap.
        string timeCondition = criteria.OnlyUnreceived ? "received IS NULL AND (closes IS NULL OR closes > ?2)" : "?2 = ?2";
        string selection = $"FROM inventories WHERE player = ?1 AND type IN ({string.Join(',', criteria.Types)}) AND {timeCondition}";
        int count = Data.Find<int>($"SELECT count(*) {selection}", player, Time);
        var presents = ReadPresents($"{selection} ORDER BY id DESC LIMIT ?3 OFFSET ?4", player, Time, ipp, OffsetOf(page, ipp));
        return Page("inventories", count, page, ipp, presents);
    }

    /// <summary>Returns the presents with certain IDs. Refuses the request if one of them was already received or has expired.</summary>
    public object GetInventoryRecords(long[] ids)
    {
        int player = Player;
        var found = ids.SelectMany(id =>
            ReadPresents("FROM inventories WHERE player = ?1 AND id = ?2 AND received IS NULL AND (closes IS NULL OR closes > ?3)", player, id, Time)).ToList();
        return found.Count == ids.Length ? new { inventories = found } : throw new RefusedException("INVENTORY_NOT_FOUND");
    }

    /// <summary>Moves jewels from the present box to the player's balance. Other presents on the list stay in the box.</summary>
    public object ReceiveVirtualCurrencyFromInventory(long[] ids)
    {
        int player = Player;
        ReceivePresents(player, ids.Where(id => Data.Find<int>("SELECT item_value FROM inventories WHERE id = ?1", id) == SkConst.VIRTUAL_CURRENCY_MAIN));
        return new { balances = Balances(player) };
    }
}
