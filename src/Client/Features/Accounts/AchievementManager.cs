using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Tells the platform what the player has achieved.</summary>
[Pending]
public sealed class AchievementManager : Singleton<AchievementManager>
{
    public void Init() { }

    [Pending]
    public void ShowAchievements() => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK__DIALOG_MSG_RC));
}
