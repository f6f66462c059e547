using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.lunet;

/// <summary>Holds all 3D objects of the game, finds them by their ids, and updates them once a frame.</summary>
public sealed partial class SceneObjectManager : Singleton<SceneObjectManager>
{
    const string RootName = "Graphics3dObjectRoot";

    readonly List<Frame> objects = [], updatedObjects = [], endedObjects = [];
    readonly Frame?[] objectsByNumber = new Frame?[Frame.NATIVE_CONTROL_ID_MAX];
    SceneObject? root;

    /// <summary>The parent of the 3D objects in the tree of scene objects.</summary>
    public SceneObject Root
    {
        get
        {
            if (!root.IsAlive()) root = Scenes.FindObject(RootName) ?? new SceneObject(RootName);
            return root;
        }
    }

    /// <summary>How many frames have been completed.</summary>
    public uint UpdateCounter { get; private set; }

    /// <summary>The point that the camera looks at. No code reads this value.</summary>
    public Vector3 DistanceCullingTarget { get; private set; }

    /// <summary>Forgets all objects when the player leaves the title. They were already destroyed together with their scenes.</summary>
    public void InitailizeForGameMainMode()
    {
        root = null;
        objects.Clear();
        endedObjects.Clear();
        Array.Clear(objectsByNumber);
    }

    public void FinalizeForGameMainMode()
    {
        Update();
        LateUpdate();
        root = null;
    }

    public void Update()
    {
        UpdateSharedColor();
        ForAll(frame => frame.Update());
        TellShadowColor();
    }

    public void LateUpdate()
    {
        ForAll(frame => frame.LastUpdate());
        DestroyAll(endedObjects);
        UpdateCounter++;
    }

    /// <summary>Adds an object. If another object already has the same id, the game core can from now on only address the new object.</summary>
    public void Register(Frame frame)
    {
        if (frame.NativeControlId is < 0 or >= Frame.NATIVE_CONTROL_ID_MAX) throw new ArgumentException($"The control id {frame.NativeControlId} is out of range.");
        objects.Add(frame);
        if (!frame.IsNativeControl) return;
        if (FindFromNativeControlId(frame.NativeControlId) != null) Log.Warning($"The control id {frame.NativeControlId} is in use already, and now names a second object.");
        objectsByNumber[frame.NativeControlId] = frame;
    }

    public void Unregister(Frame frame)
    {
        objects.Remove(frame);
        if (objectsByNumber[frame.NativeControlId] == frame) objectsByNumber[frame.NativeControlId] = null;
    }

    public Frame? FindFromNativeControlId(int id) => id is >= 0 and < Frame.NATIVE_CONTROL_ID_MAX ? objectsByNumber[id] : null;
    public void EntrySelfDestroy(Frame frame) => endedObjects.Add(frame);

    public List<T> GetObjectList<T>() where T : Frame => [.. objects.OfType<T>()];
    public List<CharacterModel> GetCharacterModelList() => GetObjectList<CharacterModel>();

    /// <summary>Returns all visible items, traps and other things on the floor.</summary>
    public IEnumerable<ModelBase> GetThings() => GetObjectList<ModelBase>().Where(model => model is ItemModel or GimmickModel && model.IsVisibled);

    public void AllDestroyObject() => DestroyAll([.. objects]);

    /// <summary>Removes all effects, except for those with a DestroyGuard.</summary>
    public void AllDestroyEffect() => DestroyAll([.. objects.Where(frame => frame is BMEffect { DestroyGuard: false })]);

    /// <summary>Shows or hides the whole 3D world.</summary>
    public void SetRootVisible(bool visible)
    {
        if (Root.Active == visible) return;
        Root.Active = visible;
        if (!visible) return;
        foreach (var character in GetCharacterModelList()) character.ReturnRootActiveForceAnimationPlay();
    }

    /// <summary>Turns simple round shadows on or off, which replace the real ones in fast graphics. Items keep their kind of shadow.</summary>
    public void SetAllCircleShadowForOption(bool on)
    {
        foreach (var model in GetObjectList<NormalModel>())
            if (!model.ShadowIgnoreOptionFlag) model.SetCircleShadow(on);
    }

    public void SetDistanceCullingTarget(Vector3 target) => DistanceCullingTarget = target;

    /// <summary>Calls a method for each object that exists now. An object for which the method fails is removed.</summary>
    void ForAll(Action<Frame> step)
    {
        updatedObjects.Clear();
        updatedObjects.AddRange(objects);
        foreach (var frame in updatedObjects)
        {
            try { step(frame); }
            catch (Exception error)
            {
                Log.Error($"{frame.GetType().Name} {frame.NativeControlId} failed and was removed", error);
                Frame.Destroy(frame);
            }
        }
    }

    static void DestroyAll(List<Frame> frames)
    {
        foreach (var frame in frames) Frame.Destroy(frame);
        frames.Clear();
    }
}
