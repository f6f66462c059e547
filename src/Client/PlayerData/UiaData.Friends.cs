using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaData
{
    /// <summary>The player is far enough to find dungeons that friends share.</summary>
    public bool IsFriendDungeonOpen => SkProbability.FD_OPEN_DATE <= GameData.GetNow() && GameData.Instance.GetUserLevel() >= SkProbability.FD_OPEN_LEVEL;
}
