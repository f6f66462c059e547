using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Moves a property of an object away from its normal value, which other code can change meanwhile.</summary>
/// <param name="isShare">Whether the displacement is a share of the normal value, as for a scale.</param>
sealed class Displacement(SceneObject target, Aspect aspect, bool isShare = false)
{
    /// <summary>The property's normal value, without the displacement.</summary>
    Vector4 rest;
    /// <summary>The value that was last written; null before the first one. Shows whether other code has changed the property.</summary>
    Vector4? lastWritten;

    /// <summary>How far the property is away from its normal value.</summary>
    public Vector4 By { get; private set; }

    /// <summary>Sets how far the property is away from its normal value.</summary>
    public void Set(Vector4 by)
    {
        By = by;
        var current = aspect.Read(target);
        if (current != lastWritten) rest = current;
        aspect.Write(target, rest + (isShare ? rest * by : by));
        lastWritten = aspect.Read(target);
    }
}
