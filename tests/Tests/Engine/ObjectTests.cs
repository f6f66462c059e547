/*
 * Checks how scene objects and their components come to life, are found, ordered, hung under other
 * parents, copied and destroyed. Where hooks matter, a Witness gets AddNote as its Tell, so each
 * hook leaves one word, and TakeNotes gives the words back joined by spaces for comparison with
 * the expected course. Frames lets the engine run, so a word noted without it comes straight from
 * the call that changed the object. Tree builds small hierarchies from text for the other tests.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class ObjectTests : EngineTest
{
    /// <summary>A component that reports each of its hooks when it runs.</summary>
    public sealed class Witness : Component, IUpdate, ILateUpdate
    {
        /// <summary>
        /// Does nothing by default, so a witness added by type alone, like the twin in the copy
        /// test, leaves no words in the notes.
        /// </summary>
        public Action<string> Tell { get; set; } = _ => { };
        public SceneObject? Friend { get; set; }
        public Witness? Twin { get; set; }
        public List<SceneObject> Friends { get; set; } = [];
        public UiEvent Event { get; set; } = new();
        /// <summary>
        /// The attribute keeps this value out of a copy: the copy test sets 5 and finds 0 in the
        /// copied component.
        /// </summary>
        [NotAuthored] public int Own { get; set; }

        public void Greet(SceneObject who) => Tell($"greet-{who.Path}");

        protected override void OnCreate() => Tell("create");
        protected override void OnEnable() => Tell("enable");
        protected override void OnStart() => Tell("start");
        protected override void OnDisable() => Tell("disable");
        protected override void OnDestroy() => Tell("destroy");
        public void Update() => Tell("update");
        public void LateUpdate() => Tell("late");
    }

    /// <summary>
    /// Each row holds a name, the steps to take and the words they must cause. Destroy and
    /// DestroyNow differ in time: after Destroy, IsAlive is false at once ("gone"), yet the
    /// component still gets update and late in the next frame before disable and destroy.
    /// DestroyNow runs disable and destroy within the call. An object that was never active gets
    /// destroy alone.
    /// </summary>
    public static TheoryData<string, Action<SceneObject, Witness>, string> Lives => new()
    {
        { "lives two frames", (o, w) => { o.Add(w); Frames(2); }, "create enable start update late update late" },
        { "waits while its object is inactive", (o, w) => { o.Active = false; o.Add(w); Frames(); o.Active = true; Frames(); }, "create enable start update late" },
        { "waits while something above is inactive", (o, w) =>
            {
                var above = new SceneObject("above") { Active = false };
                o.SetParent(above);
                o.Add(w);
                Frames();
                // No frame follows this switch, so create and enable must come from the assignment
                // itself, and start is still missing.
                above.Active = true;
            }, "create enable" },
        { "is created but not started while disabled", (o, w) => { w.Enabled = false; o.Add(w); Frames(); w.Enabled = true; Frames(); }, "create enable start update late" },
        { "starts only once", (o, w) => { o.Add(w); Frames(); o.Active = false; Frames(); o.Active = true; Frames(); },
            "create enable start update late disable enable update late" },
        { "is switched off before it starts", (o, w) => { o.Add(w); o.Active = false; Frames(); }, "create enable disable" },
        { "ends with the frame", (o, w) => { o.Add(w); Frames(); o.Destroy(); w.Tell(o.IsAlive || w.IsAlive ? "alive" : "gone"); Frames(2); },
            "create enable start update late gone update late disable destroy" },
        { "ends at once", (o, w) => { o.Add(w); o.DestroyNow(); w.Tell("after"); Frames(); }, "create enable disable destroy after" },
        { "ends without ever having been active", (o, w) => { o.Active = false; o.Add(w); o.DestroyNow(); }, "destroy" },
        { "is taken off its object", (o, w) => { o.Add(w); w.Remove(); w.Tell(o.Get<Witness>() == null ? "gone" : "there"); Frames(); }, "create enable disable destroy gone" },
        { "ends with the object above it", (o, w) => { var above = new SceneObject("above"); o.SetParent(above); o.Add(w); above.DestroyNow(); }, "create enable disable destroy" },
    };

    [Theory, MemberData(nameof(Lives))]
    public void A_component_lives(string how, Action<SceneObject, Witness> life, string expected)
    {
        life(new SceneObject("object"), new Witness { Tell = AddNote });
        // The row's name stands on both sides, so a failed comparison shows which row it was.
        Assert.Equal((how, expected), (how, TakeNotes()));
    }

    [Fact]
    public void Objects_are_found_by_name_and_path_also_through_inactive_ones()
    {
        // Tree splits only at spaces and brackets, so "b/c" is one object with a slash in its
        // name, and FindPath must cope with that.
        var root = Tree("root(a(x(deep) b/c(x)) x)");
        root.Find("a")!.Active = false;
        // Find goes down into each child before it looks at the next one, so the x under a comes
        // before the x directly under root, even though a is inactive.
        Assert.Equal("root/a/x", root.Find("x")?.Path);
        Assert.Equal("root/a/b/c/x", root.FindPath("a/b/c/x")?.Path);
        Assert.Equal("root/x", root.FindPath("x")?.Path);
        // A path must name each step: deep hangs under a/x, not directly under a.
        Assert.Null(root.FindPath("a/deep"));
        // Destroy leaves the object in place until a frame has run, but Find must skip it at once
        // and go on to the next x in depth order.
        root.FindPath("a/x")!.Destroy();
        Assert.Equal("root/a/b/c/x", root.Find("x")?.Path);
    }

    [Fact]
    public void Siblings_keep_the_order_they_are_given()
    {
        var root = Tree("root(a b c d)");
        // The back is the start of the list and the front its end: a b c d becomes c a b d, and
        // then c b d a.
        root.Find("c")!.MoveToBack();
        root.Find("a")!.MoveToFront();
        // The index counts in the list without the moved object: c d a remains, and b at 2 gives c
        // d b a.
        root.Find("b")!.SiblingIndex = 2;
        Assert.Equal("c d b a", string.Join(' ', root.Children.Select(c => c.Name)));
    }

    /// <summary>
    /// Each row prepares a parent whose transform is harder to undo. The flattened one has a scale
    /// of 0 along z, so its matrix has no inverse, and the rectangle has a pivot away from its
    /// middle.
    /// </summary>
    public static TheoryData<string, Action<SceneObject>> Parents => new()
    {
        { "moved", p => p.Position = new(10, -4, 3) },
        { "turned and scaled", p => { p.Angles = new(0, 0, 90); p.Scale = new(2, 4, 1); } },
        { "turned about all axes", p => p.Angles = new(30, 60, -20) },
        { "flattened", p => { p.Position = new(5, 5, 0); p.Scale = new(2, 2, 0); } },
        { "a rectangle", p => { p.Add<Image>().Rect.Size = new(300, 200); p.Rect!.Pivot = new(0, 1); } },
    };

    [Theory, MemberData(nameof(Parents))]
    public void An_object_keeps_its_place_in_the_world_under_another_parent(string how, Action<SceneObject> prepare)
    {
        var parent = new SceneObject(how);
        prepare(parent);
        var child = new SceneObject("child") { Position = new(7, 8, 0), Angles = new(0, 0, 15) };
        // The world place is kept by default, so the local values are recalculated against the
        // parent.
        child.SetParent(parent);
        Near(new(7, 8, 0), child.WorldPosition);
        Near(new(0, 0, 15), Turn.ToDegrees(child.WorldRotation));
        child.SetParent(null);
        Near(new(7, 8, 0), child.WorldPosition);
        // The child had no parent just before, so its local position equals its world position (7,
        // 8, 0). With keepWorld off, these local numbers stay and the world place may change.
        child.SetParent(parent, keepWorld: false);
        Near(new(7, 8, 0), child.Position);
        // The matrix was already used above, so this move shows that ToWorld follows later changes
        // of the position.
        parent.Position += new Vector3(1, 2, 0);
        Near(parent.WorldPosition, Vector3.Transform(Vector3.Zero, parent.ToWorld));
    }

    [Fact]
    public void No_object_can_hang_under_itself()
    {
        var root = Tree("root(a(b))");
        // The check must come before any change to the tree, because the path of b has to be the
        // same after the exception.
        Assert.Throws<InvalidOperationException>(() => root.SetParent(root.Find("b")));
        Assert.Equal("root/a/b", root.Find("b")!.Path);
    }

    [Fact]
    public void A_copy_refers_to_its_own_parts_and_starts_anew()
    {
        var outside = new SceneObject("outside");
        var original = Tree("original(a b)");
        var a = original.Find("a")!;
        var b = original.Find("b")!;
        var twin = b.Add<Witness>();
        // Friend, Twin and one entry of Friends point into the copied tree, while outside does
        // not. The copy must redirect the former and keep the latter.
        var witness = a.Add(new Witness { Tell = AddNote, Friend = b, Twin = twin, Friends = [a, outside], Own = 5 }) as Witness;
        witness!.Event.Bind(new(witness, typeof(Witness).GetMethod(nameof(Witness.Greet))!, b));
        // This listener is added in code and not bound, so it must not pass to the copy:
        // "listener" is missing from the notes below.
        witness.Event.Add(() => AddNote("listener"));
        Frames();
        // Clears the words of the original's first frame, so that the notes below start with the
        // copy.
        TakeNotes();

        var copy = original.Copy();
        copy.Name = "copy";
        var copied = copy.Find("a")!.Get<Witness>()!;
        Assert.Equal(copy.Find("b"), copied.Friend);
        Assert.Equal(copy.Find("b")!.Get<Witness>(), copied.Twin);
        Assert.Equal([copy.Find("a")!, outside], copied.Friends);
        Assert.Equal(0, copied.Own);
        copied.Event.Invoke();
        Frames();
        // The original has already started, so the single start belongs to the copy, while both
        // witnesses update. The bound call has turned its argument to the copy's b, hence
        // greet-copy/b.
        Assert.Equal("create enable greet-copy/b start update update late late", TakeNotes());
        // Redirecting the copy's list must not change the list of the original.
        Assert.Equal([a, outside], witness.Friends);
    }

    [Fact]
    public void A_failing_hook_does_not_stop_the_others()
    {
        var parent = new SceneObject("parent");
        parent.Add(new Witness { Tell = what => throw new InvalidOperationException(what) });
        parent.Add(new Witness { Tell = AddNote });
        Frames();
        Assert.Equal("create enable start update late", TakeNotes());
        // The five errors are create, enable, start, update and late of the first witness: a hook
        // that throws does not keep its own component from getting the later ones.
        Assert.Equal(5, TakeErrors().Length);
    }

    /// <summary>Creates a tree of objects from a text: "root(a b(c))" is a root with the children a and b, and c is a child of b.</summary>
    static SceneObject Tree(string text)
    {
        // The variable at is the object that gets new children. It is null until the first
        // bracket, which opens the root. In "root(a b(c))" the second bracket moves it to b, the
        // last child so far, and each closing bracket moves it up again.
        SceneObject? root = null, at = null;
        foreach (string word in text.Replace("(", " ( ").Replace(")", " ) ").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word == "(") at = at == null ? root : at.Children[^1];
            else if (word == ")") at = at!.Parent;
            else if (root == null) root = new SceneObject(word);
            else _ = new SceneObject(word, at);
        }
        return root!;
    }

    static void Near(Vector3 expected, Vector3 found) =>
        Assert.True(Vector3.Distance(expected, found) < 0.001f, $"Expected {expected}, found {found}.");
}
