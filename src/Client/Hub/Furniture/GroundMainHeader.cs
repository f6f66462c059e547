using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;

namespace Quorlane.Client.Hub;

/// <summary>The header of all screens in the hub: a strip with the caption and buttons, and values such as money below it.</summary>
public sealed class GroundMainHeader : Component
{
    /// <summary>Standard sets of values for the header. A screen either chooses one of these sets, or lists its values itself.</summary>
    public enum HeaderType { None, Full, Mini, Money, PlayerInfo, Hide, Gacha, Garakuta }

    /// <summary>The part of a name that marks a help text with several pages. All other help texts are played as scenes.</summary>
    const string ListMark = "LIST_";

    /// <summary>The name of the help text that the help button opens; empty for none.</summary>
    string infoButtonEntry_ = "";

    /// <summary>The whole strip with the caption and the buttons. Some screens hide it during an animation.</summary>
    public SceneObject Background { get; set; } = null!;
    public SceneObject Header { get; set; } = null!;
    public SceneObject Buttons { get; set; } = null!;
    public SceneObject BackButton { get; set; } = null!;
    public AppButton OtherButton { get; set; } = null!;
    public HeaderPanel LeftPanel { get; set; } = null!;
    public Label TitleText { get; set; } = null!;
    public Label SubcaptionText { get; set; } = null!;

    /// <summary>The icon of the help button: a lamp with a face. The face is asleep if the screen has no help text.</summary>
    public Image DivuImage { get; set; } = null!;
    public SceneObject BgImage { get; set; } = null!;

    /// <summary>Whether the plus signs beside the stamina and the jewels react to taps. They lead to more of both.</summary>
    [NotAuthored] public bool enablePlusIconTap { get; set; } = true;

    /// <summary>
    /// Shows the values and buttons that <paramref name="opt"/> lists. If it lists no values, first adds the usual ones for its header type.
    /// </summary>
    public void SetType(FrameOption opt)
    {
        if (opt.HeaderItems.Length == 0) opt.HeaderItems = ItemsOf(opt.HeaderType);
        SetLeftPanelItems(opt);
        ShowHelpButton(opt.InfoButtonEntry ?? "");
        Header.Active = opt.HeaderType != HeaderType.Hide;
        // OtherButton opens the menu with settings and other things.
        OtherButton.Interactable = opt.OtherButton;
    }

    /// <param name="helpText">Either a list of pages, whose name contains "LIST_", or a scene.</param>
    void ShowHelpButton(string helpText)
    {
        infoButtonEntry_ = helpText;
        bool hasHelp = helpText.Contains(ListMark) || ScenarioScriptManager.Instance.HasEntry(helpText);
        // DivuImage is the icon of the help button, and BgImage the glow behind it.
        DivuImage.Sprite = IconManager.GetUiICon(hasHelp ? "UI_DivuInfo_ButtonIcon" : "UI_DivuInfo_GrayButtonIcon");
        BgImage.Active = hasHelp;
    }

    public void SetLeftPanelItems(FrameOption opt) => LeftPanel.Show(opt.HeaderItems);

    /// <summary>Shows the caption. Hides the back button if the caption is that of the home screen.</summary>
    public void SetCaption(string title, string subcaption)
    {
        TitleText.Text = title;
        SubcaptionText.Text = subcaption;
        SubcaptionText.Object.Parent!.Active = subcaption != "";
        BackButton.Active = title != Words.Of(MESSAGE_MD_COMMON.HOME_TOP__CAPTION);
    }

    public void OnBackButtonClick() => GroundMain.Instance?.OnBackButtonClick();
    public void OnOtherButtonClick() => GroundMain.Instance?.OnOtherMenu();
    public void OnLevelClick() => GroundMain.Instance?.OnOpenPlayerInfomationWindow();

    public void OnInfoButtonClick()
    {
        if (infoButtonEntry_.Contains(ListMark)) DialogHelpMenu.Open(infoButtonEntry_);
        else if (ScenarioScriptManager.Instance.HasEntry(infoButtonEntry_)) Run(ScenarioScriptManager.Instance.ExecuteSimpleScene(infoButtonEntry_));
    }

    public void OnStaminaPlusClick()
    {
        if (enablePlusIconTap) UiaData.Instance.DialogConfirmRestoreStaminaFromHeader();
    }

    /// <summary>Opens the page of the shop where the player pays with jewels.</summary>
    public void OnVestrelPlusClick()
    {
        if (enablePlusIconTap) GroundMain.SetFrame("menu/ShopList?Mode=Functional");
    }

    static HeaderItem[] ItemsOf(HeaderType type) => type switch
    {
        HeaderType.Full => [HeaderItem.GakuenLevel, HeaderItem.Stamina, HeaderItem.Gold, HeaderItem.Vestrel],
        HeaderType.Mini => [HeaderItem.GakuenLevel, HeaderItem.Stamina],
        HeaderType.Money => [HeaderItem.Vestrel, HeaderItem.Gold],
        HeaderType.PlayerInfo => [HeaderItem.PlayerInfo],
        HeaderType.Gacha => [HeaderItem.Vestrel, HeaderItem.RestructurePoint],
        HeaderType.Garakuta => [HeaderItem.Gold, HeaderItem.Garakuta],
        _ => [],
    };
}
