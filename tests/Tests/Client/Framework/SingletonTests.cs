/*
 * Checks how singleton components are created, prepared for destruction and destroyed under their
 * manager. The nested singletons write to the static events list when they prepare and when they
 * end, so the order of a shutdown can be read from it as text. First and Second take their wait
 * object from the static preparation delegate, which a test sets to a slow, failing or throwing
 * one before it asks the manager to destroy. MakeAll creates the three singletons and empties the
 * list, so it comes before that request.
 */
using Quorlane.Client.Framework;
using Quorlane.Engine;

namespace Quorlane.Tests.Framework;

public class SingletonTests : EngineTest
{
    abstract class Service<T> : Singleton<T> where T : Service<T>, new()
    {
        protected override void OnDestroy()
        {
            base.OnDestroy();
            events.Add($"{typeof(T).Name} ends");
        }
    }

    sealed class Plain : Service<Plain>;

    sealed class First : Service<First>, IDestroyPrepareable
    {
        public int PrepareDestroyPriority => 1;
        public bool IsIgnoredReBootDestroy => false;
        public IWaitObject PrepareDestroy(bool isReboot) => Prepare(this);
    }

    sealed class Second : Service<Second>, IDestroyPrepareable
    {
        public int PrepareDestroyPriority => 2;
        public bool IsIgnoredReBootDestroy => true;
        public IWaitObject PrepareDestroy(bool isReboot) => Prepare(this);
    }

    /// <summary>
    /// Wrong names Right as its type argument instead of itself. This compiles, so the mistake can
    /// only be reported at run time.
    /// </summary>
    class Right : Singleton<Right>;
    sealed class Wrong : Singleton<Right>;

    static readonly List<string> events = [];
    static Func<IWaitObject> preparation = PrepareDestroyRequest.CreateFinished;

    static IWaitObject Prepare(object who)
    {
        events.Add($"{who.GetType().Name} prepares");
        return preparation();
    }

    static SingletonManager MakeAll()
    {
        // Reading Instance creates the component. The order here, Second, Plain, First, is neither
        // the expected order of preparing nor that of ending, so a test cannot pass by following
        // creation order.
        _ = Second.Instance;
        _ = Plain.Instance;
        _ = First.Instance;
        events.Clear();
        return Scenes.FindComponent<SingletonManager>()!;
    }

    [Theory]
    [InlineData(false, "First prepares, Second prepares, Plain ends, First ends, Second ends")]
    [InlineData(true, "First prepares, Second prepares, Plain ends, First ends")]
    public void Singletons_prepare_in_their_order_and_end_together(bool isReboot, string order)
    {
        var manager = MakeAll();
        // Both preparing singletons get this same unfinished object. While it is open, Second must
        // not be asked; once it is finished, Second's wait is over at once too.
        var slow = new AsyncResult();
        preparation = () => slow;
        var request = manager.DestroySingletons(isReboot);
        Frames(5);
        Assert.Equal("First prepares", Assert.Single(events));
        slow.Finalized(null);
        Frames(3);
        Assert.Equal(order, string.Join(", ", events));
        // Second ignores a destruction for a reboot, so with isReboot it survives together with
        // the manager; otherwise both are gone.
        Assert.Equal((true, isReboot, isReboot), (request.IsSuccess, manager.IsAlive, Second.IsInstanceExist));
    }

    sealed record Failure(IErrorObject? ErrorObj) : IWaitObject
    {
        public bool IsDone => true;
        public bool IsSuccess => false;
    }

    /// <summary>
    /// The expected code is the error's own code, or the singleton's type name if there is no error
    /// object, or the message of a thrown exception.
    /// </summary>
    public static TheoryData<Func<IWaitObject>, string> Failures => new()
    {
        { () => new Failure(new SimpleErrorObject("busy", "")), "busy" },
        { () => new Failure(null), "First" },
        { () => throw new FormatException("bad"), "bad" },
    };

    [Theory]
    [MemberData(nameof(Failures))]
    public void All_stay_when_one_cannot_prepare(Func<IWaitObject> failure, string error)
    {
        var manager = MakeAll();
        preparation = failure;
        var request = manager.DestroySingletons(false);
        Frames(6);
        Assert.Equal((true, false, error), (request.IsDone, request.IsSuccess, request.ErrorObj?.ErrorCode));
        Assert.Equal("First prepares", Assert.Single(events));
        Assert.True(manager.IsAlive);
        TakeErrors();
    }

    [Fact]
    public void There_is_one_of_each_below_the_manager()
    {
        var mine = new SceneObject("mine").Add<Plain>();
        Assert.Equal("SingletonManager/mine", mine.Object.Path);
        Assert.Same(Scenes.Persistent, mine.Object.Scene);
        var other = new SceneObject("other").Add<Plain>();
        Assert.Equal((true, false), (Plain.Instance == mine, other.IsAlive));

        bool heard = false;
        mine.DestroyEvent += gone => heard = gone == mine;
        mine.Object.DestroyNow();
        Assert.Equal((true, false), (heard, Plain.IsInstanceExist));
        Assert.Equal("SingletonManager/Plain", Plain.Instance.Object.Path);
    }

    [Fact]
    public void Mistakes_in_making_a_singleton_are_told()
    {
        new SceneObject("a").Add<Wrong>();
        Assert.Contains("WrongはSingleton<T>を不正な形で継承しています", Assert.Single(TakeErrors()));
        // The object stays inactive until it has both components, so the check on waking sees the
        // Image beside the singleton.
        var crowded = new SceneObject("crowded") { Active = false };
        crowded.Add<Plain>();
        crowded.Add<Image>();
        crowded.Active = true;
        Assert.Contains("crowdedにQuorlane.Tests.Framework.SingletonTests+Plain以外のコンポーネントがアタッチされています", Assert.Single(TakeErrors()));
    }
}
