using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Boot;

/// <summary>Asks from which service the player's account shall come.</summary>
public sealed class BootstrapSNSDataLinkagePlatformSelectDialog : BootstrapDialog
{
    public Label m_titleText { get; set; } = null!;
    public Label m_mainText { get; set; } = null!;

    /// <summary>Tells what there is to know before.</summary>
    public SceneObject m_objectCautionButton { get; set; } = null!;
    public SceneObject m_objectFacebookButton { get; set; } = null!;
    public SceneObject m_objectTwitterButton { get; set; } = null!;
    public SceneObject m_objectLineButton { get; set; } = null!;

    protected override int BackAnswer => 0;

    /// <summary>Resolves with 0 when nothing shall come, 1 for the explanation, 2 to 4 for the services in their order, and 5 for a pass phrase.</summary>
    public static Promise<int> Open(string facebook, string twitter, string line) => Open<BootstrapSNSDataLinkagePlatformSelectDialog>("PlatformSelectDialog", dialog =>
    {
        dialog.m_titleText.Text = Words.Of(BRENNIK_DIALOG_TITLE_LINKAGE);
        dialog.m_mainText.Text = Words.Of(BRENNIK_BUTTON_TEXT_LINKAGE_CAUTION);
        SetCaption(dialog.m_objectCautionButton, Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_CAUTION));
        SetCaption(dialog.m_objectFacebookButton, facebook);
        SetCaption(dialog.m_objectTwitterButton, twitter);
        SetCaption(dialog.m_objectLineButton, line);
    });

    /// <summary>Each button leads on.</summary>
    protected override void PlayClosing(int buttonId) => Boot.PlaySe_SE_SYS_DECIDE();
}
