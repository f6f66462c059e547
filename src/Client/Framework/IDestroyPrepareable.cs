namespace Quorlane.Client.Framework;

/// <summary>A singleton that must finish some work before it is destroyed.</summary>
public interface IDestroyPrepareable
{
    /// <summary>The order of preparation: singletons with a lower number are prepared first.</summary>
    int PrepareDestroyPriority { get; }

    /// <summary>Whether the singleton stays when the game restarts without closing the program.</summary>
    bool IsIgnoredReBootDestroy { get; }

    IWaitObject PrepareDestroy(bool isReboot);
}

/// <summary>The result of preparing or destroying singletons, for callers that wait for the end.</summary>
public sealed class PrepareDestroyRequest : AsyncResult
{
    /// <summary>Returns a request that has already ended, for singletons that have nothing to finish.</summary>
    public static PrepareDestroyRequest CreateFinished()
    {
        var request = new PrepareDestroyRequest();
        request.Finalized(null);
        return request;
    }
}
