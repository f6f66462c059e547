namespace Quorlane.Client.Framework;

/// <summary>Waits for all of several.</summary>
public class MultiWaitObject(IEnumerable<IWaitObject> waitObjects) : IWaitObject
{
    readonly IWaitObject[] waitObjects = [.. waitObjects];

    public bool IsDone => waitObjects.All(each => each.IsDone);
    public bool IsSuccess => waitObjects.All(each => each.IsSuccess);

    /// <summary>The first error that somebody told.</summary>
    public IErrorObject? ErrorObj => waitObjects.Select(each => each.ErrorObj).FirstOrDefault(error => error != null);
}

public sealed class MultiWaitObject<T>(IEnumerable<IWaitObject<T>> waitObjects) : MultiWaitObject(waitObjects), IWaitObject<T?[]>
{
    readonly IWaitObject<T>[] waitObjects = [.. waitObjects];

    public T?[] Result => [.. waitObjects.Select(each => each.Result)];
}
