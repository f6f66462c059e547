using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Hub;

namespace Quorlane.Client.PlayerData;

// Calls to the server. Only one sequence of calls runs at a time, and it blocks the player's touches.
public sealed partial class UiaData
{
    /// <summary>After how many seconds of waiting the screen shows a sign that the game is busy. Most calls are shorter.</summary>
    const float SecondsUntilBusySign = 0.6f;

    /// <summary>The sequences of server calls that are running or waiting for the lock. Only one sequence has the lock at a time.</summary>
    readonly List<Routine> callSequences = [];
    EState state;
    SceneObject? barrier;

    public enum EState
    {
        /// <summary>This component has not started yet, so all calls wait.</summary>
        NONE,
        IDLE,
        RUN,
    }

    public bool IsLocked => state != EState.IDLE;

    /// <summary>Takes the lock for server calls, and blocks the player's touches.</summary>
    /// <param name="caption">A text for the title screen that explains the delay.</param>
    /// <returns>False if another sequence of server calls has the lock.</returns>
    public bool Lock(string caption = "")
    {
        if (IsLocked) return false;
        state = EState.RUN;
        if (BootstrapBase.Instance is { } boot) boot.ShowConnecting(true, caption);
        else if (ScreenLocker.IsValid) Run(BlockTouches());
        return true;
    }

    public void Unlock()
    {
        if (state != EState.RUN) return;
        state = EState.IDLE;
        BootstrapBase.Instance?.ShowConnecting(false, "");
        if (barrier.IsAlive() && ScreenLocker.IsValid) ScreenLocker.Close(barrier);
        barrier?.Destroy();
        barrier = null;
    }

    /// <summary>Takes the lock for server calls while the game updates its data after a pause. Returns false if the lock is already taken.</summary>
    public bool _LockForResume()
    {
        if (IsLocked) return false;
        state = EState.RUN;
        barrier = CreateBusySign(GroundMain.Instance?.frameTop_ ?? Object);
        ScreenLocker.LockForTutorial();
        return true;
    }

    public void _UnlockForResume()
    {
        if (state != EState.RUN) return;
        state = EState.IDLE;
        barrier?.Destroy();
        barrier = null;
        ScreenLocker.UnlockForTutorial(0.2f);
    }

    /// <summary>Runs a sequence of server calls as soon as no other sequence is running.</summary>
    public Promise _waitUntilUnlock(Func<Routine> func)
    {
        callSequences.RemoveAll(sequence => sequence.IsDone);
        var newSequence = Run(RunWithLock());
        callSequences.Add(newSequence);
        return newSequence.AsPromise();

        // Waits for the lock for server calls, and holds it while func runs.
        async Routine RunWithLock()
        {
            while (!Lock()) await Wait.NextFrame;
            try { await func(); }
            finally { Unlock(); }
        }
    }

    /// <summary>Runs a sequence of server calls that returns a result, as soon as no other sequence is running.</summary>
    public Promise<T> _waitUntilUnlock<T>(Func<Routine<T>> func)
    {
        T? result = default;
        return _waitUntilUnlock(async () => { result = await func(); }).Then(() => Promise.Resolved(result!));
    }

    /// <summary>Runs these steps as soon as no other server calls are running. After a temporary error, all steps run again.</summary>
    public Promise _WithRetry(params Func<Routine>[] steps) => _waitUntilUnlock(() => _Retry(steps));

    /// <summary>Runs this step as soon as no other server calls are running. After a temporary error, it runs again.</summary>
    public Promise<T> _WithRetry<T>(Func<Routine<T>> step) => _waitUntilUnlock(() => _Retry(step));

    /// <summary>Runs the steps, and all of them again after a temporary error. The caller must hold the lock for server calls.</summary>
    public static async Routine _Retry(params Func<Routine>[] steps)
    {
        while (true)
        {
            try
            {
                foreach (var step in steps) await step();
                return;
            }
            catch (SkError error) when (error.IsRetriable) { }
            await Wait.NextFrame;
        }
    }

    /// <summary>Runs a step, and again after a temporary error. The caller must hold the lock for server calls.</summary>
    public static async Routine<T> _Retry<T>(Func<Routine<T>> step)
    {
        T? result = default;
        await _Retry(async () => { result = await step(); });
        return result!;
    }

    /// <summary>Requests the pages of a list one after the other.</summary>
    /// <param name="fetch">Requests the page with this number, from 1 on. Returns the number of the next page; 0 or less if there is none.</param>
    /// <param name="pageLimit">The largest number of pages after the first one.</param>
    public static async Routine _GetPagedAll(Func<int, Routine<int>> fetch, int pageLimit = int.MaxValue)
    {
        int nextPage = 1;
        int lastPage = 0;
        // The limit does not count the first page.
        while (nextPage > 0 && lastPage <= pageLimit)
        {
            lastPage = nextPage;
            nextPage = await fetch(nextPage);
        }
    }

    async Routine BlockTouches()
    {
        // Create the sign that shows that the game is busy. The sign is invisible at first.
        var ownBarrier = CreateBusySign(parent: null);
        barrier = ownBarrier;
        ownBarrier.Active = false;
        // Modal blocks all touches behind the sign, even while the sign is invisible. With the option NONE, the screen does not get darker.
        ScreenLocker.Modal(ownBarrier, ScreenLocker.Option.NONE);
        // Wait before the sign becomes visible, because most calls are short. Wait longer while a dialog covers the sign.
        do await Wait.RealSeconds(SecondsUntilBusySign);
        while (ownBarrier.IsAlive && !ScreenLocker.IsTop(ownBarrier));
        if (!ownBarrier.IsAlive) return;
        // Show the sign now, and darken the screen behind it.
        ScreenLocker.Close(ownBarrier);
        ownBarrier.Active = true;
        ScreenLocker.Modal(ownBarrier, ScreenLocker.Option.FULL_MODAL);
    }

    /// <summary>Creates the animation that shows that the game is busy.</summary>
    static SceneObject CreateBusySign(SceneObject? parent) =>
        ResourceCache.LoadSync<SceneObject>("anime_loading/Anime_loading")?.Copy(parent) ?? new SceneObject("Connecting", parent);
}
