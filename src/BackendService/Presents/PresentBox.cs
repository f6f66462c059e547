namespace Quorlane.BackendService.Presents;

/// <summary>What waits for the player, and what has come out of it.</summary>
sealed partial class PresentBox : Area
{
    /// <summary>What waits and is not too old, the newest first. Before anybody looks, the school puts in what is due.</summary>
    public object GetInventories(int page, int ipp, PresentCriteria criteria)
    {
        int player = Player;
        BringGifts(player);
        string chosen = $"""
            FROM inventories WHERE player = ?1 AND type IN ({string.Join(',', criteria.Types)})
            {(criteria.OnlyUnreceived ? "AND received IS NULL AND (closes IS NULL OR closes > ?2)" : "AND ?2 = ?2")}
            """;
        int count = Data.Find<int>($"SELECT count(*) {chosen}", player, Time);
        return Page("inventories", count, page, ipp, ReadPresents($"{chosen} ORDER BY id DESC LIMIT ?3 OFFSET ?4", player, Time, ipp, Skipped(page, ipp)));
    }

    /// <summary>All of these, or none: what was received already or is too old cannot be had any more.</summary>
    public object GetInventoryRecords(long[] ids)
    {
        int player = Player;
        var found = ids.SelectMany(id =>
            ReadPresents("FROM inventories WHERE player = ?1 AND id = ?2 AND received IS NULL AND (closes IS NULL OR closes > ?3)", player, id, Time)).ToList();
        return found.Count == ids.Length ? new { inventories = found } : throw new RefusedException("INVENTORY_NOT_FOUND");
    }

    /// <summary>Leaves whatever else is among them.</summary>
    public object ReceiveVirtualCurrencyFromInventory(long[] ids)
    {
        int player = Player;
        ReceivePresents(player, ids.Where(id => Data.Find<int>("SELECT item_value FROM inventories WHERE id = ?1", id) == SkConst.VIRTUAL_CURRENCY_MAIN));
        return new { balances = Balances(player) };
    }
}
