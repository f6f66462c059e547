/*
 * Connects the game core's model commands to the scene objects they act on. NativeController
 * gathers the Receivers lists, looks up the command words it reads from its buffer and runs the
 * matching entry with the decoded parameters. The entries that change a model find it by its id in
 * the core through Find or FindOrWarn, so the command that creates a model has to come before
 * those that change it. Where that lookup gives null, the change is dropped. No state is kept
 * here; the objects are looked up again in SceneObjectManager for every command.
 */
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.lunet.graphics;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Carries out the game core's commands that create, remove or change models.</summary>
static class ModelCommands
{
    /// <summary>
    /// NativeController puts these entries into a dictionary keyed by command id, so a second entry
    /// for the same command would throw there. The entries with an empty body must stay, because a
    /// command without an entry is reported as unknown. The type argument decides which models
    /// accept a command: Find passes over a model of another type silently, while FindOrWarn logs
    /// it.
    /// </summary>
    public static IEnumerable<Receiver> Receivers =>
    [
        DESTROY_MODEL.To(id => Frame.Destroy(SceneObjectManager.Instance.FindFromNativeControlId(id))),
        CREATE_MODEL.To(CreateModel),
        MODEL__LOAD_CHACHE_RESOURCE.To((_, path, _) => SceneObjectManager.Instance.LoadRequest(path)),
        MODEL__DESTROY_CHACHE_RESOURCE.To(path => SceneObjectManager.Instance.ForceDestroyResourceBundle(path)),
        MODEL__CLEAR_BANDLE_CHACHE_OBJECT.To(ClearBundle),
        MODEL__LOAD_RESIDENT_RESOURCE.To(() => { }),
        MODEL__ALLCLEAR_RESIDENT_RESOURCE.To(() => { }),
        MODEL__CLEANUP_RESOURCE.To(() => SceneObjectManager.Instance.CleanupDestroyResourceSceneObject()),

        MODEL__SET_VISIBLE.To((id, visible) => FindOrWarn<ModelBase>(id, "MODEL__SET_VISIBLE")?.SetVisible(visible, false)),
        MODEL__SET_POSITION.To((id, at) => FindOrWarn<ModelBase>(id, "MODE__SETPOSITION")?.SetPosition(at.X, at.Y, at.Z)),
        MODEL__SET_ROTATE.To((id, angles) => FindOrWarn<ModelBase>(id, "MODEL__SET_ROTATE")?.SetRotate(angles.X, angles.Y, angles.Z)),
        MODEL__SET_SCALE.To((id, scale) => FindOrWarn<ModelBase>(id, "MODEL__SET_SCALE")?.SetScale(scale.X, scale.Y, scale.Z)),
        MODEL__SET_COLOR.To((id, color) =>
            FindOrWarn<ModelBase>(id, "MODEL__SET_COLOR")?.SetMaterialBaseColor(color.X, color.Y, color.Z, color.W, false)),
        MODEL__SET_ADD_COLOR.To((id, color) => Find<NormalModel>(id)?.SetAddColor(Color.FromVector(color))),
        MODEL__SET_OVERLAY_COLOR.To((id, color) => Find<NormalModel>(id)?.SetOverlayMaterialConditionColor(Color.FromVector(color))),
        MODEL__DAMAGE_FLASHING.To(id => Find<NormalModel>(id)?.RequestDamageFlashing()),
        MODEL__SET_GHOST.To((id, ghost) => Find<NormalModel>(id)?.SetGhostBlend(ghost)),
        MODEL__SET_ACQUIRED_MODE.To((id, enable) =>
            (SceneObjectManager.Instance.FindFromNativeControlId(id) as IModelAcquiredMode)?.SetAcquiredMode(enable)),
        MODEL__CHANGE_CIRCLE_SHADOW.To((id, marker, x, y) => FindOrWarn<NormalModel>(id, "MODEL__CHANGE_CIRCLE_SHADOW")?.ChangeMarker(marker, x, y)),
        MODEL__CHANGE_CIRCLE_SHADOW_VISIBLE.To((id, visible) =>
            FindOrWarn<NormalModel>(id, "MODEL__CHANGE_CIRCLE_SHADOW_VISIBLE")?.SetMarkerVisible(visible)),
        MODEL__SET_IGNORE_DEPENDENT_SPOT_SETTING.To(id => Find<NormalModel>(id)?.SetSpotDependent(NormalModel.SpotDependentType.NONE)),
        MODEL__RETURN_DEPENDENT_SPOT_SETTING.To(id => Find<NormalModel>(id)?.ReturnSpotDependent()),

        MODEL__ADD_EQUIP.To((id, look) => Find<CharacterModel>(id)?.SetEquip(look)),
        MODEL__REMOVE_EQUIP.To((id, look) => Find<CharacterModel>(id)?.ClearEquip(look, true)),
        MODEL__ADD_MANPU.To((id, look) => Find<CharacterModel>(id)?.AddManpu(look)),
        MODEL__REMOVE_MANPU.To((id, look) => Find<CharacterModel>(id)?.RemoveManpu(look)),
        MODEL__SET_VISIBLE_MANPU.To((id, visible) => Find<CharacterModel>(id)?.SetManpuVisible(visible)),
        MODEL__SETUP_NULL_POINT.To((id, head, mouth, right, left) =>
        {
            // Without a character of this id, all four offsets are dropped together.
            if (Find<CharacterModel>(id) is not { } character) return;
            // The core measures the Z position of the head in the opposite direction.
            character.SetNullPointOffstHead(head.X, head.Y, -head.Z);
            // Unlike the head, the mouth and the hands keep the sign of Z: (0, 1, 2) stays (0, 1,
            // 2) here, but becomes (0, 1, -2) for the head.
            character.SetNullPointOffstMouth(mouth.X, mouth.Y, mouth.Z);
            character.SetNullPointOffstRightHand(right.X, right.Y, right.Z);
            character.SetNullPointOffstLeftHand(left.X, left.Y, left.Z);
        }),
        CHARACTER__REQUEST_CALC_BODY_POINT.To(id =>
        {
            // The result goes back to the core as a command of its own. If the id belongs to no
            // CharacterModel, no answer is sent.
            if (Find<CharacterModel>(id) is { } character) ToNativeController.Instance.MakeCommand_CharacterCalcBodyPoint(character);
        }),
        CHARACTER__SET_ZOMBI.To((id, enable) => Find<CharacterModel>(id)?.SetZombi(enable)),
        CHARACTER__SET_SPOT_JUDGE_POSITION.To((id, at) => Find<CharacterModel>(id)?.SetSpotJudgePosition(at)),
    ];

    /// <summary>Returns the object with this id in the game core; null if there is none, or if it has another type.</summary>
    public static T? Find<T>(int id) where T : Frame => SceneObjectManager.Instance.FindFromNativeControlId(id) as T;

    /// <summary>
    /// Works like Find, but logs a warning when the result is null, whether the id is unknown or
    /// the object has another type. The command text serves only for that message, and callers must
    /// still handle null.
    /// </summary>
    public static T? FindOrWarn<T>(int id, string command) where T : Frame
    {
        var found = Find<T>(id);
        if (found == null) DebugSystem.Warning($"Warning {command} controlId : {id}");
        return found;
    }

    /// <summary>
    /// The kind picks the factory and decides which parameters count: symbol and path are used only
    /// for items and traps, marker and creature only for characters. For example, a gimmick is made
    /// from id and look alone, and the other values are ignored.
    /// </summary>
    static void CreateModel(int id, uint look, string symbol, string path, int kind, int marker, int creature)
    {
        switch (kind)
        {
            case ModelKind.Character:
                CharacterModel.CreateFromNative(id, creature, look, (NormalModel.MarkerType)marker, CharacterModel.BuildMode.DUNGEON);
                break;
            case ModelKind.Gimmick: GimmickModel.CreateDungeonGimmick(id, look); break;
            // Items and traps share one class and differ only in the category text passed here.
            case ModelKind.Item: ItemModel.CreateFromNative(id, symbol, "item", path); break;
            case ModelKind.Trap: ItemModel.CreateFromNative(id, symbol, "trap", path); break;
            case ModelKind.Map: MapModel.CreateFromNative(id, look); break;
            case ModelKind.RandomMap: RandomMapModel.CreateFromNative(id, look); break;
            // An unknown kind creates nothing, so later commands for this id will not find a model
            // from this call.
            default: DebugSystem.EngineAssert(false, $"There are no models of kind {kind}."); break;
        }
    }

    static void ClearBundle(string name)
    {
        // The lower-case name is used for both the check and the lookup. The invariant form keeps
        // the result the same under every system language; Turkish rules, for instance, would turn
        // "I" into a dotless letter.
        name = name.ToLowerInvariant();
        // A bundle that is not in the cache is passed over, so clearing it is not an error.
        if (ResourceCache.IsExistBundle(name)) ResourceCache.GetBundle(name).ClearCache();
    }
}
