/*
 * Fills a dialog from two configured web addresses and shows a link button only if its address
 * exists, while BootstrapDialog handles the closing and the answer.
 */
using Quorlane.Client.Backend;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Boot;

/// <summary>Thanks the player for testing the trial version, shortly before it ends. Two buttons open web pages.</summary>
public sealed class BootstrapBetaFinishDialog : BootstrapDialog
{
    public Label m_textMainText1 { get; set; } = null!;
    public SceneObject m_objectButton1 { get; set; } = null!;
    public SceneObject m_objectButton2 { get; set; } = null!;
    public SceneObject m_objectCloseButton { get; set; } = null!;

    /// <summary>
    /// A missing entry becomes an empty string, so one comparison in Open covers both a missing and
    /// an empty address.
    /// </summary>
    static string News => SkMasterData.Instance.GetConfig(SkMasterData.CONFIG_KEYS.URL_OFFICIAL_TWITTER) ?? "";
    static string Questions => SkMasterData.Instance.GetConfig(SkMasterData.CONFIG_KEYS.CBT_ENQUETE_URL) ?? "";

    public static Promise<int> Open(string message) => Open<BootstrapBetaFinishDialog>("BetaFinishDialog", dialog =>
    {
        // The whole message goes into the body, because this dialog has no title label for
        // ShowMessage to fill.
        dialog.m_textMainText1.Text = message;
        dialog.m_objectButton1.Active = News != "";
        dialog.m_objectButton2.Active = Questions != "";
        SetCaption(dialog.m_objectButton1, Words.Of(BRENNIK_BUTTON_CAPTION_OFFICIAL_TWITTER));
        SetCaption(dialog.m_objectButton2, Words.Of(BRENNIK_BUTTON_CAPTION_ENQUETE));
        SetCaption(dialog.m_objectCloseButton, Words.Of(BUTTON_CLOSE));
    });

    /// <summary>
    /// Does not call OnButtonClick, so the dialog stays open and its promise pending.
    /// </summary>
    public void OnButtonTwitter() => WebAddress.Open(News);
    public void OnButtonEnquete() => WebAddress.Open(Questions);
}
