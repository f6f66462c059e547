namespace Quorlane.Engine;

public sealed partial class SceneObject
{
    readonly List<SceneObject> children = [];
    Scene? scene;

    public SceneObject? Parent { get; private set; }

    /// <summary>The objects directly below this one, in drawing order: later ones are drawn over earlier ones.</summary>
    public IReadOnlyList<SceneObject> Children => children;

    public SceneObject Root => Parent?.Root ?? this;
    public Scene? Scene => Root.scene;

    /// <summary>The names of all objects from the root down to this one, separated by slashes.</summary>
    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";

    /// <summary>The object's index among the children of its parent, or among the root objects. Higher ones are drawn later.</summary>
    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } siblings) return;
            bool wasFound = siblings.Remove(this);
            if (wasFound) siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
        }
    }
    List<SceneObject>? Siblings => Parent?.children ?? scene?.RootList;

    public void MoveToFront() => SiblingIndex = int.MaxValue;
    public void MoveToBack() => SiblingIndex = 0;

    /// <summary>Moves the object below another one, or to the root of the current scene if the parent is null.</summary>
    /// <param name="keepWorld">Whether the object keeps its position, rotation and scale in the world.</param>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        bool isOwnParent = parent == this || parent?.IsBelow(this) == true;
        if (isOwnParent) throw new InvalidOperationException($"\"{Name}\" cannot hang under itself.");
        var worldTransform = keepWorld ? WorldTransform : default;
        Unlink();
        Parent = parent;
        if (parent == null) LinkTo(Scenes.Current);
        else parent.children.Add(this);
        MarkAsMoved();
        if (keepWorld) WorldTransform = worldTransform;
        UpdateActive();
    }

    public bool IsBelow(SceneObject other)
    {
        for (var above = Parent; above != null; above = above.Parent)
            if (above == other) return true;
        return false;
    }

    /// <summary>Makes the object a root object of the given scene.</summary>
    internal void MoveTo(Scene target)
    {
        Unlink();
        Parent = null;
        LinkTo(target);
        UpdateActive();
    }

    /// <summary>Keeps the whole tree of this object alive when scenes are loaded and unloaded.</summary>
    public void KeepAcrossScenes() => Root.MoveTo(Scenes.Persistent);

    /// <summary>Returns the first object of that name below this one, even if it is inactive; null if there is none.</summary>
    public SceneObject? Find(string name)
    {
        foreach (var child in children)
        {
            if (!child.IsAlive) continue;
            if (child.Name == name) return child;
            if (child.Find(name) is { } found) return found;
        }
        return null;
    }

    /// <summary>Returns a component of the object with that name below this one. Throws an exception if there is none.</summary>
    public T Part<T>(string name) where T : class => Part(name).Get<T>() ?? throw new InvalidOperationException($"\"{Path}/{name}\" has no {typeof(T).Name}.");

    /// <summary>Returns the object of that name below this one. Throws an exception if there is none.</summary>
    public SceneObject Part(string name) => Find(name) ?? throw new InvalidOperationException($"\"{Path}\" has no part \"{name}\".");

    /// <summary>Returns the object at a path of names, such as "Body/Title"; null if there is none.</summary>
    public SceneObject? FindPath(string path)
    {
        // A name can contain a slash itself. So if several children match the path, take the one with the longest name.
        SceneObject? best = null;
        int bestLength = -1;
        foreach (var child in children)
        {
            bool canBeBetter = child.IsAlive && child.Name.Length > bestLength;
            if (!canBeBetter || !path.StartsWith(child.Name, StringComparison.Ordinal)) continue;
            SceneObject? found = null;
            if (path.Length == child.Name.Length) found = child;
            else if (path[child.Name.Length] == '/') found = child.FindPath(path[(child.Name.Length + 1)..]);
            if (found == null) continue;
            best = found;
            bestLength = child.Name.Length;
        }
        return best;
    }

    /// <summary>Returns this object and all objects below it. Parents come before their children.</summary>
    /// <param name="includeInactive">Whether to include objects that are switched off.</param>
    public IEnumerable<SceneObject> Tree(bool includeInactive = true)
    {
        if (!includeInactive && !isActive) yield break;
        yield return this;
        for (int i = 0; i < children.Count; i++)
            foreach (var below in children[i].Tree(includeInactive))
                yield return below;
    }

    void LinkTo(Scene target)
    {
        scene = target;
        target.RootList.Add(this);
    }

    void Unlink()
    {
        Parent?.children.Remove(this);
        scene?.RootList.Remove(this);
        scene = null;
    }
}
