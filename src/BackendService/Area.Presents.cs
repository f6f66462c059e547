using Quorlane.Rules;

namespace Quorlane.BackendService;

// Adds and reads presents. A present waits in the present box until the game has saved it.
abstract partial class Area
{
    const int DaysKept = 60;

    /// <summary>Puts a present into the player's present box.</summary>
    /// <param name="message">The reason for the present, which the player can read.</param>
    /// <param name="source">The origin of the present, one of the constants that begin with INV_ID.</param>
    /// <param name="isForever">Whether the present never expires.</param>
    /// <returns>The ID of the present.</returns>
    protected long GivePresent(int player, Award gift, string message, int source, string itemSet = "", bool isForever = false) => Data.Find<long>("""
        INSERT INTO inventories (player, type, message, item_name, item_value, item_count, item_set, created, closes) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9) RETURNING id
        """, player, source, message, NameOf(gift), (int)TypeOf(gift), gift.Count, itemSet, Time, isForever ? null : Time + DaysKept * TimeSpan.SecondsPerDay);

    /// <summary>Marks presents as received, even if they have expired, and adds the jewels among them to the player's balance.</summary>
    protected void ReceivePresents(int player, IEnumerable<long> ids)
    {
        foreach (long id in ids)
        {
            int changedRows = Data.Run("UPDATE inventories SET received = ?3 WHERE player = ?1 AND id = ?2 AND received IS NULL", player, id, Time);
            bool wasAlreadyReceived = changedRows == 0;
            if (wasAlreadyReceived) continue;
            // Only add jewels here. The client hands out all other presents.
            int jewels = Data.Find<int>("SELECT item_count FROM inventories WHERE id = ?1 AND item_value = ?2", id, SkConst.VIRTUAL_CURRENCY_MAIN);
            if (jewels > 0) Credit(player, SkConst.VIRTUAL_CURRENCY_MAIN, jewels);
        }
    }

    /// <summary>Adds free currency, which the player has not paid for, to the player's balance.</summary>
    protected void Credit(int player, int currency, long amount) => Data.Run(
        "INSERT INTO balances (player, currency, free) VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET free = free + excluded.free", player, currency, amount);

    /// <summary>Returns presents in the format that the game expects.</summary>
    /// <param name="selection">The SQL that selects the presents, from the word "FROM" on.</param>
    protected List<object> ReadPresents(string selection, params ReadOnlySpan<object?> values) => Data.Read(
        $"SELECT id, message, item_name, item_value, item_count, type, item_set, created, closes, received {selection}", row => (object)new
        {
            id = row.GetInt64(0), message = row.GetString(1), item_name = row.GetString(2), item_value = row.GetInt32(3), item_count = row.GetInt32(4), item_type = 0,
            type = row.GetInt32(5), item_set_name_for_api = row.GetString(6), created_at = row.GetInt64(7),
            closed_at = row.IsDBNull(8) ? 0 : row.GetInt64(8), received_at = row.IsDBNull(9) ? 0 : row.GetInt64(9),
        }, values);

    protected static SkConst.PRESENT_TYPE TypeOf(Award gift) => gift.Sort switch
    {
        RewardSort.Item => SkConst.PRESENT_TYPE.PRESENT_TYPE_ITEM,
        RewardSort.Character => SkConst.PRESENT_TYPE.PRESENT_TYPE_CREATURE,
        RewardSort.Recipe => SkConst.PRESENT_TYPE.PRESENT_TYPE_RECIPE,
        RewardSort.Jewels => SkConst.PRESENT_TYPE.PRESENT_TYPE_VIRTUAL_MAGIC_STONE,
        RewardSort.Room => (SkConst.PRESENT_TYPE)SkConst.REWARD_TYPE_FRIEND_LIMIT_UP,
        _ => throw new ArgumentException($"{gift} cannot be put into the present box."),
    };

    /// <summary>Returns the ID of what the present contains, followed by four zeros that the game expects.</summary>
    protected static string NameOf(Award gift) => $"{(gift.Sort == RewardSort.Jewels ? SkConst.VIRTUAL_CURRENCY_MAIN : KeyOf(gift.What))}__0__0__0__0";
}
