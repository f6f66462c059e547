namespace Quorlane.DungeonTrial;

/// <summary>Plays many accounts or runs, up to three at the same time, so that the machine can still do other work.</summary>
static class Accounts
{
    const int AtOnce = 3;

    /// <summary>Returns the results of all accounts, in their order. Shows in the console how many accounts are finished.</summary>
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
