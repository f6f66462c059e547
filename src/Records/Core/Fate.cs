using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;

namespace Quorlane.Records;

/// <summary>The time and the random numbers of the whole game. Tests set both, so that each test always has the same result.</summary>
public static class Fate
{
    static readonly ConcurrentDictionary<string, Random> dice = new();
    /// <summary>How far the game's time is ahead of the real time. Only tests change it.</summary>
    static TimeSpan offset;
    /// <summary>The seed for all random numbers in tests; null for real chance.</summary>
    static int? seed;

    public static DateTime UtcNow => DateTime.UtcNow + offset;

    /// <summary>The time in the player's time zone, for example for file names.</summary>
    public static DateTime Now => UtcNow.ToLocalTime();

    /// <summary>
    /// Returns the random generator for the calling code. In tests, each source file has its own generator, so that changes in other files do not matter.
    /// </summary>
    public static Random Dice([CallerFilePath] string user = "") =>
        seed == null ? Random.Shared : dice.GetOrAdd(Path.GetFileName(user), file => new((int)Crc32.Of($"{file} {seed}")));

    /// <summary>Returns a random number for a lottery. Players cannot predict it. Only in tests does it follow from the seed.</summary>
    public static int DrawLot(int count, [CallerFilePath] string user = "") => seed == null ? RandomNumberGenerator.GetInt32(count) : Dice(user).Next(count);

    /// <summary>Sets the clock, which runs on from this time, and the seed for random numbers.</summary>
    public static void Set(DateTime utcNow, int seed)
    {
        offset = utcNow - DateTime.UtcNow;
        Fate.seed = seed;
        dice.Clear();
    }
}
