namespace Quorlane.DungeonTrial;

/// <summary>Many accounts, which play beside each other but leave the machine some room.</summary>
static class Accounts
{
    const int AtOnce = 3;

    /// <summary>The result of each, in their order. Whoever waits for it sees how many are through.</summary>
    public static T[] Play<T>(int count, Func<uint, T> play)
    {
        int through = 0;
        return
        [
            .. Enumerable.Range(1, count).AsParallel().AsOrdered().WithDegreeOfParallelism(AtOnce).WithExecutionMode(ParallelExecutionMode.ForceParallelism)
                .WithMergeOptions(ParallelMergeOptions.NotBuffered).Select(number =>
                {
                    var played = play((uint)number);
                    if (!Console.IsErrorRedirected) Console.Error.Write($"\r{Interlocked.Increment(ref through)} of {count}\r");
                    return played;
                }),
        ];
    }
}
