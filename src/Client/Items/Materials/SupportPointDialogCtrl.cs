using Quorlane.Engine;

namespace Quorlane.Client.Items.Materials;

/// <summary>Tells what the player has earned by helping others.</summary>
[Pending]
public sealed class SupportPointDialogCtrl : Component
{
    public sealed record Param(int GuestCount, int ThanksCount, int SupportPoint);

    public static Promise<int> Open(Param param) => Promise<int>.Resolved(0);
}
