using System.Diagnostics.CodeAnalysis;

namespace Quorlane.Engine;

/// <summary>A named node of the scene tree: a place in the world or on the screen, with components that make it do something.</summary>
public sealed partial class SceneObject
{
    readonly List<Component> components = [];
    bool active = true;

    /// <summary>A new live object, under a parent or at the root of the current scene. On an interface it has a rectangle.</summary>
    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        if (parent?.Rect != null) NeedRect();
        if (parent != null) SetParent(parent, keepWorld: false);
        else MoveTo(Scenes.Current);
    }

    SceneObject(string name, bool _) => Name = name;

    /// <summary>An object outside every scene. Nothing in it runs; copies of it do.</summary>
    public static SceneObject Template(string name) => new(name, true);

    public string Name { get; set; }
    public int Layer { get; set; }

    /// <summary>False from the moment it is destroyed. Ask this instead of touching a destroyed object.</summary>
    public bool IsAlive { get; private set; } = true;

    /// <summary>The object's own switch.</summary>
    public bool Active
    {
        get => active;
        set { active = value; RefreshActive(); }
    }

    /// <summary>This object and all above it are active, in a scene.</summary>
    public bool ActiveInTree { get; private set; }

    public IReadOnlyList<Component> Components => components;

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        components.Add(component);
        component.Attach(this);
        component.Refresh();
        return component;
    }

    /// <summary>The first component that is a T, or none.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The nearest T on this object or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Every T on this object and below it, parents first.</summary>
    public IEnumerable<T> GetBelow<T>(bool includeInactive = true) where T : class
    {
        foreach (var at in Tree(includeInactive))
            foreach (var component in at.components)
                if (component is T found) yield return found;
    }

    /// <summary>Ends the object with all below it. It counts as gone at once; its hooks run at the end of the frame.</summary>
    public void Destroy()
    {
        if (!IsAlive) return;
        MarkGone();
        GameLoop.Bury(this);
    }

    public void DestroyNow()
    {
        if (IsAlive) MarkGone();
        Bury();
    }

    internal void Detach(Component component) => components.Remove(component);

    internal void Bury()
    {
        if (buried) return;
        buried = true;
        foreach (var component in components.ToArray()) component.End();
        foreach (var child in children.ToArray()) child.Bury();
        Unlink();
        ActiveInTree = false;
    }
    bool buried;

    void MarkGone()
    {
        IsAlive = false;
        foreach (var child in children) child.MarkGone();
    }

    void RefreshActive()
    {
        bool now = active && IsAlive && (Parent?.ActiveInTree ?? scene != null);
        if (now == ActiveInTree) return;
        ActiveInTree = now;
        // A hook may switch the object again; that call then has done all the rest.
        for (int i = 0; i < components.Count; i++)
        {
            components[i].Refresh();
            if (ActiveInTree != now) return;
        }
        for (int i = 0; i < children.Count; i++)
        {
            children[i].RefreshActive();
            if (ActiveInTree != now) return;
        }
    }

    public override string ToString() => Path;
}

public static class Life
{
    /// <summary>There is an object, and it has not been destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this SceneObject? self) => self is { IsAlive: true };
    public static bool IsAlive([NotNullWhen(true)] this Component? self) => self is { IsAlive: true };
}
