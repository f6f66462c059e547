using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Boot;

/// <summary>The dialog that tells players that the server has locked their account.</summary>
public sealed class BootstrapAccountBanDialog : BootstrapPageDialog
{
    /// <summary>The button that opens the terms of service.</summary>
    public SceneObject m_objectButton1 { get; set; } = null!;

    /// <summary>The button that opens the page for questions to the support team.</summary>
    public SceneObject m_objectButton2 { get; set; } = null!;
    public SceneObject m_objectCloseButton { get; set; } = null!;

    protected override SceneObject[] ClosingButtons => [m_objectCloseButton];

    public static Promise<int> Open() => Open<BootstrapAccountBanDialog>("AccountBanDialog", dialog =>
    {
        ShowMessage(Words.Of(BRENNIK_DIALOG_MSG_PLAYER_ACCOUNT_STATUS_IS_SERVER_ACCESS_DENY), dialog.m_textTitleText, dialog.m_textMainText1);
        SetCaption(dialog.m_objectButton1, Words.Of(TITLE_STATUTE__BUTTON_STATUTE));
        SetCaption(dialog.m_objectButton2, Words.Of(BRENNIK_BUTTON_CAPTION_INQUIRY));
        SetCaption(dialog.m_objectCloseButton, Words.Of(BUTTON_CLOSE));
    });

    public void OnRiyoukiyaku() => OpenPage(() => UiaData.Instance.GetRiyouKiyakuURL(true));
    public void OnInquiry() => OpenPage(UiaData.Instance.GetInquiryURL);
}
