using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Gacha;

// The machine takes what is paid, plays its film, and lets the cards out.
public sealed partial class GroundGachaLottery2
{
    /// <summary>The player wants to see no more of it.</summary>
    internal bool detectSkip { get; set; }
    internal bool anyTap { get; set; }

    /// <summary>A bit for each result that looks common at first.</summary>
    internal int rarityUpFlag { get; set; }
    internal int rarity5Count { get; set; }

    /// <summary>Rare characters of the last draw, after which players like to tell others of the game.</summary>
    internal int reviewCount { get; set; }

    /// <summary>Shows all of a draw, and ends with its results open.</summary>
    [Pending] internal async Routine GachaExcute(bool single, UiaCacheInventory cacheInventory) => await Wait.NextFrame;
    [Pending] internal void GachaExecClose() { }
    [Pending] public void OnClickSkipButton() { }
    [Pending] public void OnAnyTap() { }
}
