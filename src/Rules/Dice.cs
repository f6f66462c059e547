namespace Quorlane.Rules;

/// <summary>A random number generator that gives the same numbers for the same seed on every machine.</summary>
public sealed class Dice(ulong state)
{
    /// <summary>The state from which the next random number is calculated. Saved with the run.</summary>
    public ulong State { get; private set; } = state;

    /// <summary>Returns dice for one purpose, such as one floor of a run. Dice for different purposes are independent.</summary>
    public static Dice For(ulong seed, int purpose) => new(seed * 0x9E3779B97F4A7C15 + (ulong)purpose * 0xD1B54A32D192ED03);

    /// <summary>Returns a number from 0 to one less than the limit.</summary>
    public int Roll(int limit) => limit <= 1 ? 0 : (int)(((ulong)Next() * (uint)limit) >> 32);

    /// <summary>Returns a number from the lowest to the highest, including both.</summary>
    public int Between(int low, int high) => low + Roll(high - low + 1);

    /// <summary>Returns true with a certain probability. Rolls no dice if the result is certain.</summary>
    public bool Chance(int percent)
    {
        if (percent >= 100) return true;
        return percent > 0 && Roll(100) < percent;
    }

    public T Pick<T>(IReadOnlyList<T> things) => things[Roll(things.Count)];

    /// <summary>Picks a random element, more likely one with a higher weight. Returns the default value if none has a weight.</summary>
    public T? Pick<T>(IReadOnlyList<T> things, Func<T, int> weight)
    {
        int totalWeight = 0;
        foreach (var thing in things) totalWeight += weight(thing);
        int remaining = Roll(totalWeight);
        foreach (var thing in things)
        {
            remaining -= weight(thing);
            if (remaining < 0) return thing;
        }
        return default;
    }

    public void Shuffle<T>(IList<T> things)
    {
        for (int i = things.Count - 1; i > 0; i--)
        {
            int other = Roll(i + 1);
            (things[i], things[other]) = (things[other], things[i]);
        }
    }

    /// <summary>Returns the next random number of 32 bits, by the algorithm SplitMix64.</summary>
    uint Next()
    {
        State += 0x9E3779B97F4A7C15;
        ulong mixed = State;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return (uint)((mixed ^ (mixed >> 31)) >> 32);
    }
}
