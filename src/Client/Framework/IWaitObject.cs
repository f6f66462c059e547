namespace Quorlane.Client.Framework;

/// <summary>Work that ends later. Nobody is called; whoever needs it looks once a frame.</summary>
public interface IWaitObject
{
    /// <summary>It has ended, well or badly.</summary>
    bool IsDone { get; }
    bool IsSuccess { get; }

    /// <summary>Why it failed, if somebody knows.</summary>
    IErrorObject? ErrorObj { get; }
}

public interface IWaitObject<out T> : IWaitObject
{
    /// <summary>What the work made; nothing before it has ended well.</summary>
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

/// <summary>An error object for code that expects exceptions.</summary>
public sealed class WaitObjectException(IErrorObject errorObj, string? message = null) : Exception(message)
{
    public IErrorObject ErrorObj => errorObj;
}

public static class WaitObjectExtensions
{
    public static WaitObjectException ToException(this IErrorObject errorObj) => new(errorObj);
}
