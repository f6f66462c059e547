namespace Quorlane.Client.Features.Accounts;

/// <summary>Goes from one end of its place to the other, as long as one can still call it back.</summary>
public sealed class TravellingLetter : Component
{
    protected override void OnStart()
    {
        float way = Object.Parent!.Rect!.Size.X / 2;
        Object.Position = new(-way, Object.Position.Y, 0);
        Object.MoveXTo(way, CommonDialogLinkageWait.Time, Ease.InOutSine);
    }
}
