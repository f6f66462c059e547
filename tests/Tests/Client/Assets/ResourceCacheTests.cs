/*
 * Checks how ResourceCache names, loads, counts, releases and rents the objects it takes from
 * bundles. xUnit constructs the class anew for every test case, so the constructor gives each data
 * row a reset game loop and a new cache. Loads return promises that move on while frames run, so
 * tests pass them through Wait or Settle before reading results. Once a bundle is in, LoadSync and
 * Rent are called directly.
 */
using Quorlane.Client.Assets;
using Quorlane.Client.Ui;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class ResourceCacheTests
{
    /// <summary>
    /// Counts the OnUnrent calls that reach a component, so the rental test can see that handing
    /// back an object notifies what is attached to it.
    /// </summary>
    sealed class Row : Component, ResourceCache.IRentBehaviour
    {
        public int Returns { get; private set; }
        public void OnUnrent() => Returns++;
    }

    public ResourceCacheTests()
    {
        GameLoop.Reset();
        UiSetup.Prepare();
        ResourceCache.CreateInstance(true);
    }

    /// <summary>
    /// The first path segment is the bundle and the last is the object, so "menu" drops out of
    /// "ui/menu/Title". A name without a slash serves as both.
    /// </summary>
    [Theory]
    [InlineData("ui/menu/Title", "ui", "Title")]
    [InlineData("Title", "Title", "Title")]
    public void Names_are_bundle_and_object(string name, string bundle, string obj) => Assert.Equal((bundle, obj), ResourceCache.SplitResourceName(name));

    /// <summary>
    /// The first two rows expect one hash, so neither letter case nor '.' against '_' changes the
    /// result.
    /// </summary>
    [Theory]
    [InlineData("abc.ab", "00025559e3381e06")]
    [InlineData("ABC_ab", "00025559e3381e06")]
    [InlineData("dependency.txt", "10971595c2d5f00e")]
    [InlineData("", "0000000000000000")]
    public void Downloaded_files_have_names_of_their_own(string path, string name) => Assert.Equal(name, ResourceCache.GetStringHash(path));

    [Fact]
    public void What_a_scene_has_prepared_takes_the_place_of_a_template()
    {
        var container = new SceneObject("container");
        var prepared = new SceneObject("Note", container);
        var preloader = container.Add<ResourceCachePreloader>();
        preloader.AssetBundleName = "system";
        preloader.Container = container;
        preloader.Preload();
        // The bundle has to be loaded too, because the last assertion needs its template once the
        // prepared object is gone.
        Settle(ResourceCache.LoadBundle("system"));
        Assert.Same(prepared, ResourceCache.LoadSync<SceneObject>("System/Note"));
        // LoadSync hands out the prepared object itself, while Rent must give a different object.
        Assert.NotSame(prepared, ResourceCache.Rent("system/Note"));
        prepared.DestroyNow();
        Assert.NotNull(ResourceCache.LoadSync<SceneObject>("system/Note"));
    }

    [Fact]
    public void A_bundle_stays_as_long_as_something_made_from_it_lives()
    {
        var first = Wait(ResourceCache.Create<SceneObject>("System/Note"))!;
        var second = first.Copy();
        var bundle = ResourceCache.GetBundle("SYSTEM");
        // The created object and its copy count separately, so Copy has to add a reference as
        // well.
        Assert.Equal(2, bundle.RefCount);
        first.DestroyNow();
        ResourceCache.ReleaseAll(0);
        Assert.True(ResourceCache.IsExistBundle("system"));
        second.DestroyNow();
        // With no references left, -1 still keeps the bundle and 0 drops it.
        ResourceCache.ReleaseAll(-1);
        Assert.True(ResourceCache.IsExistBundle("system"));
        ResourceCache.ReleaseAll(0);
        Assert.False(ResourceCache.IsExistBundle("system"));
    }

    [Fact]
    public void An_owner_that_changes_what_it_shows_lets_go_of_the_bundle_before()
    {
        var owner = new SceneObject("owner");
        // Two loads for one owner make two references. Loading from another bundle for that owner
        // must give back both, which takes ui from 2 to 0 and system to 1.
        for (int i = 0; i < 2; i++) Wait(ResourceCache.LoadAndRefCountEx<Sprite>("ui/Card", owner));
        var ui = ResourceCache.GetBundle("ui");
        var system = ResourceCache.GetBundle("system");
        Assert.Equal(2, ui.RefCount);
        Wait(ResourceCache.LoadAndRefCountEx<SceneObject>("system/Note", owner));
        Assert.Equal((0, 1), (ui.RefCount, system.RefCount));
        owner.DestroyNow();
        Assert.Equal(0, system.RefCount);
    }

    [Fact]
    public void What_is_missing_still_answers()
    {
        Assert.Null(Wait(ResourceCache.Load<Sprite>("ui/NoSuchPicture")));
        Assert.Null(Wait(ResourceCache.Create<SceneObject>("nosuchbundle/Thing")));
        // Settle is used instead of Wait because this promise is expected to fail, and the test
        // reads its Error.
        var component = ResourceCache.CreateAsComponent<Canvas>("system/Note");
        Settle(component);
        Assert.IsType<InvalidDataException>(component.Error);
        Assert.Equal("Gone", ResourceCache.Rent("system/Gone").Name);
    }

    [Fact]
    public void Rented_copies_come_back_oldest_first()
    {
        Settle(ResourceCache.LoadBundle("system"));
        var a = ResourceCache.Rent("system/Note");
        var b = ResourceCache.Rent("system", "Note");
        var row = a.Add<Row>();
        ResourceCache.Unrent(a);
        ResourceCache.Unrent(b);
        Assert.Equal(1, row.Returns);
        Assert.Same(ResourceCache.Instance.Object, a.Parent);
        // The pool already holds a and b, and asking for one in advance must not change that a,
        // returned first, comes out first. It comes out inactive, so the renter has to activate
        // it.
        ResourceCache.Prerent("system/Note", 1);
        Assert.Same(a, ResourceCache.Rent("system/Note"));
        Assert.False(a.Active);

        // Only the pooled b is destroyed here; a is rented out and survives.
        ResourceCache.Instance.ClearRent();
        Assert.Equal((true, false), (a.IsAlive, b.IsAlive));
        var stranger = new SceneObject("stranger");
        // An object that the cache did not rent out is destroyed on return instead of being
        // pooled.
        ResourceCache.Unrent(stranger);
        Assert.False(stranger.IsAlive);
    }

    static T Wait<T>(Promise<T> promise)
    {
        Settle(promise);
        return promise.Value;
    }

    /// <summary>
    /// Runs up to 1000 frames and sleeps a millisecond after each, which gives work on other
    /// threads time to finish. The closing assertion turns a stuck promise into a failed test
    /// instead of an endless loop.
    /// </summary>
    static void Settle(Promise promise)
    {
        for (int i = 0; i < 1000 && !promise.IsSettled; i++)
        {
            GameLoop.Update(1 / 60f);
            Thread.Sleep(1);
        }
        Assert.True(promise.IsSettled);
    }
}
