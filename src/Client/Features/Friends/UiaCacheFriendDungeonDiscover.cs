using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Friends;

/// <summary>A secret area that the player has discovered, and the players who are told about it.</summary>
public sealed class UiaCacheFriendDungeonDiscover(UiaPlayer.CFriendDungeon.CDiscoveredArea area)
{
    public UiaPlayer.CFriendDungeon.CDiscoveredArea DiscoveredArea => area;
    public List<UiaOtherPlayer> SharedPlayerList { get; } = [];
}
