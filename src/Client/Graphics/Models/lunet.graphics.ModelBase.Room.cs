using System.Numerics;

namespace Quorlane.Client.lunet.graphics;

// What a model covers.
public abstract partial class ModelBase
{
    /// <summary>The room that it takes up at rest, as its model sees it.</summary>
    public Box Body => body_ ??= Models.RoomOf(ModelObject);
    Box? body_;

    /// <summary>The part of the canvas that it covers, from the lower left to the upper right, whichever way it looks.</summary>
    public (Vector2 Min, Vector2 Max) OnCanvas
    {
        get
        {
            if (lookedAt == Clock.Frame) return onCanvas;
            lookedAt = Clock.Frame;
            var middle = Vector3.Transform(Body.Center, ModelObject.ToWorld);
            var size = Body.Size * ModelObject.WorldScale;
            float around = (size.X + size.Z) / 4;
            // Seen from above, it ends below with what it turns to the camera, and above with what it turns away.
            return onCanvas = Between(middle + new Vector3(-around, -size.Y / 2, around * 0.7f), middle + new Vector3(around, size.Y / 2, -around * 0.7f));
        }
    }
    (Vector2, Vector2) onCanvas;
    int lookedAt;

    /// <summary>The part of the canvas between two corners in the world.</summary>
    protected static (Vector2 Min, Vector2 Max) Between(Vector3 corner, Vector3 opposite)
    {
        Vector2 one = MainCamera.Instance.OnCanvas(corner), other = MainCamera.Instance.OnCanvas(opposite);
        return (Vector2.Min(one, other), Vector2.Max(one, other));
    }

    /// <param name="margin">How far beside it still counts.</param>
    public bool Covers(Vector2 onCanvas, float margin = 0) => Vector2.Distance(onCanvas, Vector2.Clamp(onCanvas, OnCanvas.Min, OnCanvas.Max)) <= margin;
}
