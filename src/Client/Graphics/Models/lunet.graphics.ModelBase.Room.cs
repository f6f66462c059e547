using System.Numerics;

namespace Quorlane.Client.lunet.graphics;

// The space that a model takes up, in the world and on the canvas.
public abstract partial class ModelBase
{
    /// <summary>The box around the model while no animation moves it, in the model's own coordinates.</summary>
    public Box Body => body_ ??= Models.BoundsOf(ModelObject);
    Box? body_;

    /// <summary>The rectangle on the canvas that the model covers. It does not depend on the direction in which the model faces.</summary>
    public (Vector2 Min, Vector2 Max) BoundsOnCanvas
    {
        get
        {
            if (areaFrame == Clock.Frame) return areaOnCanvas;
            areaFrame = Clock.Frame;
            var middle = Vector3.Transform(Body.Center, ModelObject.ToWorld);
            var size = Body.Size * ModelObject.WorldScale;
            float radius = (size.X + size.Z) / 4;
            // Calculate how far the front of the feet and the back of the head are from the middle of the model.
            // The camera looks down at the model, so these are its lowest and its highest visible points.
            float depth = 0.7f * radius;
            var frontOfFeet = middle + new Vector3(-radius, -size.Y / 2, depth);
            var backOfHead = middle + new Vector3(radius, size.Y / 2, -depth);
            areaOnCanvas = Between(frontOfFeet, backOfHead);
            return areaOnCanvas;
        }
    }
    (Vector2, Vector2) areaOnCanvas;
    /// <summary>The frame in which areaOnCanvas was calculated.</summary>
    int areaFrame;

    /// <summary>Returns the area of the canvas between two points in the world.</summary>
    protected static (Vector2 Min, Vector2 Max) Between(Vector3 corner, Vector3 opposite)
    {
        Vector2 cornerOnCanvas = MainCamera.Instance.OnCanvas(corner), oppositeOnCanvas = MainCamera.Instance.OnCanvas(opposite);
        return (Vector2.Min(cornerOnCanvas, oppositeOnCanvas), Vector2.Max(cornerOnCanvas, oppositeOnCanvas));
    }

    /// <summary>Returns whether a point of the canvas lies in the rectangle that the model covers.</summary>
    /// <param name="margin">How far outside the rectangle the point may lie, in units of the canvas.</param>
    public bool Covers(Vector2 onCanvas, float margin = 0)
    {
        var nearestCovered = Vector2.Clamp(onCanvas, BoundsOnCanvas.Min, BoundsOnCanvas.Max);
        return Vector2.Distance(onCanvas, nearestCovered) <= margin;
    }
}
