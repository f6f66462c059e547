namespace Quorlane.BackendService.Players;

/// <summary>Requests about the player's age. The game only learns the age group.</summary>
sealed class Birthdays : Area
{
    const int Oldest = 130;

    /// <summary>The age groups with their lowest ages, from the oldest to the youngest.</summary>
    static readonly (int From, string Name)[] zones = [(18, "adult"), (16, "youth"), (0, "child")];

    public object SetBirthday(int year, int month)
    {
        bool isValidMonth = month is >= 1 and <= 12;
        bool isInFuture = (year, month).CompareTo((Today.Year, Today.Month)) > 0;
        if (!isValidMonth || isInFuture || year < Today.Year - Oldest) throw new RefusedException("ILLEGAL_ARGUMENT");
        Data.Run("UPDATE players SET birth_year = ?2, birth_month = ?3 WHERE id = ?1", Player, year, month);
        return GetAgeZone();
    }

    public object GetAgeZone()
    {
        if (Data.Find<int?>("SELECT birth_year * 12 + birth_month FROM players WHERE id = ?1", Player) is not { } monthOfBirth) throw new RefusedException("BIRTHDAY_NOT_REGISTERED");
        // The day of birth is unknown, so calculate the age at the end of last month. A birthday in this month does not count yet.
        int lastMonth = Today.Year * 12 + Today.Month - 1;
        int monthsOfAge = lastMonth - monthOfBirth;
        int years = Math.Max(0, monthsOfAge / 12);
        // Find the player's age group. The groups begin with the oldest, so the group before this one has the next higher ages.
        int index = Array.FindIndex(zones, zone => years >= zone.From);
        int highestAge = index == 0 ? Oldest : zones[index - 1].From - 1;
        return new { age_ge = zones[index].From, age_le = highestAge, zone_name = zones[index].Name };
    }
}
