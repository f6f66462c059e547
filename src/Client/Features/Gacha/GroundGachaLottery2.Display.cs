namespace Quorlane.Client.Features.Gacha;

// While nobody draws, the machine shows whom the lottery features.
public sealed partial class GroundGachaLottery2
{
    internal int displayIndex { get; set; }
    internal bool displayAnimeBusy { get; set; }
    internal bool displayPrepare { get; set; }

    [Pending] internal void StartGachaDisplay(bool charaInfoBack) { }
    [Pending] internal async Routine StopGachaDisplay() => await Wait.NextFrame;
}
