using System.Runtime.CompilerServices;

namespace Quorlane.Engine;

/// <summary>A result that comes later. A promise is settled once: it is resolved, or rejected with an error.</summary>
public class Promise
{
    Action? handlers;
    bool isErrorSeen;

    /// <summary>Called with each error that no code handles. Not called for cancelled work, or for errors that were already reported.</summary>
    public static event Action<Exception>? Unhandled;

    public bool IsSettled { get; private set; }
    public bool IsResolved => IsSettled && Error == null;

    /// <summary>The reason of the rejection; null if the promise was not rejected. Reading this property counts as handling the error.</summary>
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

    /// <summary>Returns a promise that waits for all given promises. It is rejected if one of them is.</summary>
    public static Promise All(IEnumerable<Promise> promises)
    {
        var parts = promises.ToArray();
        var result = new Promise();
        int unsettled = parts.Length;
        if (unsettled == 0) result.Resolve();
        foreach (var part in parts)
            part.Finally(() =>
            {
                unsettled--;
                if (unsettled > 0) return;
                var firstRejected = parts.FirstOrDefault(p => p.Error != null);
                if (firstRejected != null) result.Reject(firstRejected.Error!);
                else result.Resolve();
            });
        return result;
    }

    public virtual void Resolve() => Settle(null);

    public void Reject(Exception error) => Settle(error);

    /// <summary>Runs the handler when the promise is settled, whether it is resolved or rejected.</summary>
    public Promise Finally(Action handler)
    {
        if (IsSettled) handler();
        else handlers += handler;
        return this;
    }

    /// <summary>Runs the handler if the promise is rejected.</summary>
    public Promise Catch(Action<Exception> handler)
    {
        Finally(() => { if (Error != null) handler(Error); });
        return this;
    }

    /// <summary>Runs the handler when this promise is resolved. Without "onRejected", an error is reported as unhandled.</summary>
    public void Done(Action handler, Action<Exception>? onRejected = null) => Finally(() =>
    {
        if (Error == null) handler();
        else if (onRejected != null) onRejected(Error);
        else ReportUnhandled(Error);
    });

    /// <summary>Runs the next step when this promise is resolved. Returns a promise for the end of that step.</summary>
    public Promise Then(Action next) => Follow(new Promise(), result => { next(); result.Resolve(); });

    /// <summary>Runs the next step, which starts other work. Returns a promise for the end of that work.</summary>
    public Promise Then(Func<Promise> next) => Follow(new Promise(), result => next().Done(result.Resolve, result.Reject));

    public Promise<T> Then<T>(Func<Promise<T>> next) => Follow(new Promise<T>(), result => next().Done(result.Resolve, result.Reject));

    public PromiseAwaiter GetAwaiter() => new(this);

    protected void Settle(Exception? error)
    {
        if (IsSettled) throw new InvalidOperationException("The promise has been settled before.");
        Error = error;
        IsSettled = true;
        // Report the error only in the next frame, so that other code still has time to handle it.
        if (error != null) Waits.InNextFrame(() => { if (!isErrorSeen) ReportUnhandled(error); });
        var toCall = handlers;
        handlers = null;
        if (toCall == null) return;
        foreach (var handler in toCall.GetInvocationList())
        {
            // Catch the error of each handler, so that the other handlers still run.
            try { ((Action)handler)(); }
            catch (Exception failure) { Log.Error("A promise's handler failed", failure); }
        }
    }

    /// <summary>Runs the step when this promise is resolved. The step must settle the result. If the promise or the step fails, so does the result.</summary>
    protected TResult Follow<TResult>(TResult result, Action<TResult> step) where TResult : Promise
    {
        Finally(() =>
        {
            if (Error != null)
            {
                result.Reject(Error);
                return;
            }
            try { step(result); }
            // The result can only be rejected if the step has not settled it before the error.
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
