using System.Numerics;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>Lies on the ground below a model, also when that leaps.</summary>
/// <param name="sinks">It goes along when the model sinks into the ground.</param>
sealed class GroundMark(ModelBase model, bool sinks = false)
{
    SceneObject? shown;

    public Vector3 Scale
    {
        get;
        set
        {
            field = value;
            if (shown != null) shown.Scale = value;
        }
    } = Vector3.One;

    /// <param name="name">Empty for nothing.</param>
    public void Change(string name, Vector3 scale)
    {
        Destroy();
        if (name == "") return;
        shown = Models.Create($"shadow/{name}", SceneObjectManager.Instance.Root);
        Scale = scale;
        shown.Active = false;
    }

    public void Update(bool isVisible)
    {
        if (shown == null) return;
        shown.Active = isVisible;
        var at = model.TransformObject.Position;
        shown.Position = at with { Y = sinks ? MathF.Min(at.Y, 0) : 0 };
    }

    public void Destroy()
    {
        if (shown.IsAlive()) shown.Destroy();
        shown = null;
    }
}
