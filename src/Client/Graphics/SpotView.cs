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
}
