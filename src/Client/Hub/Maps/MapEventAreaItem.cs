using Quorlane.Client.Assets;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.world.area.Category;

namespace Quorlane.Client.Hub;

/// <summary>An entry in the list of events: the banner of an area, or of the weekend.</summary>
public sealed class MapEventAreaItem : Component
{
    const int AlmostYear = 360;

    Action? onClick;

    public Image BannerImage { get; set; } = null!;
    public Label TimeLimitText { get; set; } = null!;
    public Label CategoryName { get; set; } = null!;
    public Image CategoryPlate { get; set; } = null!;
    public Image RescueMark { get; set; } = null!;
    public SceneObject PortalMark { get; set; } = null!;

    // Colours for areas that come regularly, for areas that are open only for some time, and for areas that need keys.
    public Color RegularColor { get; set; }
    public Color LimitedColor { get; set; }
    public Color KeyColor { get; set; }

    public void OnEventButtonClick() => onClick?.Invoke();

    public void Redraw(GroundMapEventArea.WeekEndAreaInfo weekend, Action click)
    {
        Show(weekend.Banner, Words.Of(MAP_EVENT__CATEGORY_WEEKEND), RegularColor, weekend.EndDate, click);
        RescueMark.Object.Active = false;
        PortalMark.Active = false;
    }

    /// <param name="showsEnd">Whether to show until when the area is open.</param>
    public void Redraw(world.area.DataInfo area, bool showsEnd, Action click)
    {
        var (text, color) = area.CategoryInfo switch
        {
            CATEGORY_SCENARIO => (MAP_EVENT__CATEGORY_SCENARIO, RegularColor),
            CATEGORY_WEAPON => (MAP_EVENT__CATEGORY_WEAPON, RegularColor),
            CATEGORY_WEEKDAY => (MAP_EVENT__CATEGORY_WEEKDAY, RegularColor),
            CATEGORY_KEY => (MAP_EVENT__CATEGORY_KEY, KeyColor),
            CATEGORY_GUILD => (MAP_EVENT__CATEGORY_GUILD, RegularColor),
            CATEGORY_BABEL => (MAP_BABEL_AREA__CAPTION, RegularColor),
            CATEGORY_OTHER => (MAP_EVENT__CATEGORY_OTHER, LimitedColor),
            _ => (MAP_EVENT__CATEGORY_CHARACTER, LimitedColor),
        };
        DateTime? end = showsEnd && !IsOpenAllYear(area) && EndOf(area) is var last && last > GameData.GetNow() ? last : null;
        Show(BannerOf(area), area.EventCaptionText is { Length: > 0 } own ? own : Words.Of(text), color, end, click);
        bool hasRescue = GameData.Instance.IsRescueDungeon() is var waiting and not 0 && area.Dungeons.Any(dungeon => dungeon.DungeonIndex == waiting);
        RescueMark.Object.Active = hasRescue;
        RescueMark.Sprite = IconManager.GetUiICon(
            UiaData.Instance.Player.RescueRequest.State == UiaPlayer.CRescueRequest.ERescueState.RESCUED ? "UI_Icon_Help_Recovery" : "UI_Icon_Help_Team");
        PortalMark.Active = !hasRescue && area.Dungeons.Any(dungeon => dungeon.TotalState.portalOpenFloor != 0);
    }

    /// <summary>
    /// Returns when an area closes. Areas for certain weekdays close at midnight, or at the end of the weekend. An area that the player has discovered
    /// closes soon after the discovery.
    /// </summary>
    internal static DateTime EndOf(world.area.DataInfo area) => area.IsFriendDungeon ? area.FoundUntil : area.Cycle == 0 ? area.EndDateTime
        : GameData.GetNow() is var now && GroundMapEventArea.GetWeekEndAreaInfo(now) is { } weekend ? weekend.EndDate : now.Date.AddDays(1);

    /// <summary>Returns whether an area is open all year. The end of the year is then not shown, because the area opens again on the next day.</summary>
    static bool IsOpenAllYear(world.area.DataInfo area) => area is { IsFriendDungeon: false, Cycle: 0 } && (area.EndDateTime - area.StartDateTime).TotalDays > AlmostYear;

    internal static string BannerOf(world.area.DataInfo area) =>
        area.RevivalBannerTextOrNull is { Length: > 0 } again ? again : area.IsDifficultyExtended ? area.EventBannerExtendedImage : area.EventBannerImage;

    void Show(string banner, string category, Color color, DateTime? end, Action click)
    {
        onClick = click;
        CategoryName.Text = category;
        CategoryPlate.Color = color;
        TimeLimitText.Object.Parent!.Active = end != null;
        if (end is { } until) TimeLimitText.Text = new XString.ID(MAP_EVENT__TEXT_UNTIL).Get().WithFutureTime(until);
        BannerImage.Show(IconManager.GetLargeImage(banner, Object));
    }
}
