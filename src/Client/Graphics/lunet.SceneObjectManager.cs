using System.Numerics;
using Quorlane.Client.Shell;

namespace Quorlane.Client.lunet;

/// <summary>Knows every 3D object of the game by its number, and brings all of them forward once a frame.</summary>
[Pending]
public sealed class SceneObjectManager : Singleton<SceneObjectManager>
{
    public void InitailizeForGameMainMode() { }
    public void FinalizeForGameMainMode() { }
    public void Update() { }
    public void LateUpdate() { }
    public void AllDestroyObject() { }
    public void ClearModelResourceInfo() { }

    /// <summary>Shows or hides everything at once.</summary>
    public void SetRootVisible(bool visible) { }

    /// <summary>Objects far from here are not drawn.</summary>
    public void SetDistanceCullingTarget(Vector3 target) { }
}
