using Quorlane.Client.Assets;
using Quorlane.Client.Story;

namespace Quorlane.Client.Hub;

/// <summary>A 3D scene behind the hub's screens. The hub creates it for the first screen that asks for it, and ends it with the last.</summary>
public abstract class HubStage<T> : SingletonComponent<T> where T : HubStage<T>, new()
{
    /// <summary>Seconds that a screen waits for it at most.</summary>
    const float Patience = 10;

    /// <summary>Screens wait for this.</summary>
    public abstract bool Ready { get; }

    /// <summary>Notes where the player looks, for a later way back.</summary>
    public virtual void SaveState() { }
    public virtual void LoadState() { }

    /// <param name="layout">The layout that has it; its bundle has the same name.</param>
    internal static async Routine Open(string layout, bool isBack)
    {
        if (IsValid) return;
        var bundle = await ResourceCache.LoadBundle(layout);
        CreateInstance(layout, bDontSceneChangeDelete: false);
        Instance.Add<ResourceCache.ResourceRefcountBehaviour>().targetResource = bundle;
        for (double end = Clock.RealNow + Patience; Current is { Ready: false } && Clock.RealNow < end; await Wait.NextFrame)
            // A story that comes first takes as long as the player reads.
            if (DramaLogManager.Current is { IsDramaStarted: true }) end = Clock.RealNow + Patience;
        // Whoever leaves the hub during a story takes it away, and no screen can do without.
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
