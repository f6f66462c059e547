using Quorlane.Rules;

namespace Quorlane.BackendService.Presents;

// Gifts from the school, for example to new players, for many visits, or on feast days.
sealed partial class PresentBox
{
    static readonly Lazy<SchoolGift[]> gifts = new(() => TableReader.Read<SchoolGift>("server/gifts"));

    /// <summary>Gives the player all gifts of the school that are due today.</summary>
    void BringGifts(int player)
    {
        var givenBefore = Data.Read("SELECT gift FROM school_gifts WHERE player = ?1", row => row.GetString(0), player).ToHashSet();
        var valuesOfPlayer = new Dictionary<string, int>
        {
            ["visits"] = LoginBonuses.CountVisits(Data, player),
            ["level"] = Data.Find<int>("SELECT json_extract(json, '$.home_level') FROM sections WHERE player = ?1 AND name = 'public_data'", player),
            ["birthday"] = Data.Find<int>("SELECT birth_month FROM players WHERE id = ?1", player) == Today.Month ? 1 : 0,
        };
        var today = Today;
        foreach (var gift in gifts.Value)
        {
            if (!gift.IsEarned(valuesOfPlayer) || !gift.IsGivenOn(today)) continue;
            // Gifts that come every year have another code each year, so that the player gets them again.
            string code = gift.CodeFor(today);
            bool isNew = givenBefore.Add(code);
            if (isNew) Give(player, gift, code);
        }
    }

    /// <param name="code">The code that is saved, so that the player does not get the gift again.</param>
    void Give(int player, SchoolGift gift, string code)
    {
        Data.Run("INSERT INTO school_gifts VALUES (?1, ?2)", player, code);
        GivePresent(player, gift.Gives, gift.Message, SkConst.INV_ID_DEFAULT_ITEM);
    }

    /// <summary>A row of gifts.tsv.</summary>
    /// <param name="Needs">The condition, such as "visits 7" or "birthday"; empty if all players get the gift.</param>
    sealed record SchoolGift(string Code, string Message, Award Gives, string OpenedAt, string ClosedAt, string Needs)
    {
        /// <summary>Returns whether the player meets the condition. "visits 7" needs 7 or more visits. Without a number, 1 is enough.</summary>
        public bool IsEarned(Dictionary<string, int> valuesOfPlayer)
        {
            if (Needs == "") return true;
            string[] words = Needs.Split(' ');
            int neededValue = words.Length == 2 ? int.Parse(words[1]) : 1;
            return valuesOfPlayer[words[0]] >= neededValue;
        }

        /// <summary>Returns whether the gift is given on this day. Gifts without dates are given on all days.</summary>
        public bool IsGivenOn(DateTime day) => OpenedAt == "" || Period.Of(OpenedAt, ClosedAt, day).Has(day);

        /// <summary>Returns the code that is saved when the player gets the gift, so that he gets it only once. Yearly gifts add the year to it.</summary>
        public string CodeFor(DateTime day)
        {
            if (OpenedAt != "") return $"{Code} {Period.Of(OpenedAt, ClosedAt, day).Opens.Year}";
            return Needs == "birthday" ? $"{Code} {day.Year}" : Code;
        }
    }
}
