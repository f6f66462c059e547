using Quorlane.Client.Boot;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Links the player's account with another service, and brings it to another device. Begins when it is switched on, and switches itself off.</summary>
public sealed class SNSDataLinkage : Component
{
    const int Nothing = 0, Explanation = 1;

    /// <summary>Whose account it is.</summary>
    public sealed record LinkagePlayer(int PlayerId, string PlayerName);

    /// <summary>For the player in the hub.</summary>
    [Pending]
    public static void Open() => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(BRENNIK__DIALOG_MSG_RC));

    protected override void OnEnable() => Run(Lead());

    async Routine Lead()
    {
        while (true)
        {
            await UiaData.Instance.CheckSNSLinkage().Settled();
            int choice = await Choose();
            if (choice == Nothing) break;
            if (choice == Explanation) await BootstrapCautionDialog.Open(BootstrapCautionDialog.Option.NOTICE, Words.Of(BRENNIK_LINKAGE_CAUTION));
            else await TakeOver(choice);
        }
        Object.Active = false;
    }

    static Promise<int> Choose()
    {
        return BootstrapSNSDataLinkagePlatformSelectDialog.Open(
            TakeFrom(BRENNIK_LINKAGE_SNS_NAME_FACEBOOK), TakeFrom(BRENNIK_LINKAGE_SNS_NAME_TWITTER), TakeFrom(BRENNIK_LINKAGE_SNS_NAME_LINE));

        static string TakeFrom(MESSAGE_MD_BOOTSTRAP service) => Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_UNLINK, ("snsName", Words.Of(service)));
    }

    /// <param name="service">By its button.</param>
    [Pending]
    static Promise TakeOver(int service) => UiaData.Instance.DialogNotice(BRENNIK__DIALOG_MSG_RC);
}
