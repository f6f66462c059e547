using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>Draws the models that are half ghosts.</summary>
[Pending]
public sealed class GhostBlendCamera : Component
{
    public bool IsValid => false;
    public RenderTarget? GetMainRenderTexture() => null;
}
