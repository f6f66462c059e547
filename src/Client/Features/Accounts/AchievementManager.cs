using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Tells the platform what the player has achieved.</summary>
[Pending]
public sealed class AchievementManager : Singleton<AchievementManager>
{
    public void Init() { }

    [Pending]
    public void ShowAchievements() => UiaData.Instance.DialogNotice(MESSAGE_MD_BOOTSTRAP.BRENNIK__DIALOG_MSG_RC);
}
