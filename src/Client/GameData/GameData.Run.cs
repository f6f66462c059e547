using System.Text;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Values that the game core's commands write, and that the run screen reads later in the same frame.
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

    // Requests from the game core to the run screen. The run screen sets them back to false once it has handled them.
    public bool IsNeedUpdate() => isUpdateData;
    public void SetUpdate(bool is_update) => isUpdateData = is_update;
    public bool IsNeedOpenItemMenu() => is_open_item_menu;
    public void SetOpenItemMenu(bool is_open) => is_open_item_menu = is_open;
    public bool IsNeedOpenDoreoMenu() => is_open_doreo_menu;
    public void SetOpenDoreoMenu(bool is_open) => is_open_doreo_menu = is_open;
    public bool IsNeedOpenSkillMenu() => is_open_skill_menu;
    public void SetOpenSkillMenu(bool is_open) => is_open_skill_menu = is_open;

    // Whether the run screen shows certain buttons and signs. The game core sets these values.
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

    /// <summary>Hides the signs that appear while the player holds a button. The game core cannot do this once another screen is open.</summary>
    public void HideHoldSigns()
    {
        is_show_nomove = false;
        is_show_rowswapping = false;
        is_show_turnaround = false;
        is_show_tapdisabled = false;
    }

    /// <summary>Returns how to change the zoom indicator: 0 hides it, 1 shows it, 2 shows it for a short time, and -1 changes nothing.</summary>
    public int GetNeedShowZoom() => show_zoom;
    public int GetShowZoomParam() => zoom_param;

    public void SetShowZoom(int show, int zoom)
    {
        show_zoom = show;
        zoom_param = zoom;
    }

    /// <summary>Returns a text that the player has to read before the run continues; empty if there is none.</summary>
    public string GetDungeonSystemMessage() => dungeonSystemMessageText;
    public void SetDungeonSystemMessage(string msg) => dungeonSystemMessageText = msg;

    public static bool IsSuspend(PartyUnitPlayingStatus a) => a is PartyUnitPlayingStatus.SuspendPlay or PartyUnitPlayingStatus.SuspendResq;
    public static bool IsInDungoen(PartyUnitPlayingStatus a) => a is PartyUnitPlayingStatus.InDungeonPlay or PartyUnitPlayingStatus.InDungeonResq;

    /// <summary>Returns whether the player is in the hub.</summary>
    public bool IsGround() => GroundMain.Instance != null;

    /// <summary>Returns whether the game is playing automatically, as an endurance test.</summary>
    public bool IsAgingMode() => agingMode_ || fullAutoAgingMode_;
    public bool IsFullAutoAgingMode() => fullAutoAgingMode_;

    /// <summary>Returns whether the game has played automatically at any time since the program started.</summary>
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

    /// <summary>Highlights a party member or monster on the floor, so that the player sees where it is.</summary>
    public static void Highlight(uint who) => Send(MsgV8.PointupPlayerInDungeon, callSite: 3415, (int)who);

    public void WriteNativeTimer() => Send(MsgV8.WriteNativeTimer, callSite: 900001);
    public void ReadNativeTimer() => Send(MsgV8.ReadNativeTimer, callSite: 900002);

    /// <summary>Returns the next lines of the run's play log, which are sent to the server.</summary>
    public List<string> GetDungeonLog(int count)
    {
        int length = Math.Max(0, Bind.KorvoCall_KPILoggerPullString(count));
        return [.. Encoding.UTF8.GetString(Bind.getKorvoBufferKPILog(), 0, length).Split('\n')[..^1]];
    }

    public KorvoCreatureAttrParameterInDungeon GetCreatureAttrParameterInDungeon(int uniqueId) =>
        Read<KorvoCreatureAttrParameterInDungeon>(MsgV8.ReadCreatureAttrInDungeon, callSite: 187, uniqueId);
    public KorvoCreatureAttrParameterInDungeon GetCreatureAttrParameterInDungeonSuketto(int uniqueId) =>
        Read<KorvoCreatureAttrParameterInDungeon>(MsgV8.ReadSukettoCreatureAttrInDungeon, callSite: 187187, uniqueId);
    public KorvoPartyUnitMarkerInDungeon ReadCurrentPartyUnitInDungeon() =>
        Read<KorvoPartyUnitMarkerInDungeon>(MsgV8.ReadCurrentPartyUnitInDungeon, callSite: 23423459);
}
