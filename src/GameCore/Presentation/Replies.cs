using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>The client's answers to requests that take time. Most callers give a time limit, because some answers never come.</summary>
sealed class Replies
{
    /// <summary>Stands for the answer "the fade has ended". The client reports this by a method call, so the enum has no member for it.</summary>
    public const ToNativeCommand FadeFinished = 0;

    /// <summary>The answers that have arrived, but that the waiting code has not taken yet.</summary>
    readonly HashSet<(ToNativeCommand What, int Which)> received = [];

    public void Hear(ToNativeCommand what, int which = 0) => received.Add((what, which));

    /// <summary>Returns a pause that ends when the answer comes. Must be called before the request is sent.</summary>
    /// <param name="which">The id of the request if several of this kind can run at the same time; 0 otherwise.</param>
    /// <param name="limit">The longest time to wait, in seconds.</param>
    public Pause Await(ToNativeCommand what, int which, float limit)
    {
        Forget(what, which);
        return new(limit, () => TryTake(what, which));
    }

    /// <summary>Removes the answer to an older request of this kind. Must be called before a new request is sent.</summary>
    public void Forget(ToNativeCommand what, int which) => received.Remove((what, which));

    /// <summary>Returns true once after the answer has arrived.</summary>
    public bool TryTake(ToNativeCommand what, int which) => received.Remove((what, which));

    /// <summary>Called for each event of the client.</summary>
    public void Hear(ClientEvent reply)
    {
        bool beginsWithNumber = reply.What
            is MODEL__LOAD_RESOURCE_CACHE_FINISHED or DRAMA__FINISHED or CUTIN__FINISHED or CAMERA__FINISHED_ANIMATION or ANIM__PRELOAD_END or ANIM__PLAY_END;
        Hear(reply.What, beginsWithNumber ? reply.Values[0] : 0);
    }
}
