namespace Quorlane.Client.Framework;

/// <summary>The parent object of all framework singletons. It destroys them in the right order.</summary>
public sealed class SingletonManager : GameBehaviour
{
    public const string ObjName = nameof(SingletonManager);

    internal static void Adopt(SceneObject singleton)
    {
        if (singleton.Parent?.Name != ObjName) singleton.SetParent(Scenes.FindObject(ObjName) ?? Create(), keepWorld: false);
    }

    /// <summary>Gets all singletons ready for their destruction, and then destroys them. If one is not ready, all of them stay.</summary>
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
            var activeObjects = Object.Children.Where(child => child.ActiveInTree);
            // OfType leaves out null, for objects without a singleton.
            GameBehaviour[] singletons = [.. activeObjects.Select(child => child.Get<GameBehaviour>()).OfType<GameBehaviour>()];
            IDestroyPrepareable[] preparables = [.. singletons.OfType<IDestroyPrepareable>().OrderBy(singleton => singleton.PrepareDestroyPriority)];
            foreach (var singleton in preparables)
            {
                var preparation = singleton.PrepareDestroy(isReboot);
                await Wait.For(() => preparation.IsDone);
                if (preparation.IsSuccess) continue;
                request.Finalized(preparation.ErrorObj ?? new SimpleErrorObject(singleton.GetType().Name, "It cannot be destroyed now."));
                return;
            }
            DestroyPrepared(singletons, preparables, isReboot);
            request.Finalized(null);
        }
        catch (Exception error)
        {
            request.Finalized(new SimpleErrorObject(error));
            throw;
        }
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
