using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;

namespace Quorlane.Client.Hub;

/// <summary>What lies over every screen of the hub: a strip with the caption and buttons, and what the player has.</summary>
public sealed class GroundMainHeader : Component
{
    /// <summary>What a screen shows that does not list its values.</summary>
    public enum HeaderType { None, Full, Mini, Money, PlayerInfo, Hide, Gacha, Garakuta }

    /// <summary>Help whose name holds this is a list of pages. Any other is a scene that explains something.</summary>
    const string ListMark = "LIST_";

    /// <summary>Which help the guide opens.</summary>
    string infoButtonEntry_ = "";

    /// <summary>The strip with all that is on it. A screen's request hides the inner part, and a great moment the whole.</summary>
    public SceneObject Background { get; set; } = null!;
    public SceneObject Header { get; set; } = null!;
    public SceneObject Buttons { get; set; } = null!;
    public SceneObject BackButton { get; set; } = null!;
    public AppButton OtherButton { get; set; } = null!;
    public HeaderPanel LeftPanel { get; set; } = null!;
    public Label TitleText { get; set; } = null!;
    public Label SubcaptionText { get; set; } = null!;

    /// <summary>The guide, who sleeps where there is nothing to explain, and the light behind.</summary>
    public Image DivuImage { get; set; } = null!;
    public SceneObject BgImage { get; set; } = null!;

    /// <summary>A tap on a plus leads to more of something.</summary>
    [NotAuthored] public bool enablePlusIconTap { get; set; } = true;

    /// <summary>Shows what a screen asks for. A request that lists no values gets those of its type, and keeps them.</summary>
    public void SetType(FrameOption opt)
    {
        if (opt.HeaderItems.Length == 0) opt.HeaderItems = ItemsOf(opt.HeaderType);
        SetLeftPanelItems(opt);
        infoButtonEntry_ = opt.InfoButtonEntry ?? "";
        bool explains = ScenarioScriptManager.Instance.HasEntry(infoButtonEntry_) || infoButtonEntry_.Contains(ListMark);
        DivuImage.Sprite = IconManager.GetUiICon(explains ? "UI_DivuInfo_ButtonIcon" : "UI_DivuInfo_GrayButtonIcon");
        BgImage.Active = explains;
        Header.Active = opt.HeaderType != HeaderType.Hide;
        OtherButton.Interactable = opt.OtherButton;
    }

    public void SetLeftPanelItems(FrameOption opt) => LeftPanel.Show(opt.HeaderItems);

    /// <summary>The home screen is the only one without a way back.</summary>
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

    /// <summary>To what jewels are good for.</summary>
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
