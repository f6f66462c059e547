using Quorlane.Client.Backend;
using Quorlane.Client.Hub;

namespace Quorlane.Client.PlayerData;

// Areas that friends find and share.
public sealed partial class UiaData
{
    /// <summary>The player is far enough to find dungeons that friends share.</summary>
    public bool IsFriendDungeonOpen => SkProbability.FD_OPEN_DATE <= GameData.GetNow() && GameData.Instance.GetUserLevel() >= SkProbability.FD_OPEN_LEVEL;

    /// <summary>Forgets areas that have closed.</summary>
    /// <returns>How many there were.</returns>
    public int _CheckFriendDungeonForHome()
    {
        var (now, found) = (GameData.GetNow(), Player.FriendDungeon);
        return found.DeleteExpiredDiscoveredArea(now) + found.DiscoveredAreaList.RemoveAll(entry => !entry.Area.IsValidFriendDungeon(now))
            + found.AttentionList.RemoveAll(entry => !entry.Area.IsValidFriendDungeon(now));
    }
}
