namespace Quorlane.Client.Framework;

/// <summary>A wait that somebody ends by hand, from any thread.</summary>
public class AsyncResult : IWaitObject
{
    // Written last, so that whoever sees it also sees the rest.
    volatile bool isDone;

    public bool IsDone => isDone;
    public bool IsSuccess => isDone && ErrorObj == null;
    public IErrorObject? ErrorObj { get; private set; }

    /// <param name="error">None when all went well.</param>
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
