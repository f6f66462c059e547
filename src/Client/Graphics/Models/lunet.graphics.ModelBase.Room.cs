using System.Numerics;

namespace Quorlane.Client.lunet.graphics;

// The space that a model takes up, in the world and on the canvas.
public abstract partial class ModelBase
{
    /// <summary>The box around the resting model, in the model's own coordinates.</summary>
    public Box Body => body_ ??= Models.RoomOf(ModelObject);
    Box? body_;

    /// <summary>
    /// The area of the canvas that the model covers, from its lower left to its upper right corner. It is the same whichever way the model looks.
    /// </summary>
    public (Vector2 Min, Vector2 Max) OnCanvas
    {
        get
        {
            if (lookedAt == Clock.Frame) return onCanvas;
            lookedAt = Clock.Frame;
            var middle = Vector3.Transform(Body.Center, ModelObject.ToWorld);
            var size = Body.Size * ModelObject.WorldScale;
            float around = (size.X + size.Z) / 4;
            // The camera looks down. So the area begins at the feet on the side of the camera, and ends at the head on the far side.
            return onCanvas = Between(middle + new Vector3(-around, -size.Y / 2, around * 0.7f), middle + new Vector3(around, size.Y / 2, -around * 0.7f));
        }
    }
    (Vector2, Vector2) onCanvas;
    int lookedAt;

    /// <summary>Returns the area of the canvas between two points in the world.</summary>
    protected static (Vector2 Min, Vector2 Max) Between(Vector3 corner, Vector3 opposite)
    {
        Vector2 one = MainCamera.Instance.OnCanvas(corner), other = MainCamera.Instance.OnCanvas(opposite);
        return (Vector2.Min(one, other), Vector2.Max(one, other));
    }

    /// <param name="margin">How far beside the area a point may lie, in units of the canvas.</param>
    public bool Covers(Vector2 onCanvas, float margin = 0) => Vector2.Distance(onCanvas, Vector2.Clamp(onCanvas, OnCanvas.Min, OnCanvas.Max)) <= margin;
}
