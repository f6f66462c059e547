using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Hub;

namespace Quorlane.Client.PlayerData;

// One sequence of calls runs at a time, and whoever plays can touch nothing meanwhile.
public sealed partial class UiaData
{
    /// <summary>Most calls are over before anybody would read why the game waits.</summary>
    const float Patience = 0.6f;

    /// <summary>Those that run, or wait until they can.</summary>
    readonly List<Routine> sequences = [];
    EState state;
    SceneObject? barrier;

    public enum EState
    {
        /// <summary>Calls wait for the start.</summary>
        NONE,
        IDLE,
        RUN,
    }

    public bool IsLocked => state != EState.IDLE;

    /// <param name="caption">Tells the boot screen that something is restored.</param>
    /// <returns>False when somebody else has the lock.</returns>
    public bool Lock(string caption = "")
    {
        if (IsLocked) return false;
        state = EState.RUN;
        if (BootstrapBase.Instance is { } boot) boot.ShowConnecting(true, caption);
        else if (ScreenLocker.IsValid) Run(HoldBack());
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

    /// <summary>Holds touches back while the game finds its way after the player has looked away. False when a call is under way.</summary>
    public bool _LockForResume()
    {
        if (IsLocked) return false;
        state = EState.RUN;
        barrier = Connecting(GroundMain.Instance?.frameTop_ ?? Object);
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

    /// <summary>Runs the work as soon as nobody else has the lock.</summary>
    public Promise _waitUntilUnlock(Func<Routine> func)
    {
        sequences.RemoveAll(sequence => sequence.IsDone);
        sequences.Add(Run(Work()));
        return sequences[^1].AsPromise();

        async Routine Work()
        {
            while (!Lock()) await Wait.NextFrame;
            try { await func(); }
            finally { Unlock(); }
        }
    }

    /// <summary>The same for work with a result.</summary>
    public Promise<T> _waitUntilUnlock<T>(Func<Routine<T>> func)
    {
        T? result = default;
        return _waitUntilUnlock(async () => { result = await func(); }).Then(() => Promise.Resolved(result!));
    }

    /// <summary>Runs the steps one after the other under the lock. After an error that may pass, of which the player has heard, all of them run again.</summary>
    public Promise _WithRetry(params Func<Routine>[] steps) => _waitUntilUnlock(() => _Retry(steps));

    public Promise<T> _WithRetry<T>(Func<Routine<T>> step) => _waitUntilUnlock(() => _Retry(step));

    /// <summary>The same for whoever has the lock already.</summary>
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

    public static async Routine<T> _Retry<T>(Func<Routine<T>> step)
    {
        T? result = default;
        await _Retry(async () => { result = await step(); });
        return result!;
    }

    /// <param name="fetch">Fetches a page, which counts from 1, and gives the number of the next one; below 1 there is none.</param>
    /// <param name="pageLimit">After a page beyond this one, no other is fetched.</param>
    public static async Routine _GetPagedAll(Func<int, Routine<int>> fetch, int pageLimit = int.MaxValue)
    {
        for (int page = 1, fetched = 0; page > 0 && fetched <= pageLimit;)
        {
            fetched = page;
            page = await fetch(page);
        }
    }

    async Routine HoldBack()
    {
        var mine = barrier = Connecting(null);
        mine.Active = false;
        ScreenLocker.Modal(mine, ScreenLocker.Option.NONE);
        // Nobody waits while there is something to answer.
        do await Wait.RealSeconds(Patience);
        while (mine.IsAlive && !ScreenLocker.IsTop(mine));
        if (!mine.IsAlive) return;
        ScreenLocker.Close(mine);
        mine.Active = true;
        ScreenLocker.Modal(mine, ScreenLocker.Option.FULL_MODAL);
    }

    static SceneObject Connecting(SceneObject? parent) =>
        ResourceCache.LoadSync<SceneObject>("anime_loading/Anime_loading")?.Copy(parent) ?? new SceneObject("Connecting", parent);
}
