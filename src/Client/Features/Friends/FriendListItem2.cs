using Quorlane.Client.PlayerData;
using Quorlane.Engine;

namespace Quorlane.Client.Features.Friends;

/// <summary>A short row about another player.</summary>
[Pending]
public sealed class FriendListItem2 : Component
{
    public void SetUser(UiaOtherPlayer user) { }
}
