using System.Numerics;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;
using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>Lies on the ground below a model, also when that leaps, and is seen only together with it.</summary>
sealed class GroundMark(ModelBase model)
{
    SceneObject? shown;

    /// <param name="name">Empty for nothing.</param>
    public void Change(string name, Vector3 scale)
    {
        Destroy();
        if (name == "") return;
        shown = Models.Create($"shadow/{name}", SceneObjectManager.Instance.Root);
        shown.Scale = scale;
        shown.Active = false;
    }

    public void Update(bool isVisible)
    {
        if (shown == null) return;
        shown.Active = isVisible && model.Root.Active;
        shown.Position = model.Root.Position with { Y = 0 };
    }

    public void Destroy()
    {
        if (shown.IsAlive()) shown.Destroy();
        shown = null;
    }
}
