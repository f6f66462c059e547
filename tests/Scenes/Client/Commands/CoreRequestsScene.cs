/*
 * Sends the core's requests one after another into a running dungeon and waits for the event that
 * reports the end of each. The constructor enters the dungeon, stops its own run, and builds a
 * known room from the command file. Ask then adds a pair of steps for each request: one writes the
 * command, the other polls Heard until the matching event arrives. Requests that need the player
 * or have no answer are written out as single steps.
 */
using Quorlane.Client;
using Quorlane.Client.Script;
using Quorlane.Client.Shell;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.TestScenes;

/// <summary>
/// Lets the game core request everything that it can wait for, such as messages and fades. Checks that the core learns when each of them ends.
/// </summary>
sealed class CoreRequestsScene : GameScene
{
    static readonly CommandFile file = CommandFile.Open("Room");

    /// <summary>
    /// The queue that the client empties in each frame. Next supplies the place into which a single
    /// command is written.
    /// </summary>
    static CommandQueue Core => EntryPoints.Core.Commands;

    public CoreRequestsScene()
    {
        Do("enter the dungeon", FirstDungeon.Enter);
        Until("it is there", () => GameData.Instance.dungeon is { IsFloorPlayable_: true });
        Do("have its run wait", () =>
        {
            // The run would go on sending commands of its own, and the camera would follow them,
            // so both are stopped before the room is built.
            EntryPoints.Core.RunScreen.Close();
            MainCamera.Instance.NativeCameraUpdateEnable = false;
        });
        Do("build a room", () =>
        {
            // Only the first group of the part is sent, all within one step.
            foreach (var command in file["room"][0]) command(Core);
            MainCamera.Instance.SetMainCameraDungeonNormalModeParameter();
            Stage.Sun(turn: 180);
        });
        Wait(0.2f);
        Look("room");

        // Pausing has no answer, so null is passed and the step below looks at the game system
        // itself. Only the release reports its end.
        Ask(SYSTEM__PAUSE, () => SYSTEM__PAUSE.Write(Core.Next()), null);
        Until("time stands still", () => GameSystem.Instance.IsPause);
        Ask(SYSTEM__PAUSE_RELEASE, () => SYSTEM__PAUSE_RELEASE.Write(Core.Next()), SYSTEM__PAUSE_FINISHED);
        Until("time goes on", () => !GameSystem.Instance.IsPause);

        Ask(MODEL__LOAD_CHACHE_RESOURCE, () => MODEL__LOAD_CHACHE_RESOURCE.Write(Core.Next(), 0, "nagi", ""),
            MODEL__LOAD_RESOURCE_CACHE_FINISHED, (int)Crc32.Of("nagi"));
        Ask(SOUND__LOAD, () => SOUND__LOAD.Write(Core.Next(), "bank_se"), SOUND__LOAD_FINISHED, (int)Crc32.Of("bank_se"));
        // No values are given, so any event of this kind will do. The number 5 links the loading
        // to the playing below, which must come second.
        Ask(CUTSCENE__REQUEST_LOAD, () => CUTSCENE__REQUEST_LOAD.Write(Core.Next(), 5, "boss/kingslime", true, true, [], 1), CUTSCENE__LOAD_FINISHED);
        Ask(CUTSCENE__REQUEST_PLAY, () => CUTSCENE__REQUEST_PLAY.Write(Core.Next(), 5, true), CUTSCENE__PLAY_FINISHED);
        Do("uncover what a boss leaves white", () => FADE__SET_REQUEST.Write(Core.Next(), 0, 0, 0.2f, 1));
        Wait(0.3f);
        // The first argument, 2, is the number of the request. The answer repeats it, which shows
        // that it belongs to this request.
        Ask(CUTIN__REQUEST_PLAY, () => CUTIN__REQUEST_PLAY.Write(Core.Next(), 2, "必殺", "ランタン斬り", true), CUTIN__FINISHED, 2);
        Ask(DRAMA__REQUEST_PLAY, () => DRAMA__REQUEST_PLAY.Write(Core.Next(), "ENTER", 1, 1), DRAMA__FINISHED, 0);
        Ask(HINT__REQUEST_DIALOG, () => HINT__REQUEST_DIALOG.Write(Core.Next(), 6, 7), HINT__FINISHED_DIALOG, 6);
        Ask(GUIDE__REQUEST, () => GUIDE__REQUEST.Write(Core.Next(), 8, "GUIDE"), GUIDE__FINISHED, 8);
        Ask(CAMERA__PLAY_ANIMATION, () => CAMERA__PLAY_ANIMATION.Write(Core.Next(), 9, 1, default, true, false, false), CAMERA__FINISHED_ANIMATION, 9);
        Ask(DUNGEON__ANIM_PRELOAD, () => DUNGEON__ANIM_PRELOAD.Write(Core.Next(), 2), ANIM__PRELOAD_END, 2);
        Ask(DUNGEON__ANIM_PLAY, () => DUNGEON__ANIM_PLAY.Write(Core.Next(), 2), ANIM__PLAY_END, 2);
        Ask(CHARACTER__REQUEST_CALC_BODY_POINT, () => CHARACTER__REQUEST_CALC_BODY_POINT.Write(Core.Next(), 2), CHARACTER__CALC_BONE_POINT);
        // The first three values of the answer must be 1, 0, 0.
        Ask(TOUCH__SCREEN_POSITION_TO_PLANE_WORLD_POSITION, () => TOUCH__SCREEN_POSITION_TO_PLANE_WORLD_POSITION.Write(Core.Next(), 360, 640),
            TOUCH__RESULT_SCREEN_POSITION_TO_PLANE_WORLD_POSITION, 1, 0, 0);

        // Not sent through Ask, because the answer comes only after the player has tapped the
        // window, and the tap has to wait until the window is open.
        Do("tell something", () => MENU__PLAY_DUNGEON_SYSTEM_MESSAGE.Write(Core.Next(), "おなかがすいた\n何か食べないと、倒れてしまいそうだ。"));
        Until("the player reads it", () => MessageWindow.Instance.IsOpen);
        Wait(0.4f);
        Look("message");
        Tap("MessageWindow");
        Until("the core hears of it", () => Heard(MENU__DUNGEON_SYSTEM_MESSAGE_FINISHED, []));

        Do("cover the picture", () => FADE__SET_REQUEST.Write(Core.Next(), 1, 0, 0.2f, 0));
        Wait(0.3f);
        Do("uncover it", () => FADE__SET_REQUEST.Write(Core.Next(), 0, 0, 0.2f, 0));
        Wait(0.3f);
    }

    /// <summary>Adds steps that send a command, and wait until the core receives the answer.</summary>
    /// <param name="answer">The answer that the core waits for; null if it does not wait.</param>
    /// <param name="values">The first values that the answer must contain.</param>
    void Ask(NativeCommand command, Action ask, ToNativeCommand? answer, params int[] values)
    {
        Do($"{command}", ask);
        // The pattern unwraps the answer if there is one. With null no second step is added, and
        // the scene goes on right after the command.
        if (answer is { } what) Until($"the core hears {what}", () => Heard(what, values));
    }

    /// <summary>
    /// Looks through the events present at this moment, so it is called again until one fits. Only
    /// the leading values are compared: for [6], an event with 6, 7 fits, one with 7 or without
    /// values does not, and an empty list fits every event of the kind.
    /// </summary>
    static bool Heard(ToNativeCommand what, int[] values) =>
        ClientEvent.Read(EntryPoints.Core.Events).Any(told => told.What == what && told.Values.Take(values.Length).SequenceEqual(values));
}
