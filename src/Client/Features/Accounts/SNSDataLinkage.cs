using Quorlane.Client.Ui.Dialogs;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Links the player's account with another service, and brings it to another device.</summary>
[Pending]
public static class SNSDataLinkage
{
    /// <summary>Whose account it is.</summary>
    public sealed record LinkagePlayer(int PlayerId, string PlayerName);

    [Pending]
    public static void Open() => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK__DIALOG_MSG_RC));
}
