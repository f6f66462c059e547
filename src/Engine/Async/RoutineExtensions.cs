namespace Quorlane.Engine;

public static class RoutineExtensions
{
    /// <summary>Returns a promise that is settled when the routine ends. If the routine fails, the promise is rejected.</summary>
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

    /// <summary>Returns a promise that resolves with the routine's result. If the routine fails, the promise is rejected.</summary>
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

    /// <summary>Waits until the promise is settled. A rejection throws no exception here.</summary>
    public static async Routine Settled(this Promise promise)
    {
        var settled = new Promise();
        promise.Finally(settled.Resolve);
        await settled;
    }
}
