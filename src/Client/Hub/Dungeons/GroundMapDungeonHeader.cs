using Quorlane.Client.Dungeon;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The panel that describes a dungeon, in lists of dungeons and on the screens before a run.</summary>
public sealed partial class GroundMapDungeonHeader : Component
{
    const int MaxStars = 3;

    static readonly Color levelColor = Color.Parse("#39FBCE"), openLevelColor = Color.Parse("#BEA9FF");

    /// <summary>The tint of the dungeon's picture for each difficulty. The picture looks like day, night and midnight.</summary>
    static readonly Color[] pictureTints = [Color.White, Color.Parse("#6F86E0"), Color.Parse("#6A55B8")];

    bool isNewDungeon_, hasGuest_, ignoreGuest_, isDungeonInfo_, hideJcost_;
    int rescueId_;
    GradationImage? bgLine_;
    xd.DungeonJCost.DataInfo jcost_ = new();

    public Label NameText { get; set; } = null!;
    public Image TacticalZoneImage { get; set; } = null!;
    public Image TacticalZoneIcon { get; set; } = null!;
    public Label AreaNumberText { get; set; } = null!;
    public Image AreaNumberImage { get; set; } = null!;

    /// <summary>The dungeon's number, such as "3-2". With its own opacity, it can stay visible while the panel fades.</summary>
    public AlphaGroup AreaNumberPanel { get; set; } = null!;
    public Image ClearMark { get; set; } = null!;
    public Image[] AchieveStars { get; set; } = [];
    public SceneObject AchieveStarPanel { get; set; } = null!;
    public Label DifficultyText { get; set; } = null!;

    /// <summary>Details that only matter before the player enters the dungeon, such as its cost.</summary>
    public SceneObject DescPanel { get; set; } = null!;
    public Label StaminaText { get; set; } = null!;
    public SceneObject KeyPanel { get; set; } = null!;
    public Label KeyText { get; set; } = null!;
    public Label LimitRescueText { get; set; } = null!;
    public Image StatusSheet { get; set; } = null!;
    public SceneObject NewText { get; set; } = null!;
    public Label RescueText { get; set; } = null!;
    public SceneObject RescueTimePanel { get; set; } = null!;
    public Label RescueTimeText { get; set; } = null!;
    public SceneObject BabelPanel { get; set; } = null!;
    public Label BabelScore { get; set; } = null!;

    /// <summary>How often the player can still enter the dungeon today. Hidden if there is no limit.</summary>
    public Label DurationText { get; set; } = null!;

    /// <summary>The backgrounds of the panel for events with several difficulties. At most one of these backgrounds is visible.</summary>
    public SceneObject[] BackgroundList { get; set; } = [];
    public Control ZoomButtonPanel { get; set; } = null!;
    public Control JcostConditionButton { get; set; } = null!;

    [NotAuthored] public dg.dungeon.DataInfo Dungeon { get; private set; } = new();
    [NotAuthored] public world.area.DataInfo Area { get; private set; } = new();
    /// <summary>The dungeon that the party would really enter. New players get other versions of the first two.</summary>
    public dg.dungeon.DataInfo Entered => GameData.Instance.GetDungeonDataInfo(DungeonEntering.FindVersionToEnter(Dungeon));

    /// <summary>Returns the panel inside the holder. Creates the panel if there is none yet.</summary>
    public static GroundMapDungeonHeader PlaceHeader(SceneObject holder, ref GroundMapDungeonHeader? header) =>
        header ??= Layouts.Create("menu/DungeonHeader", holder)!.Get<GroundMapDungeonHeader>()!;

    /// <param name="isNewDungeon">Whether the dungeon is just about to open while the player watches.</param>
    /// <param name="rescueId">The id of the call for rescue that leads to the dungeon; 0 or less for none.</param>
    /// <param name="isDungeonInfo">Whether the panel belongs to the window with all details of the dungeon.</param>
    /// <param name="ignoreGuest">Whether the conditions for entering show no ticks, because the player has not chosen a helper yet.</param>
    /// <param name="bgLine">A line that is coloured by the dungeon's state; null for none.</param>
    public void Init(dg.dungeon.DataInfo dungeon, world.area.DataInfo area, bool isNewDungeon = false, int rescueId = 0, bool hasGuest = false,
        bool isDungeonInfo = false, bool ignoreGuest = false, GradationImage? bgLine = null, bool hideJcost = false)
    {
        Dungeon = dungeon;
        Area = area;
        isNewDungeon_ = isNewDungeon;
        rescueId_ = rescueId;
        hasGuest_ = hasGuest;
        isDungeonInfo_ = isDungeonInfo;
        ignoreGuest_ = ignoreGuest;
        bgLine_ = bgLine;
        hideJcost_ = hideJcost;
        jcost_ = GameData.Instance.ReadDungeonJCostDataInfo(dungeon.DungeonIndex);
        Redraw();
    }

    public void OnJcostConditionButtonClick() => JcostConditionDialog.Open(new() { Dungeon = Dungeon, HasGuest = hasGuest_, IgnoreGuest = ignoreGuest_ });
    public void OnInfoButtonClick() => MapDungeonInfo.Open(Dungeon, Area);

    /// <summary>Whether the panel describes the dungeon of a call for rescue.</summary>
    bool IsForRescueCall => rescueId_ > 0;
    /// <summary>Whether the dungeon belongs to the tower, which has points instead of stars.</summary>
    bool IsTower => Area.IsBabel;

    void Redraw()
    {
        var condition = Dungeon.GetDungeonCondition(Area);
        bool isClosed = condition == Const.DungeonCondition.StatusClose;
        ShowDungeonName();
        ClearMark.Object.Active = !IsForRescueCall && !isClosed && Dungeon.IsCleared();
        ShowStars(Dungeon.TotalState.bookStateStarPoint);
        AchieveStarPanel.Active = !IsForRescueCall && !IsTower;
        var status = FindStatus(condition);
        ShowStatus(status);
        // DescPanel contains the details of the dungeon. They stay hidden as long as the dungeon looks closed.
        DescPanel.Active = status.Mark != Mark.Closed && !IsForRescueCall;
        ShowButtons(isClosed);
        ShowCosts();
        ShowEntriesLeft();
        ShowRescuesLeft();
        ShowLevel();
        ShowBackground();
        BabelPanel.Active = IsTower;
        BabelScore.Text = $"{Dungeon.TotalState.bookStateHighScore64bit:N0}";
        RescueTimePanel.Active = IsForRescueCall;
        if (IsForRescueCall) RescueTimeText.Text = TimeForRescue();
    }

    void ShowDungeonName()
    {
        NameText.Text = Dungeon.Name;
        TacticalZoneIcon.Sprite = IconManager.GetUiICon($"Ui_Icon_ItemAreaIcon_{Dungeon.TerrainIndex}");
        TacticalZoneImage.Sprite = IconManager.GetIcon("uiground", $"Ui_WorldMap_DungeonCategory_Image_{Dungeon.TerrainIndex}");
        TacticalZoneImage.Color = pictureTints[Dungeon.DifficultyNumber];
        uint numberInArea = Dungeon.Sort[1];
        // FillNumber is the number of the area, such as the 3 in "3-2"; 0 if the area has none.
        AreaNumberText.Text = Area.FillNumber != 0 ? $"{Area.FillNumber}-{numberInArea}" : $"{numberInArea}";
        AreaNumberImage.Color = PresentationUtil.ColorFromString(Area.IsSubstory ? "8A5BD6" : "25336B");
    }

    void ShowButtons(bool isClosed)
    {
        // Jcost stands for the conditions for entering a dungeon.
        JcostConditionButton.Object.Active = jcost_.HasCondition && !isDungeonInfo_ && !hideJcost_;
        // This button opens the window with all details of the dungeon. Hide it if this header is already in that window (isDungeonInfo_).
        ZoomButtonPanel.Object.Active = !IsForRescueCall && !IsTower && !isDungeonInfo_;
        ZoomButtonPanel.Interactable = !isClosed;
        JcostConditionButton.Interactable = !isClosed;
    }

    void ShowBackground()
    {
        // In spite of its name, GetDifficultyColor returns the number of a background; 0 for none.
        int background = Dungeon.GetDifficultyColor(Area);
        for (int i = 0; i < BackgroundList.Length; i++) BackgroundList[i].Active = background == i + 1;
    }

    void ShowStars(int stars)
    {
        ClearMark.Sprite = IconManager.GetIcon("uiground", $"Ui_WorldMap_Condition_Text_{(stars == MaxStars ? "Complete" : "Clear")}");
        for (int i = 0; i < AchieveStars.Length; i++)
        {
            // Each star has a picture of its own. The names of the pictures end with a letter from A on.
            string picture = i < stars ? $"{(char)('A' + i)}" : "Blank";
            AchieveStars[i].Sprite = IconManager.GetIcon("uiground", "UI_PointDiamond_" + picture);
        }
    }

    void ShowCosts()
    {
        StaminaText.Text = $"{Dungeon.Stamina}";
        int keys = Dungeon.GetUseKeyCount();
        KeyPanel.Active = keys > 0 && !Area.IsBabel;
        // Show the number in another colour if the dungeon needs more or fewer keys today than usual.
        KeyText.Text = keys == Dungeon.UseKeyCount ? $"{keys}" : $"<color=#00cce7>{keys}</color>";
    }

    void ShowEntriesLeft()
    {
        DurationText.Object.Active = UiaData.Instance.GetEnteringRestrictionStatus(Dungeon.DungeonIndex) != SkConst.EDungeonRestrictionState.NONE;
        if (DurationText.Object.Active) DurationText.Text = TellEntriesLeft(Dungeon);
    }

    /// <summary>Returns a text that says how often the player can still enter a dungeon today; empty if there is no limit.</summary>
    internal static string TellEntriesLeft(dg.dungeon.DataInfo dungeon)
    {
        int entriesLeft = UiaData.Instance.GetRestrictionDungeonRemainingCountToday(dungeon.DungeonIndex);
        int entriesPerDay = dungeon.JCost.GetCount();
        if (entriesLeft < 0) return "";
        var text = entriesLeft == entriesPerDay ? MAP_DUNGEON__TEXT_LIMIT_TODAY : MAP_DUNGEON__TEXT_LIMIT_LEFT;
        return new XString.ID(text).Get(new KorvoXStringTag("n0", entriesLeft), new("n1", entriesPerDay)).WithFutureTime(GameData.GetBeginningOfDay().AddDays(1));
    }

    /// <summary>Shows how often a party can still call for rescue in this dungeon.</summary>
    void ShowRescuesLeft()
    {
        int rescuesPerRun = Entered.RescueCount;
        int rescuesLeft = CountRescuesLeft(rescuesPerRun);
        var text = rescuesLeft == rescuesPerRun ? MAP_DUNGEON__TEXT_RESCUE_ALL : MAP_DUNGEON__TEXT_RESCUE_LEFT;
        if (rescuesPerRun == 0) LimitRescueText.Text = Words.Of(MAP_DUNGEON__TEXT_RESCUE_NONE);
        else LimitRescueText.Text = Words.Of(text, ("n0", Math.Max(0, rescuesLeft)));
    }

    int CountRescuesLeft(int rescuesPerRun)
    {
        bool isInDungeon = !GameData.Instance.IsGround();
        if (isInDungeon) return GameData.Instance.ReadCurrentPartyUnitInDungeon().rescueCount;
        var request = UiaData.Instance.Player.RescueRequest;
        bool hasOpenCall = request.EnableFlag != 0 && request.Place == Dungeon.DungeonIndex;
        // The open call uses up one of the remaining rescues.
        return hasOpenCall ? request.RestCount - 1 : rescuesPerRun;
    }

    void ShowLevel()
    {
        // The "right level" is the recommended one.
        int level = GameData.Instance.ReadDungeonViewRightLevel(Entered.DungeonIndex);
        bool isUsualLevel = level == 0;
        if (isUsualLevel) level = Entered.RightLevel;
        // A recommended level above 1000 means "this level and higher". For example, 1030 means level 30 and higher.
        const int AndHigher = 1000;
        bool includesHigherLevels = level >= AndHigher;
        DifficultyText.Text = includesHigherLevels ? $"{level - AndHigher}～" : $"{level}";
        DifficultyText.Color = includesHigherLevels ? openLevelColor : levelColor;
    }

    string TimeForRescue()
    {
        var server = UiaData.Instance;
        var request = server.CacheRescueCallAll.Find(call => call.RescueRequest.RescueId == rescueId_)?.RescueRequest ?? server.CacheLastGetRescueCall?.RescueRequest;
        if (request?.RescueId != rescueId_) return "";
        return PresentationUtil.DateTimeToSpanString(request.ExpiredAt, PresentationUtil.SpanStringType.None);
    }
}
