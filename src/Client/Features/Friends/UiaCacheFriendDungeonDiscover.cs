using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Friends;

/// <summary>An area that the player has found, and those who hear of it.</summary>
public sealed class UiaCacheFriendDungeonDiscover(UiaPlayer.CFriendDungeon.CDiscoveredArea area)
{
    public UiaPlayer.CFriendDungeon.CDiscoveredArea DiscoveredArea => area;
    public List<UiaOtherPlayer> SharedPlayerList { get; } = [];
}
