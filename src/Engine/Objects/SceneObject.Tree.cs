namespace Quorlane.Engine;

public sealed partial class SceneObject
{
    readonly List<SceneObject> children = [];
    Scene? scene;

    public SceneObject? Parent { get; private set; }

    /// <summary>In drawing order: later ones lie on top.</summary>
    public IReadOnlyList<SceneObject> Children => children;

    public SceneObject Root => Parent?.Root ?? this;
    public Scene? Scene => Root.scene;

    /// <summary>Names from the root down, with slashes.</summary>
    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";

    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } all || !all.Remove(this)) return;
            all.Insert(Math.Clamp(value, 0, all.Count), this);
        }
    }
    List<SceneObject>? Siblings => Parent?.children ?? scene?.RootList;

    public void MoveToFront() => SiblingIndex = int.MaxValue;
    public void MoveToBack() => SiblingIndex = 0;

    /// <summary>Hangs the object under another one, or at the root of the current scene. It keeps its place either in the world or relative to its parent.</summary>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (parent != null && (parent == this || parent.IsBelow(this))) throw new InvalidOperationException($"\"{Name}\" cannot hang under itself.");
        var world = keepWorld ? WorldPlace : default;
        Unlink();
        Parent = parent;
        if (parent == null) LinkTo(Scenes.Current);
        else parent.children.Add(this);
        MarkMoved();
        if (keepWorld) WorldPlace = world;
        RefreshActive();
    }

    public bool IsBelow(SceneObject other)
    {
        for (var at = Parent; at != null; at = at.Parent)
            if (at == other) return true;
        return false;
    }

    /// <summary>Hangs a root object into a scene.</summary>
    internal void MoveTo(Scene target)
    {
        Unlink();
        Parent = null;
        LinkTo(target);
        RefreshActive();
    }

    /// <summary>The object stays alive when scenes are loaded and unloaded.</summary>
    public void KeepAcrossScenes() => Root.MoveTo(Scenes.Persistent);

    /// <summary>The first descendant of that name, depth first, inactive ones included.</summary>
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

    /// <summary>What a descendant of that name, which has to be there, is made of: row.Part&lt;Label&gt;("Text").</summary>
    public T Part<T>(string name) where T : class => Part(name).Get<T>() ?? throw new InvalidOperationException($"\"{Path}/{name}\" has no {typeof(T).Name}.");

    /// <summary>The descendant of that name, which has to be there.</summary>
    public SceneObject Part(string name) => Find(name) ?? throw new InvalidOperationException($"\"{Path}\" has no part \"{name}\".");

    /// <summary>Follows names from child to child: "Body/Title".</summary>
    public SceneObject? FindPath(string path)
    {
        // A name may hold a slash or bracket of its own, so the longest child name that fits wins.
        SceneObject? best = null;
        int longest = -1;
        foreach (var child in children)
        {
            if (!child.IsAlive || child.Name.Length <= longest || !path.StartsWith(child.Name, StringComparison.Ordinal)) continue;
            var found = path.Length == child.Name.Length ? child
                : path[child.Name.Length] == '/' ? child.FindPath(path[(child.Name.Length + 1)..]) : null;
            if (found != null)
            {
                best = found;
                longest = child.Name.Length;
            }
        }
        return best;
    }

    /// <summary>This object and all below it, parents first.</summary>
    public IEnumerable<SceneObject> Tree(bool includeInactive = true)
    {
        if (!includeInactive && !active) yield break;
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
