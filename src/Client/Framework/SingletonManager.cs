namespace Quorlane.Client.Framework;

/// <summary>The parent object of all framework singletons. It destroys them in the right order.</summary>
public sealed class SingletonManager : GameBehaviour
{
    public const string ObjName = nameof(SingletonManager);

    internal static void Adopt(SceneObject singleton)
    {
        if (singleton.Parent?.Name != ObjName) singleton.SetParent(Scenes.FindObject(ObjName) ?? Create(), keepWorld: false);
    }

    /// <summary>Destroys all singletons, or none of them if one is not ready for it.</summary>
    /// <param name="isReboot">Whether the game only restarts. If so, this manager and some singletons are kept.</param>
    public IWaitObject DestroySingletons(bool isReboot)
    {
        var request = new PrepareDestroyRequest();
        Run(Destroy(isReboot, request));
        return request;
    }

    async Routine Destroy(bool isReboot, PrepareDestroyRequest request)
    {
        try
        {
            // Wait until singletons that were just created have started.
            await Wait.Frames(2);
            var singletons = FindSingletons();
            IDestroyPrepareable[] preparables = [.. singletons.OfType<IDestroyPrepareable>().OrderBy(singleton => singleton.PrepareDestroyPriority)];
            var problem = await Prepare(preparables, isReboot);
            if (problem == null) DestroyPrepared(singletons, preparables, isReboot);
            request.Finalized(problem);
        }
        catch (Exception error)
        {
            request.Finalized(new SimpleErrorObject(error));
            throw;
        }
    }

    GameBehaviour[] FindSingletons()
    {
        var activeObjects = Object.Children.Where(child => child.ActiveInTree);
        // OfType leaves out null, for objects without a singleton.
        return [.. activeObjects.Select(child => child.Get<GameBehaviour>()).OfType<GameBehaviour>()];
    }

    /// <summary>Prepares singletons for their destruction. Returns why one of them refuses it; null if none does.</summary>
    static async Routine<IErrorObject?> Prepare(IDestroyPrepareable[] preparables, bool isReboot)
    {
        foreach (var singleton in preparables)
        {
            var preparation = singleton.PrepareDestroy(isReboot);
            await Wait.For(() => preparation.IsDone);
            if (!preparation.IsSuccess) return preparation.ErrorObj ?? new SimpleErrorObject(singleton.GetType().Name, "It cannot be destroyed now.");
        }
        return null;
    }

    /// <summary>Destroys the singletons: first those that needed no preparation, and then the others in the order of their preparation.</summary>
    void DestroyPrepared(GameBehaviour[] singletons, IDestroyPrepareable[] preparables, bool isReboot)
    {
        // First destroy all singletons that do not implement IDestroyPrepareable.
        foreach (var singleton in singletons)
            if (singleton is not IDestroyPrepareable) singleton.Object.Destroy();
        foreach (var singleton in preparables)
        {
            bool survivesReboot = singleton.IsIgnoredReBootDestroy;
            bool isKept = isReboot && survivesReboot;
            if (!isKept) ((GameBehaviour)singleton).Object.Destroy();
        }
        if (!isReboot) Object.Destroy();
    }

    static SceneObject Create()
    {
        var manager = new SceneObject(ObjName);
        manager.Add<SingletonManager>();
        manager.KeepAcrossScenes();
        return manager;
    }
}
