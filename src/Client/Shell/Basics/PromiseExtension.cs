namespace Quorlane.Client.Shell;

public static class PromiseExtension
{
    /// <summary>The same value, some seconds of game time later.</summary>
    public static Promise<T> Delay<T>(this Promise<T> promise, float sec) => promise.Then(value => PromiseFactory.StartNew(() => value, sec));

    /// <summary>Locks the screen until the promise has settled, well or not. Handlers attached afterwards find it unlocked.</summary>
    public static TPromise WithScreenLock<TPromise>(this TPromise promise) where TPromise : Promise
    {
        promise.Finally(ScreenLocker.Hold());
        return promise;
    }

    /// <summary>Resolves when the animator's running state has been played once, at once when there is nothing to wait for.</summary>
    public static Promise WaitForFinish(this Animator? animator)
    {
        return Play().AsPromise();

        async Routine Play()
        {
            while (animator.IsAlive() && animator.NormalizedTime < 1) await Wait.NextFrame;
        }
    }
}
