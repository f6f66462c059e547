using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Boot;

/// <summary>The dialog that asks from which service the player's account should be taken over.</summary>
public sealed class BootstrapSNSDataLinkagePlatformSelectDialog : BootstrapDialog
{
    public Label m_titleText { get; set; } = null!;
    public Label m_mainText { get; set; } = null!;

    /// <summary>The button that explains what the player should know before taking over an account.</summary>
    public SceneObject m_objectCautionButton { get; set; } = null!;
    public SceneObject m_objectFacebookButton { get; set; } = null!;
    public SceneObject m_objectTwitterButton { get; set; } = null!;
    public SceneObject m_objectLineButton { get; set; } = null!;

    protected override int BackAnswer => 0;

    /// <summary>Resolves with 0 for cancel, 1 for the explanation, 2 to 4 for a service, and 5 for a passphrase.</summary>
    public static Promise<int> Open(string facebook, string twitter, string line) => Open<BootstrapSNSDataLinkagePlatformSelectDialog>("PlatformSelectDialog", dialog =>
    {
        dialog.m_titleText.Text = Words.Of(BRENNIK_DIALOG_TITLE_LINKAGE);
        dialog.m_mainText.Text = Words.Of(BRENNIK_BUTTON_TEXT_LINKAGE_CAUTION);
        SetCaption(dialog.m_objectCautionButton, Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_CAUTION));
        SetCaption(dialog.m_objectFacebookButton, facebook);
        SetCaption(dialog.m_objectTwitterButton, twitter);
        SetCaption(dialog.m_objectLineButton, line);
    });

    /// <summary>Plays the sound for confirming, because each button opens another step.</summary>
    protected override void PlayClosingSound(int buttonId) => Boot.PlaySe_SE_SYS_DECIDE();
}
