using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Holds one thing about an object away from where it rests, and goes along when something else moves it meanwhile.</summary>
/// <param name="isShare">The displacement is told as a share of the value at rest.</param>
sealed class Displacement(SceneObject target, Aspect aspect, bool isShare = false)
{
    Vector4 rest;
    Vector4? shown;

    public Vector4 By { get; private set; }

    public void Set(Vector4 by)
    {
        By = by;
        var now = aspect.Read(target);
        if (now != shown) rest = now;
        aspect.Write(target, rest + (isShare ? rest * by : by));
        shown = aspect.Read(target);
    }
}
