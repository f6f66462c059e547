/*
 * Carries the game core's screen commands to the pause flags, log window, fader, banner and
 * dungeon screen. The windows and the screen may be null, and their commands are then skipped.
 * Most commands go one way, but releasing a pause also sends an answer to the core.
 */
using Quorlane.Client.Dungeon;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.Script;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Carries out the game core's commands for pauses, messages, fading, and the name of the floor.</summary>
static class ScreenCommands
{
    /// <summary>
    /// Read again on each use, because the entries outlive a single dungeon screen; a stored
    /// reference could point to an earlier one.
    /// </summary>
    static DungeonMain? Screen => GameData.Instance.dungeon;

    /// <summary>
    /// For FADE__SET_REQUEST, colour 0 means black and any other value means white.
    /// </summary>
    public static IEnumerable<Receiver> Receivers =>
    [
        SYSTEM__PAUSE.To(() => GameSystem.Instance.RequestPause = true),
        SYSTEM__PAUSE_RELEASE.To(() =>
        {
            GameSystem.Instance.RequestPauseRelease = true;
            // The answer is made right after the flag is set, without waiting for the flag to be
            // acted on.
            ToNativeController.Instance.MakeCommand_SystemPauseFinished();
        }),
        SYSTEM__PAUSE_TEMP_RELEASE.To(seconds => GameSystem.Instance.SetPauseTempReleaseSec(seconds)),

        MENU__SET_VISIBLE_LOGWINDOW.To(visible => LogWindow.Current?.RequestDisplay(visible)),
        MENU__ADD_STRING_LOGWINDOW.To((text, mode) =>
        {
            LogWindow.Current?.PrintStringStack(text, false, mode);
            // The line enters the history even when there is no log window.
            // MENU__ADD_STRING_HISTORY takes the same path without showing the line in the log.
            AddToHistory(text);
        }),
        MENU__ADD_STRING_HISTORY.To(AddToHistory),
        MENU__PLAY_DUNGEON_SYSTEM_MESSAGE.To(text => GameData.Instance.SetDungeonSystemMessage(text)),
        MENU__SET_VISIBLE_DUNGEON_HEADER_FOOTER.To(visible => GameSceneManager.Instance.SetNativeUIDisp(visible)),
        MENU__SET_DISP_ALL_UI.To(shown => Screen?.SetDispAllUI(shown)),

        FADE__SET_REQUEST.To((type, pattern, seconds, color) => RequestFade((Fader.FadeType)type, (FadeConst.Pattern)pattern, seconds,
            color == 0 ? Fader.ColorType.BLACK : Fader.ColorType.WHITE)),
        FADE__SET_CROSS_FADE_REQUEST.To(seconds => Fader.Current?.CaptureCrossFadein(seconds)),
        FADE__REMOVE_REQUEST.To((seconds, pattern) => Fader.Current?.FadeRemove(seconds, (FadeConst.Pattern)pattern)),

        BANNER__SET_VISIBLE.To(visible => Banner.Current?.SetVisible(visible, true)),
        BANNER__SET_TEXT.To((name, floor) => Banner.Current?.SetText(DungeonName(name), $"{floor}F")),
        BANNER__SET_TEXT_AGING.To((name, floor, text) =>
        {
            Screen?.SetAgingInfo(text, 0);
            // Floor 12 with the text "abc" is shown as "12F(abc)"; BANNER__SET_TEXT would show
            // only "12F".
            Banner.Current?.SetText(DungeonName(name), $"{floor}F({text})");
        }),

        DUNGEON__ANIM_PRELOAD.To(anim => Screen?.PeloadDungeonAnim((Const.DungeonAnim)anim)),
        DUNGEON__ANIM_PLAY.To(anim => Screen?.PlayDungeonAnim((Const.DungeonAnim)anim)),
        DUNGEON__ANIM_DISPOSE.To(anim => Screen?.DisposeDungeonAnim((Const.DungeonAnim)anim)),
        DEBUG__WANING_MESSAGE.To(() => { }),
    ];

    /// <summary>Adds a line to the window with earlier messages.</summary>
    public static void AddToHistory(string text)
    {
        BackLogWindow.Current?.Add(text);
    }

    static string DungeonName(int textId) => GameData.Instance.GetCommonText(textId, OldAPI.CommonTextType.DUNGEON_NAME);

    /// <summary>
    /// Starts a fade unless something else has priority or the wanted state is already reached.
    /// </summary>
    static void RequestFade(Fader.FadeType type, FadeConst.Pattern pattern, float seconds, Fader.ColorType color)
    {
        // The comparison with true lets a fade go ahead when there is no dungeon screen, since
        // null is not true. A running animation to the next floor blocks it.
        if (Screen?.CheckNextFloorAnimation() == true || Fader.Current is not { } curtain) return;
        // A repeated request for a fade that is already complete is ignored, so it does not start
        // again.
        if (!curtain.IsFadeComplete(type, pattern)) curtain.SetFadeParameter(type, color, seconds, pattern, -1, -1);
    }
}
