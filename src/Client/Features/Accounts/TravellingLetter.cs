namespace Quorlane.Client.Features.Accounts;

/// <summary>The picture of a letter that crosses a dialog while the player can still cancel. It arrives when the waiting time is over.</summary>
public sealed class TravellingLetter : Component
{
    protected override void OnStart()
    {
        float way = Object.Parent!.Rect!.Size.X / 2;
        Object.Position = new(-way, Object.Position.Y, 0);
        Object.MoveXTo(way, CommonDialogLinkageWait.Time, Ease.InOutSine);
    }
}
