using Quorlane.Client.Assets;
using Quorlane.Client.Native;

namespace Quorlane.Client.lunet;

// The bundles that models come from.
public sealed partial class SceneObjectManager
{
    int nLoadRequestCounter_;

    /// <summary>Loads a bundle for the game core, and tells it when that is done. The bundle stays until it is given back.</summary>
    /// <param name="path">What stands before the last "/" does not matter.</param>
    public void LoadRequest(string path)
    {
        string file = ConvertFileName(path);
        nLoadRequestCounter_++;
        ResourceCache.LoadBundle(file).Then(bundle =>
        {
            bundle.IncRef();
            // Whoever comes with many others need not be read in the same frame as they.
            bundle.FindObject<SceneObject>(file);
        }).Finally(() =>
        {
            nLoadRequestCounter_--;
            // Unless the player has left the game meanwhile.
            ToNativeController.Current?.MakeCommand_ModelLoadResourceCacheFinished(file);
        });
    }

    /// <summary>Until everything asked for has come, or turned out to be missing.</summary>
    public async Routine AllWait()
    {
        while (nLoadRequestCounter_ > 0) await Wait.NextFrame;
    }

    public static string ConvertFileName(string path) => path[(path.LastIndexOf('/') + 1)..];

    /// <summary>Gives back one request.</summary>
    /// <returns>Nobody needs the bundle any more.</returns>
    public bool DestroyResourceBundle(string path)
    {
        if (!ResourceCache.IsExistBundle(path) || ResourceCache.GetBundle(path) is not { RefCount: > 0 } bundle) return false;
        bundle.DecRef();
        return bundle.RefCount == 0;
    }

    /// <summary>Gives back all requests. Bundles that stay for good are left alone.</summary>
    public bool ForceDestroyResourceBundle(string path)
    {
        if (!ResourceCache.IsExistBundle(path) || ResourceCache.GetBundle(path) is not { RefCount: > 0, Resident: false } bundle) return false;
        while (bundle.RefCount > 0) bundle.DecRef();
        return true;
    }

    /// <summary>Lets go of everything that nobody needs any more.</summary>
    public void CleanupDestroyResourceSceneObject() => ResourceCache.ReleaseAll(0);
}
