using System.Numerics;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>A mark on the ground below a model, such as a ring. It stays on the ground when the model jumps.</summary>
/// <param name="sinks">Whether the mark also moves down when the model sinks into the ground.</param>
sealed class GroundMark(ModelBase model, bool sinks = false)
{
    SceneObject? mark;

    public Vector3 Scale
    {
        get;
        set
        {
            field = value;
            if (mark != null) mark.Scale = value;
        }
    } = Vector3.One;

    /// <param name="name">The mark's model in the bundle "shadow"; empty to remove the mark.</param>
    public void Change(string name, Vector3 scale)
    {
        Destroy();
        if (name == "") return;
        mark = Models.Create($"shadow/{name}", SceneObjectManager.Instance.Root);
        Scale = scale;
        mark.Active = false;
    }

    public void Update(bool isVisible)
    {
        if (mark == null) return;
        mark.Active = isVisible;
        var place = model.TransformObject.Position;
        mark.Position = place with { Y = sinks ? MathF.Min(place.Y, 0) : 0 };
    }

    public void Destroy()
    {
        if (mark.IsAlive()) mark.Destroy();
        mark = null;
    }
}
