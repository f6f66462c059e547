/*
 * Keeps a single shared instance, which Startup creates and Shutdown deletes with destroy set. The
 * instance holds no state: the methods for the camera, pixels and target take their arguments and
 * change nothing.
 */
using System.Numerics;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>Darkens what the party cannot see.</summary>
[Pending]
public sealed class SpotView : SingletonComponent<SpotView>
{
    public static void Startup() => CreateInstance(true);
    public static void Shutdown() => DeleteInstance(destroy: true);
    public void UpdateFromGameSystem(Camera camera, Vector3 eye, Vector3 at) { }
    public void PostRender() { }
    public void SetVisible(bool bVisible) { }
    public void SetPixel(int x, int y, int id) { }
    public void Clear() { }
    public void Apply() { }
    public void SetSpotType(int type) { }
    public void SetTargetPosition(float x, float y, float z) { }
}
