namespace Quorlane.Client.Features.Gacha;

// While nobody draws, the machine shows whom the lottery features.
public sealed partial class GroundGachaLottery2
{
    internal int displayIndex { get; private set; }
    internal bool displayAnimeBusy { get; private set; }
    internal bool displayPrepare { get; private set; }

    [Pending] void Open3DCaharacter() { }
    [Pending] void Close3Dcharacter() { }
    [Pending] void StartGachaDisplay(bool charaInfoBack) { }
    [Pending] async Routine StopGachaDisplay() => await Wait.NextFrame;
}
