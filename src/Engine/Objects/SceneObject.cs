using System.Diagnostics.CodeAnalysis;

namespace Quorlane.Engine;

/// <summary>A named object in the tree of a scene. Its components give it abilities.</summary>
public sealed partial class SceneObject
{
    readonly List<Component> components = [];
    bool isActive = true;

    /// <summary>Creates an object below the parent, or at the root of the current scene if the parent is null.</summary>
    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        // Add a Rect if the parent has one. Objects with a Rect belong to the user interface, and so do all objects below them.
        if (parent?.Rect != null) GetOrAddRect();
        if (parent != null) SetParent(parent, keepWorld: false);
        else MoveTo(Scenes.Current);
    }

    /// <summary>Creates a template. The second parameter is not used; it only makes this constructor different from the public one.</summary>
    SceneObject(string name, bool _) => Name = name;

    /// <summary>Returns a new object that belongs to no scene, so that nothing in it runs. It serves as the source of copies.</summary>
    public static SceneObject Template(string name) => new(name, true);

    public string Name { get; set; }
    /// <summary>The id of the object's layer, from 0 to 31. Cameras and rays can be limited to some layers.</summary>
    public int Layer { get; set; }

    /// <summary>Whether the object still exists. This is false as soon as the object is destroyed. Code must not use a destroyed object.</summary>
    public bool IsAlive { get; private set; } = true;

    /// <summary>Whether the object itself is switched on. It may still be inactive, because an object above it is switched off.</summary>
    public bool Active
    {
        get => isActive;
        set { isActive = value; UpdateActive(); }
    }

    /// <summary>Whether the object is in a scene and switched on, and all objects above it are switched on too.</summary>
    public bool ActiveInTree { get; private set; }

    public IReadOnlyList<Component> Components => components;

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        components.Add(component);
        component.Attach(this);
        component.CallDueHooks();
        return component;
    }

    /// <summary>Returns the first component of type T on this object; null if there is none.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Returns the nearest component of type T, on this object or on one above it; null if there is none.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var current = this; current != null; current = current.Parent)
            if (current.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Returns all components of type T on this object and on all objects below it. Parents come before their children.</summary>
    public IEnumerable<T> GetBelow<T>(bool includeInactive = true) where T : class
    {
        foreach (var current in Tree(includeInactive))
            foreach (var component in current.components)
                if (component is T found) yield return found;
    }

    /// <summary>Destroys the object and all objects below it. Their hooks are called at the end of the frame.</summary>
    public void Destroy()
    {
        if (!IsAlive) return;
        MarkDestroyed();
        GameLoop.EndAfterFrame(this);
    }

    /// <summary>Destroys the object and all objects below it. Calls OnDisable and OnDestroy of their components before it returns.</summary>
    public void DestroyNow()
    {
        if (IsAlive) MarkDestroyed();
        End();
    }

    internal void Detach(Component component) => components.Remove(component);

    /// <summary>Ends a destroyed object: calls OnDisable and OnDestroy of its components, and removes it from its scene.</summary>
    internal void End()
    {
        if (hasEnded) return;
        hasEnded = true;
        foreach (var component in components.ToArray()) component.End();
        foreach (var child in children.ToArray()) child.End();
        Unlink();
        ActiveInTree = false;
    }
    bool hasEnded;

    void MarkDestroyed()
    {
        IsAlive = false;
        foreach (var child in children) child.MarkDestroyed();
    }

    /// <summary>Updates <see cref="ActiveInTree"/> of this object and of all objects below it, and calls the hooks that are due.</summary>
    void UpdateActive()
    {
        // An object without a parent is only active if it belongs to a scene. Templates belong to none.
        bool isNowActive = isActive && IsAlive && (Parent?.ActiveInTree ?? scene != null);
        if (isNowActive == ActiveInTree) return;
        ActiveInTree = isNowActive;
        for (int i = 0; i < components.Count; i++)
        {
            components[i].CallDueHooks();
            // Stop if a hook has switched this object on or off again, because that change has already updated all the rest.
            if (ActiveInTree != isNowActive) return;
        }
        for (int i = 0; i < children.Count; i++)
        {
            children[i].UpdateActive();
            if (ActiveInTree != isNowActive) return;
        }
    }

    public override string ToString() => Path;
}

public static class Life
{
    /// <summary>Returns whether the object exists and has not been destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this SceneObject? self) => self is { IsAlive: true };
    public static bool IsAlive([NotNullWhen(true)] this Component? self) => self is { IsAlive: true };
}
