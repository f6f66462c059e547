using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Gacha;

// Each card turns into whoever or whatever was drawn.
public sealed partial class GroundGachaLottery2
{
    /// <summary>The player has never had what the open card shows.</summary>
    internal bool isFirstAcquisition { get; private set; } = true;
    internal string voiceName { get; private set; } = "";

    /// <summary>Also when it cannot play.</summary>
    [Pending] bool IsGetAnimationOver => true;

    [Pending] async Routine CreatureGetAnimation(int no, UiaCacheInventory cacheInventory) => await Wait.NextFrame;
    [Pending] async Routine ItemGetAnimation(int no, UiaCacheInventory cacheInventory) => await Wait.NextFrame;
    [Pending] void CloseGetAnimation() { }
}
