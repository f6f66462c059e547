using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Boot;

/// <summary>The dialog that asks the player to agree to the terms of service. One of its buttons opens the terms.</summary>
public sealed class BootstrapUserPolicyDialog : BootstrapPageDialog
{
    public SceneObject m_objectYesButton { get; set; } = null!;
    public SceneObject m_objectNoButton { get; set; } = null!;

    /// <summary>The button that opens the terms of service.</summary>
    public SceneObject m_objectWebViewButton { get; set; } = null!;

    protected override SceneObject[] ClosingButtons => [m_objectYesButton, m_objectNoButton];

    /// <summary>Opens the dialog. Resolves with 0 if the player agrees.</summary>
    public static Promise<int> Open() => Open<BootstrapUserPolicyDialog>("UserPolicyDialog", dialog =>
    {
        ShowMessage(Words.Of(TITLE_STATUTE__DIALOG), dialog.m_textTitleText, dialog.m_textMainText1);
        SetCaption(dialog.m_objectWebViewButton, Words.Of(TITLE_STATUTE__BUTTON_STATUTE));
        SetCaption(dialog.m_objectYesButton, Words.Of(TITLE_STATUTE__BUTTON_YES));
        SetCaption(dialog.m_objectNoButton, Words.Of(TITLE_STATUTE__BUTTON_NO));
    });

    public void OnRiyoukiyaku() => OpenPage(() => UiaData.Instance.GetRiyouKiyakuURL(true));
}
