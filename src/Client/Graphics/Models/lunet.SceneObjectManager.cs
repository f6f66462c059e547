using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.lunet;

/// <summary>Knows every 3D object of the game by its number, and brings all of them forward once a frame.</summary>
public sealed class SceneObjectManager : Singleton<SceneObjectManager>
{
    const string RootName = "Graphics3dObjectRoot";

    readonly List<Frame> listFrame_ = [];
    readonly Dictionary<int, Frame> aNativeFrame_ = [];
    SceneObject? m_root;

    /// <summary>Everything hangs on it.</summary>
    public SceneObject Root => m_root.IsAlive() ? m_root : m_root = Scenes.FindObject(RootName) ?? new SceneObject(RootName);

    public void InitailizeForGameMainMode() => m_root = null;

    public void FinalizeForGameMainMode()
    {
        Update();
        LateUpdate();
        m_root = null;
    }

    public void Update()
    {
        foreach (var frame in listFrame_.ToArray()) frame.Update();
    }

    public void LateUpdate()
    {
        foreach (var frame in listFrame_.ToArray()) frame.LastUpdate();
    }

    /// <summary>A number that is given again belongs to the newer object, and the older one goes.</summary>
    public void Regist(Frame frame)
    {
        if (frame.NativeControlId != Frame.NATIVE_CONTROL_ID_NONE)
        {
            Frame.Destroy(aNativeFrame_.GetValueOrDefault(frame.NativeControlId));
            aNativeFrame_[frame.NativeControlId] = frame;
        }
        listFrame_.Add(frame);
    }

    public void Unregist(Frame frame)
    {
        listFrame_.Remove(frame);
        if (aNativeFrame_.GetValueOrDefault(frame.NativeControlId) == frame) aNativeFrame_.Remove(frame.NativeControlId);
    }

    public Frame? FindFromNativeControlId(int id) => aNativeFrame_.GetValueOrDefault(id);

    public void AllDestroyObject()
    {
        foreach (var frame in listFrame_.ToArray()) Frame.Destroy(frame);
    }

    public void AllDestroyEffect()
    {
        foreach (var effect in listFrame_.OfType<BMEffect>().ToArray()) Frame.Destroy(effect);
    }

    /// <summary>Loads a bundle for the game core, and tells it when that is done, unless the player has left the game meanwhile.</summary>
    public void LoadRequest(string path) => ResourceCache.LoadBundle(path).Finally(() =>
    {
        if (ToNativeController.IsValid) ToNativeController.Instance.MakeCommand_ModelLoadResourceCacheFinished(path);
    });

    /// <summary>Whoever still uses the bundle is not asked.</summary>
    public bool ForceDestroyResourceBundle(string path)
    {
        bool existed = ResourceCache.IsExistBundle(path);
        ResourceCache.ReleaseForce(path);
        return existed;
    }

    [Pending] public void CleanupDestroyResourceSceneObject() { }
    [Pending] public void CleanupDestroyResourceAnimationClip() { }
    [Pending] public void ClearModelResourceInfo() { }

    /// <summary>Shows or hides everything at once.</summary>
    public void SetRootVisible(bool visible) => Root.Active = visible;

    /// <summary>Gives all figures a plain round shadow, or takes it from them.</summary>
    [Pending] public void SetAllCircleShadowForOption(bool on) { }

    /// <summary>Objects far from here are not drawn.</summary>
    [Pending] public void SetDistanceCullingTarget(Vector3 target) { }
}
