using System.Globalization;

namespace Quorlane.TestScenes;

/// <summary>
/// Sets the date and the random numbers for scenes and tests: always noon of the same day, and the same numbers. `DAY=2027-01-01 CHANCE=7 ./check`
/// uses others, to find faults that depend on them.
/// </summary>
public static class SetDay
{
    static readonly string usual = Read("DAY", "2026-12-23");
    static readonly int chance = int.Parse(Read("CHANCE", "1"));

    /// <summary>Sets the clock of the game to noon of the given day, and starts the random numbers anew.</summary>
    /// <param name="day">A date such as 2027-01-01, for things that exist only on certain days; null for the usual day.</param>
    public static void Begin(string? day = null) =>
        Fate.Set(DateTime.Parse($"{day ?? usual}T12:00+09:00", CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal), chance);

    static string Read(string name, string usual) => Environment.GetEnvironmentVariable(name) is { Length: > 0 } told ? told : usual;
}
