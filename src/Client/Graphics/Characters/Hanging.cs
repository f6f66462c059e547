using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Keeps a lantern or a bell hanging straight down, even if the hand that carries it turns.</summary>
public sealed class Hanging : Component, ILateUpdate
{
    public void LateUpdate() => Object.WorldRotation = Quaternion.Identity;
}
