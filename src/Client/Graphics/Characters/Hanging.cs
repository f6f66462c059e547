using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Lets a lantern or a bell hang straight down, however the hand that carries it is turned.</summary>
public sealed class Hanging : Component, ILateUpdate
{
    public void LateUpdate() => Object.WorldRotation = Quaternion.Identity;
}
