using Quorlane.Client.Assets;
using Quorlane.Engine;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>The shared pieces of the bundle "menu", which components such as <see cref="CommonTab"/> put below themselves.</summary>
static class MenuTemplate
{
    /// <summary>A copy of the layout, or none when it is missing.</summary>
    public static SceneObject? Place(string name, SceneObject parent)
    {
        if (ResourceCache.LoadSync<SceneObject>("menu", name) is { } template) return template.Copy(parent);
        Log.WarnOnce($"There is no layout \"menu/{name}\".");
        return null;
    }
}
