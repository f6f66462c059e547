namespace Quorlane.Client.Framework;

/// <summary>A result that callers wait for. Other code sets it, from any thread.</summary>
public class AsyncResult : IWaitObject
{
    // Set this field last. A thread that reads true here must also find the error and the result.
    volatile bool isDone;

    public bool IsDone => isDone;
    public bool IsSuccess => isDone && ErrorObj == null;
    public IErrorObject? ErrorObj { get; private set; }

    /// <param name="error">null for success.</param>
    public void Finalized(IErrorObject? error)
    {
        ErrorObj = error;
        isDone = true;
    }
}

public sealed class AsyncResult<T> : AsyncResult, IWaitObject<T>
{
    public T? Result { get; private set; }

    public void Finalized(T? result, IErrorObject? error)
    {
        Result = result;
        Finalized(error);
    }
}
