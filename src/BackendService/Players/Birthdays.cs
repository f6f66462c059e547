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
        // The day of birth is unknown. If the player was born in this month, assume that the birthday is still to come.
        int lastMonth = Today.Year * 12 + Today.Month - 1;
        int age = Math.Max(0, (lastMonth - monthOfBirth) / 12);
        int index = Array.FindIndex(zones, zone => age >= zone.From);
        int oldestInZone = index == 0 ? Oldest : zones[index - 1].From - 1;
        return new { age_ge = zones[index].From, age_le = oldestInZone, zone_name = zones[index].Name };
    }
}
