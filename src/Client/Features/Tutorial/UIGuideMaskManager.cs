namespace Quorlane.Client.Features.Tutorial;

/// <summary>Lets the player touch only what the tutorial speaks of.</summary>
[Pending]
public sealed class UIGuideMaskManager : Component
{
    /// <summary>Goes on after the player has done what was asked.</summary>
    public void Check() { }
    public void CheckSwipe() { }
    public void CheckLongTap() { }
}
