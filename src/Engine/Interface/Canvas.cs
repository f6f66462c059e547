using System.Numerics;

namespace Quorlane.Engine;

/// <summary>The root of an interface: it and all below it is drawn together. A canvas inside another one keeps its place there but is drawn by its own order.</summary>
public sealed class Canvas : Component, IPainted
{
    static readonly List<Canvas> all = [];

    public int Order { get; set; } = 1000;
    public RenderTarget? Target { get; set; }
    [NotAuthored] public bool CoversScreen { get; set; }

    /// <summary>Fills the room at the side of the game's picture instead of the picture.</summary>
    public bool Beside { get; set; }

    bool IsRoot => Object.Parent?.GetAbove<Canvas>() == null;
    ScreenArea Area => Target != null ? new(Vector2.Zero, new(Target.Width, Target.Height)) : Beside ? Screen.Side : Screen.Picture;

    /// <summary>The top graphic at a point that takes touches, on the uppermost canvas that has one there.</summary>
    public static SceneObject? Hit(Vector2 at)
    {
        foreach (var canvas in all.Where(c => c.Target == null).OrderByDescending(c => c.Order))
            if (InterfaceHits.Find(canvas.Object, at) is { } found) return found;
        return null;
    }

    /// <summary>The top graphic of this canvas at a point, whatever lies over it.</summary>
    public SceneObject? At(Vector2 at) => InterfaceHits.Find(Object, at);

    /// <summary>Places what rows, columns and grids place, without drawing.</summary>
    public void Arrange()
    {
        FitScreen();
        InterfaceTree.Arrange(Object);
    }

    /// <summary>Once a frame, also when nothing is drawn: touches need everything in its place.</summary>
    internal static void ArrangeAll()
    {
        // Those inside another are arranged with it.
        foreach (var canvas in all)
            if (canvas.IsRoot) canvas.Arrange();
    }

    public void Paint()
    {
        UiBatcher.Shared.Draw(Object, Area, Target);
    }

    protected override void OnEnable()
    {
        // Of two canvases of one order the later one lies on top; Hit's stable sort wants it first.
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

    void FitScreen()
    {
        if (!IsRoot) return;
        Object.Rect!.SizeOffset = Area.Size;
        if (Beside) Object.Rect.Anchored = Area.Middle;
    }
}

/// <summary>Rules for walking an interface that drawing, touches and arranging share.</summary>
static class InterfaceTree
{
    public static bool IsShown(SceneObject at) => at is { ActiveInTree: true, IsAlive: true, Rect: not null };

    /// <summary>A canvas of its own inside this one; it is drawn by itself.</summary>
    public static bool IsOther(SceneObject at) => at.Get<Canvas>() is { IsRunning: true };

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

/// <summary>Finds the graphic under a point.</summary>
static class InterfaceHits
{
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

    /// <summary>For a canvas inside another: what the groups around it say.</summary>
    static bool TakesHits(SceneObject? above)
    {
        for (; above != null; above = above.Parent)
            if (above.Rect?.Group is { IsRunning: true, TakesHits: false }) return false;
        return true;
    }
}
