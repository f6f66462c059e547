using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Copies layouts of the bundle "menu". Components such as <see cref="CommonTab"/> consist of these layouts.</summary>
static class MenuTemplate
{
    /// <summary>Returns a copy of a layout as a child of the parent; null if there is no such layout.</summary>
    public static SceneObject? Place(string name, SceneObject parent) => Copy(Find(name), name, parent);

    /// <summary>Returns a copy of one part of a layout as a child of the parent; null if there is no such part.</summary>
    public static SceneObject? PlacePart(string name, string part, SceneObject parent) => Copy(Find(name)?.Find(part), $"{name}/{part}", parent);

    /// <summary>Replaces a child of the parent by a copy of the layout for the component <c>T</c>, which gets the child's name.</summary>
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
