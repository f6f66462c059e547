namespace Quorlane.Client.PlayerData;

// What the journal gets to know of how the game is played.
public sealed partial class UiaData
{
    [Pending] public void SendLogInDungeon() { }
    [Pending] public void SendLogTransitionPage(string before, string after) { }
    [Pending] public void SendLogFriendOffer(int otherUserId, int friendNumMy) { }
    [Pending] public void SendLogFriendAccespt(int otherUserId, int friendNumMy) { }
    [Pending] public void SendLogFriendCancel(int otherUserId, int friendNumMy) { }
}
