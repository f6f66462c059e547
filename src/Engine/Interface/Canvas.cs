using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// The root of an interface. It draws its object and everything below it. A canvas inside another one keeps its place there, but has its own place in
/// the drawing order.
/// </summary>
public sealed class Canvas : Component, IPainted
{
    static readonly List<Canvas> all = [];

    public int Order { get; set; } = 1000;
    public RenderTarget? Target { get; set; }
    /// <summary>Whether the canvas hides everything that is drawn before it. The game saves the time to draw that.</summary>
    [NotAuthored] public bool CoversScreen { get; set; }

    /// <summary>Whether the canvas fills the area for developer tools, to the right of the game's picture.</summary>
    public bool Beside { get; set; }

    /// <summary>Whether the canvas is not inside another canvas.</summary>
    bool IsRoot => Object.Parent?.GetAbove<Canvas>() == null;
    ScreenArea Area => Target != null ? new(Vector2.Zero, new(Target.Width, Target.Height)) : Beside ? Screen.Side : Screen.Picture;

    /// <summary>Returns the topmost object at a point of the screen that takes touches; null if there is none.</summary>
    /// <param name="at">The point in virtual units from the centre of the game's picture.</param>
    public static SceneObject? Hit(Vector2 at)
    {
        foreach (var canvas in all.Where(c => c.Target == null).OrderByDescending(c => c.Order))
            if (InterfaceHits.Find(canvas.Object, at) is { } found) return found;
        return null;
    }

    /// <summary>Returns the topmost object of this canvas at a point, even if another canvas covers it; null if there is none.</summary>
    public SceneObject? At(Vector2 at) => InterfaceHits.Find(Object, at);

    /// <summary>Places all objects in rows, columns and grids, and gives objects the sizes that they need. Draws nothing.</summary>
    public void Arrange()
    {
        FitScreen();
        InterfaceTree.Arrange(Object);
    }

    /// <summary>Places the objects of all canvases. Called in each frame, even if nothing is drawn, because touches need the right places.</summary>
    internal static void ArrangeAll()
    {
        // A canvas inside another one is arranged together with the outer one.
        foreach (var canvas in all)
            if (canvas.IsRoot) canvas.Arrange();
    }

    public void Paint()
    {
        UiBatcher.Shared.Draw(Object, Area, Target);
    }

    protected override void OnEnable()
    {
        // Of two canvases with the same order, the newer one is on top. Put it first, because Hit takes the first one that it finds.
        all.Insert(0, this);
        Painter.Add(this);
        FitScreen();
    }

    protected override void OnDisable()
    {
        all.Remove(this);
        Painter.Remove(this);
    }

    private protected override void OnAttach() => Object.NeedRect();

    /// <summary>Gives the canvas the size of the area that it fills.</summary>
    void FitScreen()
    {
        if (!IsRoot) return;
        Object.Rect!.SizeOffset = Area.Size;
        if (Beside) Object.Rect.Anchored = Area.Middle;
    }
}

/// <summary>Shared functions for going through the objects of an interface. Drawing, touches and layout use them.</summary>
static class InterfaceTree
{
    public static bool IsShown(SceneObject at) => at is { ActiveInTree: true, IsAlive: true, Rect: not null };

    /// <summary>Returns whether the object is a canvas inside another one. Such a canvas is drawn separately.</summary>
    public static bool IsOther(SceneObject at) => at.Get<Canvas>() is { IsRunning: true };

    /// <summary>Gives an object and all objects below it their sizes and places.</summary>
    public static void Arrange(SceneObject at)
    {
        var rect = at.Rect!;
        if (at.Parent?.Rect?.Arranger is not { IsRunning: true }) rect.Fit?.Apply();
        if (rect.Arranger is { IsRunning: true } arranger) arranger.Arrange();
        var children = at.Children;
        for (int i = 0; i < children.Count; i++)
            if (IsShown(children[i])) Arrange(children[i]);
    }
}

/// <summary>Finds the topmost object under a point.</summary>
static class InterfaceHits
{
    /// <summary>Returns the topmost object at a point, out of an object and everything below it; null if none takes touches there.</summary>
    public static SceneObject? Find(SceneObject root, Vector2 at) => InterfaceTree.IsShown(root) && TakesHits(root.Parent) ? FindIn(root, at, true) : null;

    static SceneObject? FindIn(SceneObject here, Vector2 at, bool taken)
    {
        var rect = here.Rect!;
        if (rect.Group is { IsRunning: true } group) taken = group.TakesHits && (taken || group.IgnoresParents) && group.Spares?.Invoke(at) != true;
        bool inside = Covers(here, at);
        if (!inside && rect.Clip is { IsRunning: true }) return null;
        for (int i = here.Children.Count - 1; i >= 0; i--)
        {
            var child = here.Children[i];
            if (InterfaceTree.IsShown(child) && !InterfaceTree.IsOther(child) && FindIn(child, at, taken) is { } found) return found;
        }
        return inside && taken && rect.Graphic is { IsRunning: true, TakesHits: true } graphic && (!graphic.IsRound || rect.ContainsRound(LocalOf(here, at))) ? here : null;
    }

    /// <summary>Returns whether a point of the canvas is inside the object's rectangle.</summary>
    static bool Covers(SceneObject here, Vector2 at)
    {
        if (here.WorldScale is { X: 0 } or { Y: 0 }) return false;
        return here.Rect!.Contains(LocalOf(here, at));
    }

    static Vector2 LocalOf(SceneObject here, Vector2 at)
    {
        var local = here.FromWorld(new(at, 0));
        return new(local.X, local.Y);
    }

    /// <summary>Returns whether the groups around a canvas let it take touches.</summary>
    static bool TakesHits(SceneObject? above)
    {
        for (; above != null; above = above.Parent)
            if (above.Rect?.Group is { IsRunning: true, TakesHits: false }) return false;
        return true;
    }
}
