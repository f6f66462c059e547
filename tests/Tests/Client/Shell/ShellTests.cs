/*
 * Checks a scene-bound singleton, an object pool and promises that run their work from the game
 * loop. The constructor resets the static loop before each test, since xUnit builds a new instance
 * of the class for each one. Time passes only where a test calls GameLoop.Update itself.
 */
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class ShellTests
{
    sealed class Manager : SingletonComponent<Manager>;

    public ShellTests() => GameLoop.Reset();

    [Fact]
    public void A_manager_is_the_scenes_own_or_else_a_new_one()
    {
        var brought = new SceneObject("brought").Add<Manager>();
        Assert.True(Manager.CheckAlreadyExistInstance());
        // Adopts the component found in the scene. The check before it is true because a component
        // waits to be adopted, and false afterwards.
        Manager.CreateInstance(true);
        Assert.Same(brought, Manager.Instance);
        Assert.False(Manager.CheckAlreadyExistInstance());

        Manager.DeleteInstance(destroy: false);
        Assert.True(brought.IsAlive);
        // Without this the next CreateInstance would find the living component again instead of
        // making one in the persistent scene.
        brought.Object.DestroyNow();
        Manager.CreateInstance(true);
        Assert.Same(Scenes.Persistent, Manager.Instance.Object.Scene);

        Manager.Instance.Object.DestroyNow();
        Assert.False(Manager.IsValid);
    }

    [Fact]
    public void A_pool_gives_back_what_was_released_last()
    {
        var pool = new SceneObjectPool(SceneObject.Template("row"), dontChangeParent: true);
        var a = pool.Create();
        var b = pool.Create();
        pool.Release(a);
        pool.Release(b);
        Assert.Same(b, pool.Create());
        pool.ReleaseAll(null);
        Assert.False(a.Active);
        // Both are pooled now, with b on top. A dead object must be skipped, so a comes next and
        // then a new one.
        b.DestroyNow();
        Assert.Same(a, pool.Create());
        Assert.NotSame(b, pool.Create());

        pool.Dispose();
        pool.Dispose();
        Assert.False(a.IsAlive);
        Assert.Equal("Already disposed", Assert.Throws<InvalidOperationException>(() => pool.Create()).Message);
    }

    [Fact]
    public void Work_begins_in_a_later_frame_and_always_settles()
    {
        int calls = 0;
        var now = PromiseFactory.StartNew(() => ++calls);
        var later = PromiseFactory.StartNew(() => ++calls, delay: 0.05f);
        var cancelled = PromiseFactory.StartNew(() => ++calls, cancellation: () => true);
        var failed = PromiseFactory.StartNewDeferred(_ => throw new InvalidOperationException("no"));
        Assert.Equal(0, calls);
        GameLoop.Update(1 / 60f);
        Assert.Equal((1, 1), (calls, now.Value));
        Assert.IsType<OperationCanceledException>(cancelled.Error);
        Assert.Equal("no", failed.Error?.Message);
        // The delay of 0.05 s is three frames of 1/60 s, and four have passed by the end of this
        // loop.
        for (int i = 0; i < 3; i++) GameLoop.Update(1 / 60f);
        Assert.Equal(2, later.Value);
    }
}
