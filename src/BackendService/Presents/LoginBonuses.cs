using Quorlane.Rules;

namespace Quorlane.BackendService.Presents;

/// <summary>Requests about login bonuses, the presents for the first visit of each day.</summary>
sealed class LoginBonuses : Area
{
    /// <summary>The number of days on a card of the usual login bonus.</summary>
    public const int Days = 10;

    /// <summary>The ID of the usual login bonus, which is open all year.</summary>
    const int Usual = 1;

    static readonly Lazy<Card[]> cards = new(() => TableReader.Read<Card>("server/login_cards"));

    /// <summary>Today, in days since 1970.</summary>
    int Day => (int)(Today - DateTime.UnixEpoch).TotalDays;

    public object GetLoginBonuses(int page, int ipp)
    {
        var offers = FindOffers();
        return Page("login_bonuses", offers.Count, page, ipp, [.. offers.Skip((int)OffsetOf(page, ipp)).Take(ipp).Select(Describe)]);
    }

    public object GetLoginBonusStatuses(int[] ids) => new
    {
        login_bonuses = FindOffers().Where(offer => ids.Contains(offer.Id)).Select(offer => new { id = offer.Id, can_receive_next = offer.IsDue }),
    };

    /// <summary>Returns the prizes of a login bonus.</summary>
    /// <param name="allPrizes">Whether to return all prizes, or only the next one.</param>
    public object GetLoginBonusRecord(int id, int page, int ipp, bool allPrizes = true)
    {
        var offer = FindOffers().Find(offer => offer.Id == id) ?? throw new RefusedException("ILLEGAL_ARGUMENT");
        var prizes = offer.Card.Prizes.Index().Where(prize => allPrizes || prize.Index == offer.FilledDays)
            .Select(prize => DescribePrize(prize.Item, day: prize.Index + 1)).ToList();
        return Page("login_bonus_prizes", prizes.Count, page, ipp, [.. prizes.Skip((int)OffsetOf(page, ipp)).Take(ipp)]);
    }

    static object DescribePrize(Award prize, int day) => new
    {
        required_count = day,
        items = new[] { new { item_name = NameOf(prize), item_count = prize.Count, item_type = 0, item_value = (int)TypeOf(prize) } },
    };

    /// <summary>Counts today's visit, and puts its prizes into the present box.</summary>
    /// <param name="ids">The login bonuses to count the visit for; null or empty for all.</param>
    public object IncrementLoginCount(int[]? ids = null)
    {
        int player = Player;
        bool isForAll = ids == null || ids.Length == 0;
        var wantedOffers = FindOffers().Where(offer => isForAll || ids!.Contains(offer.Id));
        var dueOffers = wantedOffers.Where(offer => offer.IsDue).ToList();
        if (dueOffers.Count == 0) throw new RefusedException("LOGIN_BONUS_ALREADY_RECEIVED");
        foreach (var offer in dueOffers) GiveNextPrize(player, offer);
        // FilledDays is still the number of days before this visit, so add 1 for today.
        return new
        {
            login_bonuses = dueOffers.Select(offer => new { id = offer.Id, count = offer.FilledDays + 1, name_for_apis = NameForGame(offer) }),
            last_played_at = Time,
        };
    }

    /// <summary>Counts today's visit for one login bonus, and puts the prize of the day into the present box.</summary>
    void GiveNextPrize(int player, Offer offer)
    {
        // Count today's visit. If the count belongs to last year's festival, which had another first day ("since"), start again at 1.
        Data.Run("""
            INSERT INTO login_bonuses (player, bonus, since, count, day) VALUES (?1, ?2, ?3, 1, ?4)
            ON CONFLICT DO UPDATE SET count = CASE WHEN since = ?3 THEN count + 1 ELSE 1 END, since = ?3, day = ?4
            """, player, offer.Id, offer.Since, Day);
        string message = $"{offer.Card.Name} {offer.FilledDays + 1}/{offer.Card.Prizes.Length}";
        GivePresent(player, offer.Card.Prizes[offer.FilledDays], message, SkConst.INV_ID_LOGIN_BONUS);
    }

    /// <summary>Returns the name by which the game recognises a login bonus.</summary>
    static string NameForGame(Offer offer) => offer.Id == Usual ? SkConst.LB_KEY_FOR_NORMAL : offer.Card.Name;

    /// <summary>Returns the number of days on which the player has visited the game.</summary>
    internal static int CountVisits(Database data, int player) => data.Find<int>("SELECT count FROM login_bonuses WHERE player = ?1 AND bonus = ?2", player, Usual);

    object Describe(Offer offer) => new
    {
        id = offer.Id, name_for_apis = NameForGame(offer), name = offer.Card.Name, description = offer.Card.Description,
        opened_at = SecondsOf(offer.Period.Opens), closed_at = SecondsOf(offer.Period.Closes),
        repeat_with_count = offer.Id == Usual, repeat_with_period = offer.Id == Usual,
    };

    List<Offer> FindOffers()
    {
        int player = Player;
        var offers = new List<Offer> { FindUsualOffer(player) };
        var festivalCards = cards.Value.Where(card => card.OpenedAt != "");
        foreach (var card in festivalCards)
        {
            var period = Period.Of(card.OpenedAt, card.ClosedAt, Today);
            if (!period.Has(Today)) continue;
            // Only count visits since the first day of this year's festival.
            int since = (int)(period.Opens - DateTime.UnixEpoch).TotalDays;
            var (visits, isNewDay) = FindVisits(player, card.Id, since);
            bool isFull = visits >= card.Prizes.Length;
            offers.Add(new(card.Id, card, period, visits, IsDue: isNewDay && !isFull, since));
        }
        return offers;
    }

    /// <summary>Returns the usual login bonus with its current card. A full card stays until the next day.</summary>
    Offer FindUsualOffer(int player)
    {
        var usualCards = Array.FindAll(cards.Value, card => card.OpenedAt == "");
        var (visits, isNewDay) = FindVisits(player, Usual, firstDay: 0);
        // Leave out today's visit if it is already counted, so that a card that was filled today stays until tomorrow.
        int visitsBeforeToday = Math.Max(0, isNewDay ? visits : visits - 1);
        int fullCards = visitsBeforeToday / Days;
        var card = usualCards[fullCards % usualCards.Length];
        int daysOnCard = visits - fullCards * Days;
        var always = new Period(DateTime.UnixEpoch, Today.AddYears(1));
        return new(Usual, card, always, daysOnCard, IsDue: isNewDay, Since: 0);
    }

    /// <summary>Returns the player's visits for a login bonus.</summary>
    /// <param name="firstDay">The first day of the login bonus, in days since 1970; 0 for the usual one.</param>
    /// <returns>The number of counted visits, and whether today's visit is not counted yet.</returns>
    (int Count, bool IsNewDay) FindVisits(int player, int bonus, int firstDay)
    {
        // Read the saved visits. For a festival, the column "since" contains its first day in the year of these visits.
        var rows = Data.Read("SELECT count, day, since FROM login_bonuses WHERE player = ?1 AND bonus = ?2",
            row => (Count: row.GetInt32(0), LastDay: row.GetInt32(1), FirstDay: row.GetInt32(2)), player, bonus);
        bool hasNoVisits = rows.Count == 0;
        if (hasNoVisits) return (Count: 0, IsNewDay: true);
        var saved = rows[0];
        // Ignore the visits of earlier years.
        int count = saved.FirstDay == firstDay ? saved.Count : 0;
        int today = Day;
        // Check whether today's visit is not saved yet. If the clock was wrong, the saved day can even be in the future.
        bool isNewDay = saved.LastDay != today;
        return (count, isNewDay);
    }

    static long SecondsOf(DateTime inJapan) => (long)(inJapan - Japan - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>A row of login_cards.tsv.</summary>
    /// <param name="OpenedAt">The first day of the festival; empty for the usual login bonus.</param>
    /// <param name="Prizes">One for each day.</param>
    sealed record Card(int Id, string Name, string Description, string OpenedAt, string ClosedAt, Award[] Prizes);

    /// <summary>A login bonus that the player can have today.</summary>
    /// <param name="FilledDays">The number of filled days on the card, which is also the index of the next prize.</param>
    /// <param name="Since">The first day whose visits count, in days since 1970; 0 for the usual login bonus.</param>
    sealed record Offer(int Id, Card Card, Period Period, int FilledDays, bool IsDue, int Since);
}
