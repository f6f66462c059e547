using System.Numerics;
using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Loads another layout as a child of its object.</summary>
public sealed class LoadedBehaviour : Component
{
    /// <summary>The path of the layout, such as "menu/Lantern".</summary>
    public string AssetName { get; set; } = "";
    public bool PlaceCenter { get; set; }

    protected override void OnCreate()
    {
        if (ResourceCache.IsValid && AssetName != "") ResourceCache.Create<SceneObject>(AssetName).Done(Place);
    }

    void Place(SceneObject? copy)
    {
        if (copy == null) return;
        if (!IsAlive) { copy.Destroy(); return; }
        copy.SetParent(Object, keepWorld: false);
        if (PlaceCenter) copy.Position = Vector3.Zero;
    }
}
