using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;

namespace Quorlane.Records;

/// <summary>The time and the chance that the whole game plays by. Tests set both, so that they end as they did the day before.</summary>
public static class Fate
{
    static readonly ConcurrentDictionary<string, Random> dice = new();
    static TimeSpan ahead;
    static int? chance;

    public static DateTime UtcNow => DateTime.UtcNow + ahead;

    /// <summary>As the player's own clock shows it, for names of files and the like.</summary>
    public static DateTime Now => UtcNow.ToLocalTime();

    /// <summary>Once chance is set, each source file has dice of its own: one blink more leads to no other dungeon.</summary>
    public static Random Dice([CallerFilePath] string user = "") =>
        chance is { } set ? dice.GetOrAdd(Path.GetFileName(user), file => new((int)Crc32.Of($"{file} {set}"))) : Random.Shared;

    /// <summary>For lotteries, which nobody may be able to foresee.</summary>
    public static int DrawLot(int count, [CallerFilePath] string user = "") => chance == null ? RandomNumberGenerator.GetInt32(count) : Dice(user).Next(count);

    /// <summary>Time goes on from there, and chance begins anew.</summary>
    public static void Set(DateTime utcNow, int chance)
    {
        ahead = utcNow - DateTime.UtcNow;
        Fate.chance = chance;
        dice.Clear();
    }
}
