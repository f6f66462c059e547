/*
 * Keeps a Visible flag on a shared component; SetPixel, Clear and Apply have empty bodies and
 * change nothing.
 */
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>Shows where an attack will strike.</summary>
[Pending]
public sealed class HaraBeam : SingletonComponent<HaraBeam>
{
    [NotAuthored] public bool Visible { get; set; }
    public void SetPixel(int x, int y, Color color) { }
    public void Clear() { }
    public void Apply() { }
}
