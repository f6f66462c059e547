using Quorlane.Client.Dungeon;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>Pictures a second.</summary>
    public static int GameFrameRate => 30;

    /// <summary>The screen of the run; none outside dungeons.</summary>
    public DungeonMain? dungeon { get; set; }

    /// <summary>What the game core shows of a run.</summary>
    public KorvoMainPanelViewData viewData_ { get; } = new();

    public KorvoItemMenuParameter itemData_ { get; } = new();
    public KorvoDoreoMenuParameter doreoData_ { get; } = new();
    public KorvoSkillShotMenuParameter skillData_ { get; } = new();

    bool isUpdateData, is_open_item_menu, is_open_doreo_menu, is_open_skill_menu;
    bool is_show_foot_menu, is_show_nomove, is_show_rowswapping, is_show_turnaround, is_show_tapdisabled;
    int show_zoom, zoom_param;
    string dungeonSystemMessageText = "";

    // Requests. Whoever serves one takes it back.
    public bool IsNeedUpdate() => isUpdateData;
    public void SetUpdate(bool is_update) => isUpdateData = is_update;
    public bool IsNeedOpenItemMenu() => is_open_item_menu;
    public void SetOpenItemMenu(bool is_open) => is_open_item_menu = is_open;
    public bool IsNeedOpenDoreoMenu() => is_open_doreo_menu;
    public void SetOpenDoreoMenu(bool is_open) => is_open_doreo_menu = is_open;
    public bool IsNeedOpenSkillMenu() => is_open_skill_menu;
    public void SetOpenSkillMenu(bool is_open) => is_open_skill_menu = is_open;

    // What is to be seen at present.
    public bool IsNeedShowFootMenu() => is_show_foot_menu;
    public void SetShowFootMenu(bool is_show) => is_show_foot_menu = is_show;
    public bool IsNeedShowNoMove() => is_show_nomove;
    public void SetShowNoMove(bool is_show) => is_show_nomove = is_show;
    public bool IsNeedShowRowSwapping() => is_show_rowswapping;
    public void SetShowRowSwapping(bool is_show) => is_show_rowswapping = is_show;
    public bool IsNeedShowTurnAround() => is_show_turnaround;
    public void SetShowTurnAround(bool is_show) => is_show_turnaround = is_show;
    public bool IsNeedShowTapDisabled() => is_show_tapdisabled;
    public void SetShowTapDisabled(bool is_show) => is_show_tapdisabled = is_show;
    public int GetNeedShowZoom() => show_zoom;
    public int GetShowZoomParam() => zoom_param;
    public void SetShowZoom(int show, int zoom) => (show_zoom, zoom_param) = (show, zoom);

    /// <summary>A text that the run waits for until the player has read it; empty when there is none.</summary>
    public string GetDungeonSystemMessage() => dungeonSystemMessageText;
    public void SetDungeonSystemMessage(string msg) => dungeonSystemMessageText = msg;

    /// <summary>Reads what the game needs at hand.</summary>
    [Pending]
    public void Initialize() { }
}
