namespace Quorlane.Client.Framework;

/// <summary>A singleton that has something to finish before it may be destroyed.</summary>
public interface IDestroyPrepareable
{
    /// <summary>Lower ones are asked first.</summary>
    int PrepareDestroyPriority { get; }

    /// <summary>It lives on when the game only starts anew.</summary>
    bool IsIgnoredReBootDestroy { get; }

    IWaitObject PrepareDestroy(bool isReboot);
}

/// <summary>Ends when singletons are ready to go, or gone.</summary>
public sealed class PrepareDestroyRequest : AsyncResult
{
    /// <summary>For those that have nothing to wait for.</summary>
    public static PrepareDestroyRequest Done()
    {
        var request = new PrepareDestroyRequest();
        request.Finalized(null);
        return request;
    }
}
