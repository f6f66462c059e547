using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;

namespace Quorlane.Client.Hub;

/// <summary>The main menu of the hub. Its button in the corner opens a panel with buttons for the most important screens.</summary>
public sealed class GroundMainMenu : Component, IUpdate
{
    /// <summary>The states of the menu: closed with a small button in the corner, closed with the whole button visible, or open.</summary>
    public enum Stat { Shown, FullShown, Opened }

    const string School = "menu/SchoolTop", Members = "char", Renew = "update";
    const string Lotteries = "gacha/GachaTop";
    const float TextTime = 0.2f, PanelTime = 0.3f, CornerX = 78, CornerY = -86, Punch = 0.4f;

    static readonly Dictionary<string, string> screens = new()
    {
        ["school"] = School,
        [Renew] = School,
        ["map"] = "menu/MapMain",
        ["gacha"] = Lotteries,
        ["item_list"] = "menu/GroundItemList",
        ["item_str"] = "menu/CraftStrTop",
        ["item_craft"] = "menu/CraftCreate",
        ["item_shop"] = "menu/ShopList",
        ["item_bag"] = "menu/GroundItemList?mode=bag",
        ["member_list"] = "menu/CharcterSelectBaseBorad?SetSelectMode=SelectTypeNormal",
        ["edit"] = "menu/CharcterPartyEdit?bg=false",
        ["member_str"] = "menu/CharacterStrTop",
        ["member_class"] = "menu/ClassSkillTreeTop",
        ["school_left"] = "menu/School/SchoolLeftWindow",
        ["item"] = "menu/GroundItemList?mode=default",
        ["member"] = "menu/CharcterSelectBaseBorad?SetSelectMode=SelectTypeNormal",
        ["books"] = "menu/PictureBookTop",
        ["sozai"] = "menu/SozaiWindowList",
    };

    Stat stat_ = Stat.FullShown, nextStat_ = Stat.Shown;

    public bool IsOpen => nextStat_ == Stat.Opened;

    /// <summary>Seconds that the menu button takes to move.</summary>
    public float AnimationTime { get; set; } = 0.2f;

    public SceneObject MenuButton { get; set; } = null!;
    public Image MenuBackImage { get; set; } = null!;
    public SceneObject MenuButtonBackground { get; set; } = null!;
    public SceneObject MenuButtonBackgroundOff { get; set; } = null!;
    public SceneObject LargeMenuText { get; set; } = null!;
    public SceneObject SmallMenuText { get; set; } = null!;
    public SceneObject SmallMenuTextFlash { get; set; } = null!;
    public SceneObject SubPanel { get; set; } = null!;
    public SceneObject Card { get; set; } = null!;
    public SceneObject Entries { get; set; } = null!;

    /// <summary>The buttons for the screens about characters. They appear inside the menu when the player taps the entry for characters.</summary>
    public SceneObject MemberSubPanel { get; set; } = null!;
    public SceneObject MemberSelectImage { get; set; } = null!;

    /// <summary>The button that loads the newest data from the server. The button is only visible on screens that show the home room.</summary>
    public SceneObject UpdateButtonObject { get; set; } = null!;

    /// <summary>The button for the map. It is hidden from new players, who continue the first part of the story from the home screen.</summary>
    public SceneObject MapButton { get; set; } = null!;

    public void Show(bool full) => nextStat_ = full ? Stat.FullShown : Stat.Shown;
    public void Close(bool restore) => nextStat_ = Stat.Shown;

    public void Open()
    {
        // Hide the buttons of locked features, so that the other buttons close the gaps.
        foreach (var button in SubPanel.GetBelow<GuideMaskMarker>()) button.Object.Active = !button.IsLocked;
        UpdateButtonObject.Active = SchoolTop3DController.IsValid;
        MapButton.Active &= !GameOption.Instance.IsInOpening;
        nextStat_ = Stat.Opened;
    }

    public void OnMenuButtonClick()
    {
        if (IsOpen) Close(true);
        else Open();
    }

    /// <param name="target">The tapped entry. Its name ends in a colon and the id of the entry, such as "Menu:school".</param>
    public void OnButtonClick(SceneObject target)
    {
        // Forget the characters that were selected in a list, and let the list of items open at its top again.
        GameData.Instance.CharcterMultiSelectList.Clear();
        GameData.Instance.IsItemListResetFlag = true;
        string id = UIUtility.GetStringId(target);
        if (id == Members)
        {
            ShowMembers(true);
            return;
        }
        Close(true);
        if (id == Renew) MarkDataAsOutdated();
        OpenScreen(id);
    }

    /// <summary>Makes the game load the player's data and the offered calls for rescue again.</summary>
    static void MarkDataAsOutdated()
    {
        UiaData.Instance.ResetLastDataUpdateForHome();
        UiaData.Instance.Player.RescueCall.ExpireLastUpdated();
    }

    /// <summary>Lets the current screen handle the entry, or opens the entry's own screen.</summary>
    void OpenScreen(string id)
    {
        var currentScreen = GroundMain.Instance?.CurrentFrame?.Get<IMenuScreen>();
        bool movesCamera = currentScreen?.LeadsCameraTo(id) == true;
        if (currentScreen?.AnswerMenu(id) == true) return;
        if (screens.TryGetValue(id, out var path))
            GroundMain.SetFrame($"{path}?moveCameraAnime={(movesCamera ? "true" : "false")}", new FrameOption { ClearHistory = true });
    }

    public void Update()
    {
        if (stat_ == nextStat_) return;
        // If the player was pressing on the 3D home room, end that press, because buttons ignore clicks during it.
        GroundSchoolTop.ClearHomeClickFlg();
        bool wasOpen = stat_ == Stat.Opened;
        bool isOpen = nextStat_ == Stat.Opened;
        stat_ = nextStat_;
        MoveButton(inCorner: stat_ == Stat.Shown);
        if (wasOpen == isOpen) return;
        MenuBackImage.Sprite = IconManager.GetUiICon(isOpen ? "UI_Home_MainMenu_00" : "UI_Home_MainMenu_01");
        MenuButtonBackground.Active = isOpen;
        MenuButtonBackgroundOff.Active = !isOpen;
        if (isOpen) OpenPanel();
        else ClosePanel();
    }

    protected override void OnCreate()
    {
        foreach (var (entry, screen) in screens)
            if (SubPanel.Find("Menu:" + entry) is { } button) button.Add<ScreenDoor>().To = screen;
    }

    void MoveButton(bool inCorner)
    {
        LargeMenuText.FadeTo(inCorner ? 0 : 1, TextTime);
        SmallMenuText.FadeTo(inCorner ? 1 : 0, TextTime);
        SmallMenuTextFlash.Active = inCorner;
        MenuButton.MoveTo(inCorner ? CornerX : 0, inCorner ? CornerY : 0, AnimationTime);
    }

    void OpenPanel()
    {
        MenuButton.PunchScale(Punch, PanelTime);
        // Close the submenu for characters, which may still be open from the last time.
        ShowMembers(false);
        FitHeightToEntries();
        SubPanel.Active = true;
        SubPanel.FadeTo(1, PanelTime);
        // Lock the screen during the animation.
        PromiseFactory.StartDelay(PanelTime).WithScreenLock();
    }

    /// <summary>Fits the height of the menu to its visible buttons. At least one cell of the grid stays free for the menu button.</summary>
    void FitHeightToEntries()
    {
        const int Columns = 3, MinRows = 4;
        const float RowHeight = 138, Margins = 50;
        int rows = Math.Max(MinRows, Entries.Children.Count(entry => entry.Active) / Columns + 1);
        Card.Rect!.Size = Card.Rect.Size with { Y = Margins + rows * RowHeight };
    }

    void ClosePanel()
    {
        SubPanel.FadeTo(0, PanelTime);
        PromiseFactory.StartDelay(PanelTime).WithScreenLock().Done(() => SubPanel.Active = false);
    }

    void ShowMembers(bool show)
    {
        MemberSubPanel.Active = show;
        MemberSelectImage.Active = show;
    }
}
