namespace Quorlane.Client.Shell;

public static class PromiseExtension
{
    /// <summary>Returns a promise that resolves with the same value, but some seconds of game time later.</summary>
    public static Promise<T> Delay<T>(this Promise<T> promise, float sec) => promise.Then(value => PromiseFactory.StartNew(() => value, sec));

    /// <summary>Locks the screen until the promise settles. Handlers that are added later run when it is already unlocked.</summary>
    public static TPromise WithScreenLock<TPromise>(this TPromise promise) where TPromise : Promise
    {
        promise.Finally(ScreenLocker.Hold());
        return promise;
    }

    /// <summary>Resolves when the animator has played its current state to the end once, or at once without an animator.</summary>
    public static Promise WaitForFinish(this Animator? animator)
    {
        return WaitForEnd().AsPromise();

        async Routine WaitForEnd()
        {
            while (animator.IsAlive() && animator.NormalizedTime < 1) await Wait.NextFrame;
        }
    }
}
