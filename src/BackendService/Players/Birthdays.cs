namespace Quorlane.BackendService.Players;

/// <summary>How old players are, roughly. Nobody asks for their day of birth, and the game learns no more than a zone.</summary>
sealed class Birthdays : Area
{
    const int Oldest = 130;

    /// <summary>From which age on a zone is meant, the oldest first.</summary>
    static readonly (int From, string Name)[] zones = [(18, "adult"), (16, "youth"), (0, "child")];

    public object SetBirthday(int year, int month)
    {
        if (month is < 1 or > 12 || year > Today.Year || year < Today.Year - Oldest || (year, month).CompareTo((Today.Year, Today.Month)) > 0)
            throw new RefusedException("ILLEGAL_ARGUMENT");
        Data.Run("UPDATE players SET birth_year = ?2, birth_month = ?3 WHERE id = ?1", Player, year, month);
        return GetAgeZone();
    }

    public object GetAgeZone()
    {
        if (Data.Find<int?>("SELECT birth_year * 12 + birth_month FROM players WHERE id = ?1", Player) is not { } birth) throw new RefusedException("BIRTHDAY_NOT_REGISTERED");
        // Whoever has the birthday in this month may still have it before them.
        int age = Math.Max(0, (Today.Year * 12 + Today.Month - 1 - birth) / 12), at = Array.FindIndex(zones, zone => age >= zone.From);
        return new { age_ge = zones[at].From, age_le = at == 0 ? Oldest : zones[at - 1].From - 1, zone_name = zones[at].Name };
    }
}
