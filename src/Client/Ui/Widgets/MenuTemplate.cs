using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>The shared pieces of the bundle "menu", which components such as <see cref="CommonTab"/> put below themselves.</summary>
static class MenuTemplate
{
    /// <summary>A copy of the layout, or none when it is missing.</summary>
    public static SceneObject? Place(string name, SceneObject parent) => Copy(Find(name), name, parent);

    /// <summary>A copy of a single part of the layout.</summary>
    public static SceneObject? PlacePart(string name, string part, SceneObject parent) => Copy(Find(name)?.Find(part), $"{name}/{part}", parent);

    /// <summary>A widget from the layout that is named like it, in the place of whatever has that name below the parent.</summary>
    public static T? Replace<T>(SceneObject parent, string name) where T : Component, new()
    {
        parent.Find(name)?.Destroy();
        if (Place(typeof(T).Name, parent) is not { } copy) return null;
        copy.Name = name;
        return copy.GetOrAdd<T>();
    }

    static SceneObject? Find(string name) => ResourceCache.LoadSync<SceneObject>("menu", name);

    static SceneObject? Copy(SceneObject? template, string path, SceneObject parent)
    {
        if (template == null) Log.WarnOnce($"There is no layout \"menu/{path}\".");
        return template?.Copy(parent);
    }
}
