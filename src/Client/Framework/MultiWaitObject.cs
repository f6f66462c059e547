namespace Quorlane.Client.Framework;

/// <summary>Waits until several pieces of work have all ended.</summary>
public class MultiWaitObject(IEnumerable<IWaitObject> waitObjects) : IWaitObject
{
    readonly IWaitObject[] waitObjects = [.. waitObjects];

    public bool IsDone => waitObjects.All(each => each.IsDone);
    public bool IsSuccess => waitObjects.All(each => each.IsSuccess);

    /// <summary>The first known error; null if there is none.</summary>
    public IErrorObject? ErrorObj => waitObjects.Select(each => each.ErrorObj).FirstOrDefault(error => error != null);
}

public sealed class MultiWaitObject<T>(IEnumerable<IWaitObject<T>> waitObjects) : MultiWaitObject(waitObjects), IWaitObject<T?[]>
{
    readonly IWaitObject<T>[] waitObjects = [.. waitObjects];

    public T?[] Result => [.. waitObjects.Select(each => each.Result)];
}
