using Quorlane.Rules;

namespace Quorlane.BackendService.Presents;

// Gifts that the school gives by itself, as presents: to new players, for many visits or a high level, on feast days, and in the month of the player's birthday.
sealed partial class PresentBox
{
    static readonly Lazy<SchoolGift[]> gifts = new(() => TableReader.Read<SchoolGift>("server/gifts"));

    void BringGifts(int player)
    {
        var given = Data.Read("SELECT gift FROM school_gifts WHERE player = ?1", row => row.GetString(0), player).ToHashSet();
        var known = new Dictionary<string, int>
        {
            ["visits"] = LoginBonuses.CountVisits(Data, player),
            ["level"] = Data.Find<int>("SELECT json_extract(json, '$.home_level') FROM sections WHERE player = ?1 AND name = 'public_data'", player),
            ["birthday"] = Data.Find<int>("SELECT birth_month FROM players WHERE id = ?1", player) == Today.Month ? 1 : 0,
        };
        foreach (var gift in gifts.Value)
        {
            if (gift.Needs.Split(' ') is [var what, .. var number] && what != "" && known[what] < (number is [var least] ? int.Parse(least) : 1)) continue;
            if (gift.FindYear(Today) is { } year && given.Add(gift.Code + year)) Give(player, gift, gift.Code + year);
        }
    }

    void Give(int player, SchoolGift gift, string mark)
    {
        Data.Run("INSERT INTO school_gifts VALUES (?1, ?2)", player, mark);
        GivePresent(player, gift.Gives, gift.Message, SkConst.INV_ID_DEFAULT_ITEM);
    }

    /// <summary>A row of gifts.tsv.</summary>
    /// <param name="Needs">The condition for the gift, such as "visits 7", "level 10" or "birthday"; empty if all players get it.</param>
    sealed record SchoolGift(string Code, string Message, Award Gives, string OpenedAt, string ClosedAt, string Needs)
    {
        /// <summary>
        /// Returns a text that is added to the code of the gift, so that each player gets it once a year or only once. Gifts for feast days and birthdays
        /// come again each year, so their text contains the year. Null if the gift is not given today.
        /// </summary>
        public string? FindYear(DateTime today)
        {
            if (OpenedAt == "") return Needs == "birthday" ? $" {today.Year}" : "";
            var period = Period.Of(OpenedAt, ClosedAt, today);
            return period.Has(today) ? $" {period.Opens.Year}" : null;
        }
    }
}
