/*
 * Creates effects under ids that the core chooses, and finds them again by these ids for each
 * later command. If no effect is found, the commands that change one do nothing. Scale and
 * visibility also leave effects at the camera alone, while position and rotation commands still
 * reach them.
 */
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;
using static Quorlane.Client.lunet.ModelCommands;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Carries out the game core's commands for visual effects.</summary>
static class EffectCommands
{
    /// <summary>
    /// A new effect gets only a yaw, with 0 for the other two angles, and starts at once. A single
    /// scale applies to all three axes, and rotations arrive in degrees.
    /// </summary>
    public static IEnumerable<Receiver> Receivers =>
    [
        EFFECT__CREATE.To((id, look, at, yaw) => BMEffect.CreateFromNative(id, look, at, new(0, yaw, 0)).StartEffect()),
        EFFECT__DESTROY.To(id => Frame.Destroy(SceneObjectManager.Instance.FindFromNativeControlId(id))),
        EFFECT__SET_POSITION.To((id, at) => Find<BMEffect>(id)?.SetPosition(at.X, at.Y, at.Z)),
        EFFECT__SET_OFFSET_POSITION.To((id, at) => Find<BMEffect>(id)?.SetNativeLocalPosition(at.X, at.Y, at.Z)),
        EFFECT__SET_SCALE.To((id, scale) => FindUnlessAtCamera(id)?.SetNativeLocalScale(scale, scale, scale)),
        EFFECT__SET_ROTATION.To((id, angles) => Find<BMEffect>(id)?.SetRotation(Turn.Degrees(angles))),
        EFFECT__ROTATE.To((id, angles) => Find<BMEffect>(id)?.Rotate(Turn.Degrees(angles))),
        EFFECT__SET_VISIBLE.To((id, visible) => FindUnlessAtCamera(id)?.SetVisible(visible)),
        EFFECT__SET_MASTER_MODEL.To((id, master, spot, depends) =>
        {
            if (Find<BMEffect>(id) is not { } effect) return;
            // Only the effect must exist. If the master is not found, null is passed on and the
            // spot is still set.
            effect.SetMaster(Find<NormalModel>(master));
            effect.SetEffectiveSpot(spot, depends);
        }),
        EFFECT__SET_MASTER_MODEL_ATTACH_OR_APPEAR_MODEL.To((id, master, spot, depends) =>
        {
            if (Find<BMEffect>(id) is not { } effect) return;
            // Differs from the command above in that the master is looked up as a CharacterModel
            // and goes through another method. The spot follows in the same way.
            effect.SetMasterAttachOrAppearCharacterModelForDefaultParameter(Find<CharacterModel>(master));
            effect.SetEffectiveSpot(spot, depends);
        }),
        EFFECT__REQUEST_SCRIPT_EVENT.To(BMEffect.ExecuteProductionScript),
        EFFECT__RETIRE.To(id => Find<BMEffect>(id)?.Retire()),
        EFFECT__ALL_DESTROY.To(() =>
        {
            // The effects go first, and the cache of their resources is emptied after that.
            SceneObjectManager.Instance.AllDestroyEffect();
            BMEffect.ClearResourceCache();
        }),
    ];

    /// <summary>Returns the effect with this id; null if it is attached to the camera, and so ignores the command.</summary>
    static BMEffect? FindUnlessAtCamera(int id) => Find<BMEffect>(id) is { } effect && !effect.IsCameraEffect() ? effect : null;
}
