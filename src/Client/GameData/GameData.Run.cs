using System.Text;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// What the game core shows of a run. The frame's commands write it, and the run's screen, which comes later in the same frame, reads it.
public sealed partial class GameData
{
    public KorvoMainPanelViewData viewData_ { get; } = new();
    public KorvoItemMenuParameter itemData_ { get; } = new();
    public KorvoDoreoMenuParameter doreoData_ { get; } = new();
    public KorvoSkillShotMenuParameter skillData_ { get; } = new();

    bool isUpdateData, is_open_item_menu, is_open_doreo_menu, is_open_skill_menu;
    bool is_show_foot_menu, is_hide_foot_menu, is_show_nomove, is_show_rowswapping, is_show_turnaround, is_show_tapdisabled;
    int show_zoom, zoom_param;
    string dungeonSystemMessageText = "";
    bool agingMode_, fullAutoAgingMode_, agingModeOnce_;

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
    public bool IsNeedHideFootMenu() => is_hide_foot_menu;
    public void SetHideFootMenu(bool is_hide) => is_hide_foot_menu = is_hide;
    public bool IsNeedShowNoMove() => is_show_nomove;
    public void SetShowNoMove(bool is_show) => is_show_nomove = is_show;
    public bool IsNeedShowRowSwapping() => is_show_rowswapping;
    public void SetShowRowSwapping(bool is_show) => is_show_rowswapping = is_show;
    public bool IsNeedShowTurnAround() => is_show_turnaround;
    public void SetShowTurnAround(bool is_show) => is_show_turnaround = is_show;
    public bool IsNeedShowTapDisabled() => is_show_tapdisabled;
    public void SetShowTapDisabled(bool is_show) => is_show_tapdisabled = is_show;

    /// <summary>The player holds nothing any more, and the game core may have no time to say so.</summary>
    public void HideWhatIsHeld() => is_show_nomove = is_show_rowswapping = is_show_turnaround = is_show_tapdisabled = false;

    /// <summary>0 for no zoom, 1 for one that stays, 2 for a short one; below 0 nothing changes.</summary>
    public int GetNeedShowZoom() => show_zoom;
    public int GetShowZoomParam() => zoom_param;

    public void SetShowZoom(int show, int zoom)
    {
        show_zoom = show;
        zoom_param = zoom;
    }

    /// <summary>A text that the run waits for until the player has read it; empty when there is none.</summary>
    public string GetDungeonSystemMessage() => dungeonSystemMessageText;
    public void SetDungeonSystemMessage(string msg) => dungeonSystemMessageText = msg;

    public static bool IsSuspend(PartyUnitPlayingStatus a) => a is PartyUnitPlayingStatus.SuspendPlay or PartyUnitPlayingStatus.SuspendResq;
    public static bool IsInDungoen(PartyUnitPlayingStatus a) => a is PartyUnitPlayingStatus.InDungeonPlay or PartyUnitPlayingStatus.InDungeonResq;

    /// <summary>The player is in the hub.</summary>
    public bool IsGround() => GroundMain.Instance != null;

    /// <summary>The game plays itself, as a test.</summary>
    public bool IsAgingMode() => agingMode_ || fullAutoAgingMode_;
    public bool IsFullAutoAgingMode() => fullAutoAgingMode_;

    /// <summary>It has done so at some time since the start.</summary>
    public bool IsAgingModeOnce() => agingModeOnce_;

    public void SetAgingMode(bool enabled)
    {
        agingMode_ = enabled;
        agingModeOnce_ |= enabled;
    }

    public void SetFullAutoAgingMode(bool enabled)
    {
        fullAutoAgingMode_ = enabled;
        SetAgingMode(enabled);
    }

    /// <summary>Shows the player where somebody of the run is.</summary>
    public static void PointOut(uint who) => Send(MsgV8.PointupPlayerInDungeon, 3415, (int)who);

    public void WriteNativeTimer() => Send(MsgV8.WriteNativeTimer, 900001);
    public void ReadNativeTimer() => Send(MsgV8.ReadNativeTimer, 900002);

    /// <summary>The next lines of the run's log, which the server gets.</summary>
    public List<string> GetDungeonLog(int count)
    {
        int length = Math.Max(0, Bind.KorvoCall_KPILoggerPullString(count));
        return [.. Encoding.UTF8.GetString(Bind.getKorvoBufferKPILog(), 0, length).Split('\n')[..^1]];
    }

    public KorvoCreatureAttrParameterInDungeon GetCreatureAttrParameterInDungeon(int uniqueId) =>
        Read<KorvoCreatureAttrParameterInDungeon>(MsgV8.ReadCreatureAttrInDungeon, 187, uniqueId);
    public KorvoCreatureAttrParameterInDungeon GetCreatureAttrParameterInDungeonSuketto(int uniqueId) =>
        Read<KorvoCreatureAttrParameterInDungeon>(MsgV8.ReadSukettoCreatureAttrInDungeon, 187187, uniqueId);
    public KorvoPartyUnitMarkerInDungeon ReadCurrentPartyUnitInDungeon() =>
        Read<KorvoPartyUnitMarkerInDungeon>(MsgV8.ReadCurrentPartyUnitInDungeon, 23423459);
}
