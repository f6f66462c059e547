using Quorlane.Engine;

namespace Quorlane.Client.Hub;

/// <summary>The hub, which opens its screens by their paths.</summary>
[Pending]
public sealed class GroundMain : Component
{
    /// <summary>None while the player is not in the hub.</summary>
    public static GroundMain? Instance { get; private set; }

    /// <summary>The layer over the hub's frames.</summary>
    public SceneObject? frameTop_ { get; set; }
}
