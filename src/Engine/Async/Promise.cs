using System.Runtime.CompilerServices;

namespace Quorlane.Engine;

/// <summary>
/// A result that comes later. Handlers run in the order they were attached, inside the call that settles the promise, or at once when it is settled already.
/// A routine can await it: it goes on within that same call, and gets the rejection as an exception.
/// </summary>
public class Promise
{
    Action? handlers;
    bool isErrorSeen;

    /// <summary>Hears of rejections that nobody has looked at by the next frame. What was called off, or told already, is none of them.</summary>
    public static event Action<Exception>? Unhandled;

    public bool IsSettled { get; private set; }
    public bool IsResolved => IsSettled && Error == null;

    /// <summary>Why it was rejected. Whoever looks decides what becomes of it.</summary>
    public Exception? Error
    {
        get
        {
            isErrorSeen = true;
            return field;
        }
        private set;
    }

    public static Promise Resolved()
    {
        var promise = new Promise();
        promise.Resolve();
        return promise;
    }

    public static Promise<T> Resolved<T>(T value)
    {
        var promise = new Promise<T>();
        promise.Resolve(value);
        return promise;
    }

    public static Promise<T> Rejected<T>(Exception error)
    {
        var promise = new Promise<T>();
        promise.Reject(error);
        return promise;
    }

    /// <summary>Resolves when all have settled well, rejects with the first error once all have settled.</summary>
    public static Promise All(IEnumerable<Promise> promises)
    {
        var all = promises.ToArray();
        var done = new Promise();
        int left = all.Length;
        if (left == 0) done.Resolve();
        foreach (var promise in all)
            promise.Finally(() =>
            {
                if (--left > 0) return;
                if (all.FirstOrDefault(p => p.Error != null) is { Error: var error }) done.Reject(error!);
                else done.Resolve();
            });
        return done;
    }

    public virtual void Resolve() => Settle(null);

    public void Reject(Exception error) => Settle(error);

    /// <summary>Runs the handler on either outcome.</summary>
    public Promise Finally(Action handler)
    {
        if (IsSettled) handler();
        else handlers += handler;
        return this;
    }

    public Promise Catch(Action<Exception> handler)
    {
        Finally(() => { if (Error != null) handler(Error); });
        return this;
    }

    /// <summary>Ends a chain. A rejection without a handler of its own is reported.</summary>
    public void Done(Action handler, Action<Exception>? onRejected = null) => Finally(() =>
    {
        if (Error == null) handler();
        else if (onRejected != null) onRejected(Error);
        else ReportUnhandled(Error);
    });

    public Promise Then(Action next) => Follow(new Promise(), result => { next(); result.Resolve(); });

    public Promise Then(Func<Promise> next) => Follow(new Promise(), result => next().Done(result.Resolve, result.Reject));

    public Promise<T> Then<T>(Func<Promise<T>> next) => Follow(new Promise<T>(), result => next().Done(result.Resolve, result.Reject));

    public PromiseAwaiter GetAwaiter() => new(this);

    protected void Settle(Exception? error)
    {
        if (IsSettled) throw new InvalidOperationException("The promise has been settled before.");
        Error = error;
        IsSettled = true;
        if (error != null) Waits.InNextFrame(() => { if (!isErrorSeen) ReportUnhandled(error); });
        var all = handlers;
        handlers = null;
        if (all == null) return;
        foreach (var handler in all.GetInvocationList())
        {
            // One failing handler must not keep the others from hearing.
            try { ((Action)handler)(); }
            catch (Exception failure) { Log.Error("A promise's handler failed", failure); }
        }
    }

    /// <summary>Passes a rejection on to the result, or lets the step settle it; a step that throws rejects it.</summary>
    protected TResult Follow<TResult>(TResult result, Action<TResult> step) where TResult : Promise
    {
        Finally(() =>
        {
            if (Error != null) { result.Reject(Error); return; }
            try { step(result); }
            catch (Exception error) when (!result.IsSettled) { result.Reject(error); }
        });
        return result;
    }

    protected static void ReportUnhandled(Exception error)
    {
        if (error is OperationCanceledException or ToldException) return;
        if (Unhandled == null) Log.Error("A promise was rejected, and no code handled the error", error);
        else Unhandled(error);
    }
}

public sealed class Promise<T> : Promise
{
    public T Value => IsResolved ? value! : throw new InvalidOperationException("The promise has no value.", Error);
    T? value;

    public void Resolve(T result)
    {
        if (!IsSettled) value = result;
        Settle(null);
    }

    public override void Resolve() => Resolve(default!);

    public void Done(Action<T> handler, Action<Exception>? onRejected = null) => Done(() => handler(value!), onRejected);

    public Promise Then(Action<T> next) => Then(() => next(value!));

    public Promise<TNext> Then<TNext>(Func<T, TNext> next) => Follow(new Promise<TNext>(), result => result.Resolve(next(value!)));

    public Promise<TNext> Then<TNext>(Func<T, Promise<TNext>> next) =>
        Follow(new Promise<TNext>(), result => next(value!).Done(result.Resolve, result.Reject));

    public new Promise<T> Finally(Action handler)
    {
        base.Finally(handler);
        return this;
    }

    public new Promise<T> Catch(Action<Exception> handler)
    {
        base.Catch(handler);
        return this;
    }

    public new PromiseAwaiter<T> GetAwaiter() => new(this);
}

public readonly struct PromiseAwaiter(Promise promise) : INotifyCompletion
{
    public bool IsCompleted => promise.IsSettled;
    public void OnCompleted(Action continuation) => promise.Finally(continuation);

    public void GetResult()
    {
        RoutineBase.ThrowIfStopped();
        if (promise.Error != null) System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(promise.Error);
    }
}

public readonly struct PromiseAwaiter<T>(Promise<T> promise) : INotifyCompletion
{
    public bool IsCompleted => promise.IsSettled;
    public void OnCompleted(Action continuation) => promise.Finally(continuation);

    public T GetResult()
    {
        new PromiseAwaiter(promise).GetResult();
        return promise.Value;
    }
}
