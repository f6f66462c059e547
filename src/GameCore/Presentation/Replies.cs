using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>What the client tells about things that take their time. Whoever waits for one also says how long at most, as some answers never come.</summary>
sealed class Replies
{
    /// <summary>A curtain is up or down. The client tells by a call of its own.</summary>
    public const ToNativeCommand Curtain = 0;

    readonly HashSet<(ToNativeCommand What, int Which)> heard = [];

    public void Hear(ToNativeCommand what, int which = 0) => heard.Add((what, which));

    /// <param name="which">The number of the one that was asked for, where there can be several.</param>
    public Pause Await(ToNativeCommand what, int which, float limit)
    {
        heard.Remove((what, which));
        return new(limit, () => heard.Remove((what, which)));
    }

    public void Hear(ClientEvent told)
    {
        bool isNumbered = told.What
            is MODEL__LOAD_RESOURCE_CACHE_FINISHED or DRAMA__FINISHED or CUTIN__FINISHED or CAMERA__FINISHED_ANIMATION or ANIM__PRELOAD_END or ANIM__PLAY_END;
        Hear(told.What, isNumbered ? told.Values[0] : 0);
    }
}
