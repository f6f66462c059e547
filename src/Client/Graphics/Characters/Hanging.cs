using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Keeps a lantern or a bell hanging straight down, whatever the rotation of the hand that carries it.</summary>
public sealed class Hanging : Component, ILateUpdate
{
    public void LateUpdate() => Object.WorldRotation = Quaternion.Identity;
}
