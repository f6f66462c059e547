using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>
/// The client's answers to requests that take time, such as loading a bundle. Each caller also gives a time limit, because some answers never come.
/// </summary>
sealed class Replies
{
    /// <summary>Stands for the end of a fade, which is not among the events of the client.</summary>
    public const ToNativeCommand FadeFinished = 0;

    /// <summary>The answers that have come, but that no pause has noticed yet.</summary>
    readonly HashSet<(ToNativeCommand What, int Which)> received = [];

    public void Hear(ToNativeCommand what, int which = 0) => received.Add((what, which));

    /// <summary>Returns a pause that ends when the answer comes. Must be called before the request is sent.</summary>
    /// <param name="which">The id of the request, if several requests of this kind can run at the same time; 0 otherwise.</param>
    /// <param name="limit">The longest time to wait, in seconds.</param>
    public Pause Await(ToNativeCommand what, int which, float limit)
    {
        // Forget the answer to an older request of this kind.
        received.Remove((what, which));
        return new(limit, () => received.Remove((what, which)));
    }

    /// <summary>Called for each event of the client.</summary>
    public void Hear(ClientEvent reply)
    {
        bool beginsWithNumber = reply.What
            is MODEL__LOAD_RESOURCE_CACHE_FINISHED or DRAMA__FINISHED or CUTIN__FINISHED or CAMERA__FINISHED_ANIMATION or ANIM__PRELOAD_END or ANIM__PLAY_END;
        Hear(reply.What, beginsWithNumber ? reply.Values[0] : 0);
    }
}
