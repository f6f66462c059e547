namespace Quorlane.DungeonTrial;

/// <summary>Many accounts, which play beside each other but leave the machine some room.</summary>
static class Accounts
{
    const int AtOnce = 3;

    /// <summary>The result of each, in their order.</summary>
    public static T[] Play<T>(int count, Func<uint, T> play) =>
        [.. Enumerable.Range(1, count).AsParallel().AsOrdered().WithDegreeOfParallelism(AtOnce).WithExecutionMode(ParallelExecutionMode.ForceParallelism)
            .WithMergeOptions(ParallelMergeOptions.NotBuffered).Select(number => play((uint)number))];
}
