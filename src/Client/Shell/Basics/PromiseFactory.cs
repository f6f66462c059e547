namespace Quorlane.Client.Shell;

/// <summary>Creates promises for work that begins in a later frame. For a result that already exists, use <see cref="Promise.Resolved()"/>.</summary>
public static class PromiseFactory
{
    /// <summary>Returns a promise that resolves after the given number of seconds of game time, but not before the next frame.</summary>
    public static Promise StartDelay(float sec) => StartNew(null, sec);

    /// <summary>Returns a promise that resolves after a tenth of a second. Despite the name, this is longer than one frame.</summary>
    public static Promise StartDelayFrame() => StartDelay(0.1f);

    /// <param name="delay">Seconds of game time before the work begins; 0 for the next frame.</param>
    /// <param name="cancellation">Called before the work begins. If it returns true, the promise rejects instead.</param>
    public static Promise StartNew(Action? action = null, float delay = 0, Func<bool>? cancellation = null) =>
        Start(new Promise(), promise =>
        {
            action?.Invoke();
            promise.Resolve();
        }, delay, cancellation);

    public static Promise<T> StartNew<T>(Func<T> func, float delay = 0, Func<bool>? cancellation = null) =>
        Start(new Promise<T>(), promise => promise.Resolve(func()), delay, cancellation);

    /// <summary>Starts an action that gets the promise and must settle it, at once or later.</summary>
    public static Promise StartNewDeferred(Action<Promise> action, float delay = 0, Func<bool>? cancellation = null) =>
        Start(new Promise(), action, delay, cancellation);

    public static Promise<T> StartNewDeferred<T>(Action<Promise<T>> action, float delay = 0, Func<bool>? cancellation = null) =>
        Start(new Promise<T>(), action, delay, cancellation);

    static TPromise Start<TPromise>(TPromise promise, Action<TPromise> action, float delay, Func<bool>? cancellation) where TPromise : Promise
    {
        Run();
        return promise;

        async Routine Run()
        {
            await (delay > 0 ? Wait.Seconds(delay) : Wait.NextFrame);
            try
            {
                if (cancellation?.Invoke() == true) throw new OperationCanceledException("The work was cancelled before it began.");
                action(promise);
            }
            catch (Exception error) when (!promise.IsSettled) { promise.Reject(error); }
        }
    }
}
