using Quorlane.Client.Assets;
using Quorlane.Client.Native;

namespace Quorlane.Client.lunet;

// Loads and releases the bundles that contain the models.
public sealed partial class SceneObjectManager
{
    int runningLoads;

    /// <summary>Loads a bundle, and then tells the game core that loading has ended. <see cref="DestroyResourceBundle"/> releases the bundle again.</summary>
    /// <param name="path">The path of the bundle. Only the part after the last "/" counts.</param>
    public void LoadRequest(string path)
    {
        string file = ConvertFileName(path);
        runningLoads++;
        ResourceCache.LoadBundle(file).Then(bundle =>
        {
            bundle.IncRef();
            // Read the model now. If it were only read when it appears, a frame in which many models appear would take too long.
            bundle.FindObject<SceneObject>(file);
        }).Finally(() =>
        {
            runningLoads--;
            // Tell the game core, unless the player has left the game meanwhile.
            ToNativeController.Current?.MakeCommand_ModelLoadResourceCacheFinished(file);
        });
    }

    /// <summary>Waits until all requested bundles are loaded or could not be found.</summary>
    public async Routine AllWait()
    {
        while (runningLoads > 0) await Wait.NextFrame;
    }

    public static string ConvertFileName(string path) => path[(path.LastIndexOf('/') + 1)..];

    /// <summary>Takes back one request for a bundle.</summary>
    /// <returns>Whether this was the last request, so that the bundle is no longer needed.</returns>
    public bool DestroyResourceBundle(string path)
    {
        if (!ResourceCache.IsExistBundle(path) || ResourceCache.GetBundle(path) is not { RefCount: > 0 } bundle) return false;
        bundle.DecRef();
        return bundle.RefCount == 0;
    }

    /// <summary>Takes back all requests for a bundle, unless it is marked as resident. Returns whether there were any.</summary>
    public bool ForceDestroyResourceBundle(string path)
    {
        if (!ResourceCache.IsExistBundle(path) || ResourceCache.GetBundle(path) is not { RefCount: > 0, Resident: false } bundle) return false;
        while (bundle.RefCount > 0) bundle.DecRef();
        return true;
    }

    /// <summary>Releases all bundles that are not in use.</summary>
    public void CleanupDestroyResourceSceneObject() => ResourceCache.ReleaseAll(0);
}
