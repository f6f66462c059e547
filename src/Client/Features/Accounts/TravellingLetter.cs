namespace Quorlane.Client.Features.Accounts;

/// <summary>The picture of a letter that crosses the dialog before an account is linked or taken over. The player can cancel until the letter arrives.</summary>
public sealed class TravellingLetter : Component
{
    protected override void OnStart()
    {
        float halfWidth = Object.Parent!.Rect!.Size.X / 2;
        Object.Position = new(-halfWidth, Object.Position.Y, 0);
        Object.MoveXTo(halfWidth, CommonDialogLinkageWait.Time, Ease.InOutSine);
    }
}
