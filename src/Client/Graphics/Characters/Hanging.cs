using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>A lantern or a bell: it hangs down, however the hand turns that carries it.</summary>
public sealed class Hanging : Component, ILateUpdate
{
    public void LateUpdate() => Object.WorldRotation = Quaternion.Identity;
}
