using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>The blur of quick moves in cut-scenes.</summary>
[Pending]
public sealed class QelMotionBlur : Component
{
    public bool IsValid => false;
}
