using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Gacha;

// Each card turns into whoever or whatever was drawn.
public sealed partial class GroundGachaLottery2
{
    /// <summary>The player has never had what the open card shows.</summary>
    internal bool isFirstAcquisition { get; set; } = true;
    internal string voiceName { get; set; } = "";

    [Pending] internal async Routine CreatureGetAnimation(int no, UiaCacheInventory cacheInventory) => await Wait.NextFrame;
    [Pending] internal async Routine ItemGetAnimation(int no, UiaCacheInventory cacheInventory) => await Wait.NextFrame;
}
