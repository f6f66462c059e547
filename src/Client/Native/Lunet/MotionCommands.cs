/*
 * Passes the game core's animation commands on to the models, which NativeController reaches
 * through the Receivers list. The animation entries accept any ModelBase and log a warning if the
 * id gives none. Shaking needs a NormalModel and is silently ignored for anything else.
 */
using Quorlane.Client.lunet.graphics;
using static Quorlane.Client.lunet.ModelCommands;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Carries out the game core's commands for the animations of models.</summary>
static class MotionCommands
{
    /// <summary>
    /// The first entry only accepts its two parameters and drops them; without it, NativeController
    /// would report the command as unknown.
    /// </summary>
    public static IEnumerable<Receiver> Receivers =>
    [
        MODEL__CREATE_ADD_EXTRA_ANIMATION.To((_, _) => { }),
        MODEL__PLAY_ANIMATION.To((id, parts) => FindOrWarn<ModelBase>(id, "MODEL__PLAY_ANIMATION")?.PlayAnimation(parts)),
        MODEL__SET_CURRENT_ANIMATION.To((id, parts, key, loop, blend) =>
            FindOrWarn<ModelBase>(id, "MODEL__SET_CURRENT_ANIMATION")?.SetCurrentAnimation(parts, key, loop, blend)),
        MODEL__CLEAR_CURRENT_ANIMATION.To((id, parts) => FindOrWarn<ModelBase>(id, "MODEL__CLEAR_CURRENT_ANIMATION")?.ClearCurrentAnimation(parts)),
        MODEL__SET_NEXT_ANIMATION.To((id, parts, key, loop, blend) =>
            FindOrWarn<ModelBase>(id, "MODEL__SET_NEXT_ANIMATION")?.SetNextAnimation(parts, key, loop, blend)),
        MODEL__CLEAR_NEXT_ANIMATION.To((id, parts) => FindOrWarn<ModelBase>(id, "MODEL__CLEAR_NEXT_ANIMATION")?.ClearNextAnimation(parts)),
        MODEL__STOP_ANIMATION.To((id, parts, _) => FindOrWarn<ModelBase>(id, "MODEL__STOP_ANIMATION")?.StopAnimation(parts)),
        MODEL__SPEED_CHANGE_ANIMATION.To((id, parts, speed) =>
            FindOrWarn<ModelBase>(id, "MODEL__SPEED_CHANGE_ANIMATION")?.ChangeSpeedAnimation(parts, speed)),
        MODEL__SET_SHAKE.To((id, width, seconds) =>
        {
            // A width of 0 means stop, and seconds is then ignored. Width 3 with 1 second starts a
            // shake, while width 0 with 1 second clears it.
            if (width != 0) Find<NormalModel>(id)?.SetEnableShake(width, seconds);
            else Find<NormalModel>(id)?.ClearShake();
        }),
    ];
}
