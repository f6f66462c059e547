using System.Numerics;

namespace Quorlane.Engine;

/// <summary>The root of an interface. A canvas inside another one is placed by it, but has a drawing order of its own.</summary>
public sealed class Canvas : Component, IPainted
{
    static readonly List<Canvas> running = [];

    public int Order { get; set; } = 1000;
    public RenderTarget? Target { get; set; }
    /// <summary>Whether the canvas hides everything that is drawn before it. The game then skips what is hidden.</summary>
    [NotAuthored] public bool CoversScreen { get; set; }

    /// <summary>Whether the canvas fills the area for developer tools, to the right of the game's picture.</summary>
    public bool Beside { get; set; }

    /// <summary>Whether the canvas is not inside another canvas.</summary>
    bool IsRoot => Object.Parent?.GetAbove<Canvas>() == null;

    /// <summary>The area that the canvas fills, in virtual units.</summary>
    ScreenArea Area
    {
        get
        {
            if (Target != null) return new(Vector2.Zero, new(Target.Width, Target.Height));
            return Beside ? Screen.Side : Screen.Picture;
        }
    }

    /// <summary>Returns the topmost object at a point of the screen that takes touches; null if there is none.</summary>
    /// <param name="point">The point in virtual units from the centre of the game's picture.</param>
    public static SceneObject? Hit(Vector2 point)
    {
        foreach (var canvas in running.Where(c => c.Target == null).OrderByDescending(c => c.Order))
            if (InterfaceHits.Find(canvas.Object, point) is { } found) return found;
        return null;
    }

    /// <summary>Returns the topmost object of this canvas at a point, even if another canvas covers it; null if there is none.</summary>
    public SceneObject? At(Vector2 point) => InterfaceHits.Find(Object, point);

    /// <summary>Places all objects in rows, columns and grids, and gives objects the sizes that they need. Draws nothing.</summary>
    public void Arrange()
    {
        FitScreen();
        InterfaceTree.Arrange(Object);
    }

    /// <summary>Arranges the objects of all canvases. Needed even if nothing is drawn, because touches depend on their positions.</summary>
    internal static void ArrangeAll()
    {
        // Leave out canvases inside others, because they are arranged together with the outer one.
        foreach (var canvas in running)
            if (canvas.IsRoot) canvas.Arrange();
    }

    public void Paint()
    {
        UiBatcher.Shared.Draw(Object, Area, Target);
    }

    protected override void OnEnable()
    {
        // Of two canvases with the same order, the newer one is on top. So Hit must find it first.
        running.Insert(0, this);
        Painter.Add(this);
        FitScreen();
    }

    protected override void OnDisable()
    {
        running.Remove(this);
        Painter.Remove(this);
    }

    private protected override void OnAttach() => Object.GetOrAddRect();

    /// <summary>Gives the canvas the size of the area that it fills.</summary>
    void FitScreen()
    {
        if (!IsRoot) return;
        Object.Rect!.SizeOffset = Area.Size;
        if (Beside) Object.Rect.AnchoredPosition = Area.Middle;
    }
}

/// <summary>Shared functions for going through the objects of an interface. Drawing, touches and layout use them.</summary>
static class InterfaceTree
{
    public static bool IsShown(SceneObject target) => target is { ActiveInTree: true, IsAlive: true, Rect: not null };

    /// <summary>Returns whether the object has a canvas of its own. A canvas inside another one is drawn separately.</summary>
    public static bool IsCanvas(SceneObject target) => target.Get<Canvas>() is { IsRunning: true };

    /// <summary>Calculates the sizes and positions of an object and of all objects below it.</summary>
    public static void Arrange(SceneObject target)
    {
        var rect = target.Rect!;
        // Do not change the size of the object if a row, column or grid around it does so.
        bool isPlacedByParent = target.Parent?.Rect?.Arranger is { IsRunning: true };
        if (!isPlacedByParent) rect.Fit?.Apply();
        if (rect.Arranger is { IsRunning: true } arranger) arranger.Arrange();
        var children = target.Children;
        for (int i = 0; i < children.Count; i++)
            if (IsShown(children[i])) Arrange(children[i]);
    }
}

/// <summary>Finds the topmost object under a point.</summary>
static class InterfaceHits
{
    /// <summary>Returns the topmost object that takes touches at a point, within the given object; null if there is none.</summary>
    public static SceneObject? Find(SceneObject root, Vector2 point)
    {
        bool isReachable = InterfaceTree.IsShown(root) && TakesHits(root.Parent);
        return isReachable ? FindIn(root, point, true) : null;
    }

    /// <param name="takesHits">Whether touches can reach the object. This is false if an <see cref="AlphaGroup"/> on one of its parents blocks them.</param>
    static SceneObject? FindIn(SceneObject current, Vector2 point, bool takesHits)
    {
        var rect = current.Rect!;
        if (rect.Group is { IsRunning: true } group) takesHits = GroupTakesHits(group, point, takesHits);
        bool isInside = Contains(current, point);
        if (!isInside && rect.Clip is { IsRunning: true }) return null;
        // The last child is on top, so ask it first.
        for (int i = current.Children.Count - 1; i >= 0; i--)
        {
            var child = current.Children[i];
            if (!InterfaceTree.IsShown(child) || InterfaceTree.IsCanvas(child)) continue;
            if (FindIn(child, point, takesHits) is { } found) return found;
        }
        if (!isInside || !takesHits || rect.Graphic is not { IsRunning: true, TakesHits: true } graphic) return null;
        bool isHit = !graphic.IsRound || rect.ContainsRound(LocalOf(current, point));
        return isHit ? current : null;
    }

    static bool GroupTakesHits(AlphaGroup group, Vector2 point, bool parentsTakeHits)
    {
        if (!group.TakesHits) return false;
        if (!parentsTakeHits && !group.IgnoresParents) return false;
        return group.LetsThrough?.Invoke(point) != true;
    }

    /// <summary>Returns whether a point of the canvas is inside the object's rectangle.</summary>
    static bool Contains(SceneObject current, Vector2 point)
    {
        if (current.WorldScale is { X: 0 } or { Y: 0 }) return false;
        return current.Rect!.Contains(LocalOf(current, point));
    }

    /// <summary>Converts a point of the canvas into the object's own space.</summary>
    static Vector2 LocalOf(SceneObject current, Vector2 point)
    {
        var local = current.FromWorld(new(point, 0));
        return new(local.X, local.Y);
    }

    /// <summary>Returns whether touches can reach the children of an object. An <see cref="AlphaGroup"/> on it or on its parents can block them.</summary>
    static bool TakesHits(SceneObject? parent)
    {
        for (; parent != null; parent = parent.Parent)
            if (parent.Rect?.Group is { IsRunning: true, TakesHits: false }) return false;
        return true;
    }
}
