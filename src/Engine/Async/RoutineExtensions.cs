namespace Quorlane.Engine;

public static class RoutineExtensions
{
    /// <summary>A promise that settles as the routine ends.</summary>
    public static Promise AsPromise(this Routine routine)
    {
        var promise = new Promise();
        routine.WhenDone(() =>
        {
            if (routine.Error != null) promise.Reject(routine.Error);
            else promise.Resolve();
        });
        return promise;
    }

    public static Promise<T> AsPromise<T>(this Routine<T> routine)
    {
        var promise = new Promise<T>();
        routine.WhenDone(() =>
        {
            if (routine.Error != null) promise.Reject(routine.Error);
            else promise.Resolve(routine.Result!);
        });
        return promise;
    }

    /// <summary>A wait that ends with the promise on either outcome and never throws its error.</summary>
    public static async Routine Settled(this Promise promise)
    {
        var settled = new Promise();
        promise.Finally(settled.Resolve);
        await settled;
    }
}
