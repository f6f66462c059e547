using System.Globalization;

namespace Quorlane.TestScenes;

/// <summary>Scenes and tests begin at noon of one day, and with one chance. DAY=2027-01-01 CHANCE=7 ./check looks for faults on another.</summary>
public static class SetDay
{
    static readonly string usual = Read("DAY", "2026-12-23");
    static readonly int chance = int.Parse(Read("CHANCE", "1"));

    /// <param name="day">For what can be seen on certain days only.</param>
    public static void Begin(string? day = null) =>
        Fate.Set(DateTime.Parse($"{day ?? usual}T12:00+09:00", CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal), chance);

    static string Read(string name, string usual) => Environment.GetEnvironmentVariable(name) is { Length: > 0 } told ? told : usual;
}
