using Quorlane.Rules;

namespace Quorlane.BackendService.Presents;

// The school thinks of its players: when they are new, come often or have grown, on feast days, and in the month of their birthday.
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

    /// <param name="Needs">Such as "visits 7", "level 10" or "birthday"; empty when everybody gets it.</param>
    sealed record SchoolGift(string Code, string Message, Award Gives, string OpenedAt, string ClosedAt, string Needs)
    {
        /// <summary>Feasts and birthdays come again each year, everything else comes once. None on other days than its own.</summary>
        public string? FindYear(DateTime today)
        {
            if (OpenedAt == "") return Needs == "birthday" ? $" {today.Year}" : "";
            var period = Period.Of(OpenedAt, ClosedAt, today);
            return period.Has(today) ? $" {period.Opens.Year}" : null;
        }
    }
}
