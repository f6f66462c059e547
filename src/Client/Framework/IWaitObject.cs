namespace Quorlane.Client.Framework;

/// <summary>Work that ends later. There is no callback, so callers check <see cref="IsDone"/> in each frame.</summary>
public interface IWaitObject
{
    /// <summary>Whether the work has ended, with success or with an error.</summary>
    bool IsDone { get; }
    bool IsSuccess { get; }

    /// <summary>The error that made the work fail; null if the work has not failed, or if the reason is unknown.</summary>
    IErrorObject? ErrorObj { get; }
}

public interface IWaitObject<out T> : IWaitObject
{
    /// <summary>The result of the work; null or 0 until the work has ended.</summary>
    T? Result { get; }
}

public interface IErrorObject
{
    string ErrorCode { get; }
    string ErrorMessage { get; }
}

public sealed record SimpleErrorObject(string ErrorCode, string ErrorMessage) : IErrorObject
{
    public SimpleErrorObject(Exception error) : this(error.Message, error.ToString()) { }
}

/// <summary>An exception that contains an error object.</summary>
public sealed class WaitObjectException(IErrorObject errorObj, string? message = null) : Exception(message)
{
    public IErrorObject ErrorObj => errorObj;
}

public static class WaitObjectExtensions
{
    public static WaitObjectException ToException(this IErrorObject errorObj) => new(errorObj);
}
