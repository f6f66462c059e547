using Quorlane.Client.Assets;
using Quorlane.Client.Story;

namespace Quorlane.Client.Hub;

/// <summary>A 3D scene behind screens of the hub, such as the home room. It is deleted when a screen without it opens.</summary>
public abstract class HubStage<T> : SingletonComponent<T> where T : HubStage<T>, new()
{
    /// <summary>The longest time in seconds that a screen waits for the scene to load.</summary>
    const float MaxSecondsToLoad = 10;

    /// <summary>Whether the scene has loaded. Screens wait for this.</summary>
    public abstract bool Ready { get; }

    /// <summary>Saves the camera and the view, so that the scene looks the same when the player comes back.</summary>
    public virtual void SaveState() { }
    public virtual void LoadState() { }

    /// <param name="layout">The name of the scene's layout, and of the bundle that contains it.</param>
    internal static async Routine Open(string layout, bool isBack)
    {
        if (IsValid) return;
        var bundle = await ResourceCache.LoadBundle(layout);
        CreateInstance(layout, bDontSceneChangeDelete: false);
        Instance.Add<ResourceCache.ResourceRefcountBehaviour>().targetResource = bundle;
        double timeLimit = Clock.RealNow + MaxSecondsToLoad;
        while (Current is { Ready: false } && Clock.RealNow < timeLimit)
        {
            // Do not count the time of a story scene, which takes as long as the player reads.
            if (DramaLogManager.Current is { IsDramaStarted: true }) timeLimit = Clock.RealNow + MaxSecondsToLoad;
            await Wait.NextFrame;
        }
        // The player can leave the hub during the story scene. Then stop the caller, because it needs the 3D scene.
        if (!IsValid) throw new OperationCanceledException($"{layout} has gone.");
        if (isBack) Instance.LoadState();
    }

    internal static async Routine Close()
    {
        if (!IsValid) return;
        Instance.SaveState();
        DeleteInstance(destroy: true);
        await Wait.NextFrame;
    }
}
