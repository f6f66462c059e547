using Quorlane.Client.Assets;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.world.area.Category;

namespace Quorlane.Client.Hub;

/// <summary>An entry in the list of events: the banner of one area, or the banner for all weekend areas.</summary>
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

    /// <summary>The colour for areas that open regularly.</summary>
    public Color RegularColor { get; set; }
    /// <summary>The colour for areas that are open only for a limited time.</summary>
    public Color LimitedColor { get; set; }
    /// <summary>The colour for areas that need keys.</summary>
    public Color KeyColor { get; set; }

    public void OnEventButtonClick() => onClick?.Invoke();

    public void Redraw(GroundMapEventArea.WeekEndAreaInfo weekend, Action click)
    {
        Show(weekend.Banner, Words.Of(MAP_EVENT__CATEGORY_WEEKEND), RegularColor, weekend.EndDate, click);
        RescueMark.Object.Active = false;
        PortalMark.Active = false;
    }

    /// <param name="showsEnd">Whether to show the time at which the area closes.</param>
    public void Redraw(world.area.DataInfo area, bool showsEnd, Action click)
    {
        var (text, color) = CategoryOf(area);
        DateTime? end = showsEnd && !IsOpenAllYear(area) ? EndOf(area) : null;
        if (end <= GameData.GetNow()) end = null;
        string category = area.EventCaptionText is { Length: > 0 } caption ? caption : Words.Of(text);
        Show(BannerOf(area), category, color, end, click);
        ShowMarks(area);
    }

    (MESSAGE_MD_COMMON Text, Color Color) CategoryOf(world.area.DataInfo area) => area.CategoryInfo switch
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

    void ShowMarks(world.area.DataInfo area)
    {
        var rescueDungeon = GameData.Instance.IsRescueDungeon();
        bool hasRescue = rescueDungeon != 0 && area.Dungeons.Any(dungeon => dungeon.DungeonIndex == rescueDungeon);
        RescueMark.Object.Active = hasRescue;
        RescueMark.Sprite = GroundMapMain.OwnRescueIcon;
        PortalMark.Active = !hasRescue && area.Dungeons.Any(dungeon => dungeon.TotalState.portalOpenFloor != 0);
    }

    /// <summary>Returns when an area closes. Areas for certain weekdays close at midnight. At weekends and in some events, they stay open longer.</summary>
    internal static DateTime EndOf(world.area.DataInfo area)
    {
        if (area.IsFriendDungeon) return area.FoundUntil;
        bool hasWeekdays = area.Cycle != 0;
        if (!hasWeekdays) return area.EndDateTime;
        var now = GameData.GetNow();
        return GroundMapEventArea.GetWeekEndAreaInfo(now)?.EndDate ?? now.Date.AddDays(1);
    }

    /// <summary>Returns whether an area is practically always open, because its period lasts nearly a year.</summary>
    static bool IsOpenAllYear(world.area.DataInfo area) => area is { IsFriendDungeon: false, Cycle: 0 } && (area.EndDateTime - area.StartDateTime).TotalDays > AlmostYear;

    internal static string BannerOf(world.area.DataInfo area)
    {
        if (area.RevivalBannerTextOrNull is { Length: > 0 } revivalBanner) return revivalBanner;
        return area.IsDifficultyExtended ? area.EventBannerExtendedImage : area.EventBannerImage;
    }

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
