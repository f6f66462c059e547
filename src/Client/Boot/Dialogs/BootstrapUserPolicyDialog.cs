using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Boot;

/// <summary>Asks whether the player agrees to the terms, which can be read first.</summary>
public sealed class BootstrapUserPolicyDialog : BootstrapPageDialog
{
    public SceneObject m_objectYesButton { get; set; } = null!;
    public SceneObject m_objectNoButton { get; set; } = null!;

    /// <summary>Opens the terms.</summary>
    public SceneObject m_objectWebViewButton { get; set; } = null!;

    protected override SceneObject[] Answers => [m_objectYesButton, m_objectNoButton];

    /// <summary>Resolves with 0 when the player agrees.</summary>
    public static Promise<int> Open() => Open<BootstrapUserPolicyDialog>("UserPolicyDialog", dialog =>
    {
        Write(Words.Of(TITLE_STATUTE__DIALOG), dialog.m_textTitleText, dialog.m_textMainText1);
        SetCaption(dialog.m_objectWebViewButton, Words.Of(TITLE_STATUTE__BUTTON_STATUTE));
        SetCaption(dialog.m_objectYesButton, Words.Of(TITLE_STATUTE__BUTTON_YES));
        SetCaption(dialog.m_objectNoButton, Words.Of(TITLE_STATUTE__BUTTON_NO));
    });

    public void OnRiyoukiyaku() => OpenPage(() => UiaData.Instance.GetRiyouKiyakuURL(true));
}
