/*
 * Feeds recorded commands of the game core to the client and checks both directions: the models
 * and dialogs that the commands create, and the answers that come back to the core. Open replaces
 * the managers and adds CoreSteps, which exchanges commands and events in every frame. Play writes
 * a part of the file into the core's queue frame by frame, and Ask wraps it with the steps that
 * answer a question. The parts build on each other: "walk" needs the models of "room", and "end"
 * removes them.
 */
using System.Numerics;
using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.Script;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.TestScenes;

/// <summary>
/// Plays commands of the game core from a file: they build a room, move a figure through it and ask questions. The answers return to the core.
/// </summary>
sealed class CommandStreamScene : ClientScene
{
    static readonly CommandFile file = CommandFile.Open("Room");

    static readonly Vector4 amber = new(1, 0.71f, 0.28f, 1), night = new(0.08f, 0.11f, 0.2f, 1), white = Vector4.One;

    public CommandStreamScene()
    {
        Play("room");
        Wait(0.2f);
        Look("room");
        // The numbers are the ids under which the commands registered the models: 1 is the room
        // with its 50 pieces, 2 the figure that walks later.
        Check("everything is there", () => Model(1).ModelObject.Children.Count == 50 && Model(2).IsVisibled && Model(3).IsVisibled);

        Play("walk");
        Look("on the way");
        Play("arrive");
        Wait(0.3f);
        Look("there");
        Check("the middle of the room is reached", () => Model(2).TransformObject.Position is { X: 0, Z: 0 });

        Do("let the core draw", () =>
        {
            var drawing = EntryPoints.Core.Drawing;
            // The points of a strip zigzag between its two edges, so each point after the second
            // adds a triangle: five points give three. The first strip has no texture and fades
            // from amber to night at its tip.
            drawing.AddStrip(null, new(new(40, 1040), amber), new(new(40, 1080), amber), new(new(360, 1040), amber), new(new(340, 1080), amber),
                new(new(400, 1060), night));
            // Four points form a rectangle of 240 by 120. The last pair of each point is its place
            // in the picture, from (0, 0) to (1, 1), so the whole picture 9 is shown once.
            drawing.AddStrip(9, new(new(440, 1000), white, new(0, 0)), new(new(440, 1120), white, new(0, 1)), new(new(680, 1000), white, new(1, 0)),
                new(new(680, 1120), white, new(1, 1)));
        });
        Play("picture");
        Wait(0.1f);
        Look("drawn by the core");
        Do("clear it", () => EntryPoints.Core.Drawing.Clear());

        Ask("question", "YesButton", () => Answer == YesNoMenuResultCode.Yes);
        // Played without Ask, because this question opens no dialog here. It is only left with
        // ScenarioEventManager, with 5 and 6 as the results of its two choices.
        Play("choice");
        Check("the screen of the run shall ask", () => ScenarioEventManager.Instance is { SystemDialogEventEnable: true, SystemDialogSelectItem: [{ result: 5 }, { result: 6 }] });
        Do("take it back, as no run is there to ask", () => ScenarioEventManager.Instance.ClearEventSystemDialog());
        Ask("stairs", null, () => Answer == YesNoMenuResultCode.No);
        // From here on a dungeon exists in the game data, which the next question needs: its check
        // reads GameData.Instance.dungeon.
        Do("enter a dungeon", () =>
        {
            var screen = Layouts.Create("main/DungeonMain").Get<DungeonMain>()!;
            screen.now_dungeon_floor = 3;
            screen.textStageName.Text = "地下水道";
            // Hide the screen. It only tells the game that the party is in a dungeon, and there is no run to show.
            screen.Object.Active = false;
        });
        Ask("stairs of a dungeon", "Button1", () => Answer == YesNoMenuResultCode.Yes && GameData.Instance.dungeon!.IsDispAllUI);
        Ask("rescue", "YesButton", () => Answer == YesNoMenuResultCode.Yes);
        // No is not final for a rescue. The step waits for the dialog that asks again and not for
        // an answer, which the core gets only after two more refusals below.
        Ask("rescue", "NoButton", () => Scenes.FindComponent<DialogRescueRequestLastConfirm>() != null);
        Wait(0.4f);
        Look("defeat");
        Do("accept it", () => Scenes.FindComponent<DialogRescueRequestLastConfirm>()!.OnButtonClickNo());
        Until("the game asks once more", () => Scenes.FindObject("InputField") != null && !ScreenLocker.IsLocked);
        Wait(0.4f);
        // Search beside the text field. All dialogs have a button of this name, but only the front one has a text field.
        Do("be sure", async () => await Player.Tap(Find("InputField").Parent!.Find("YesButton")!));
        Until("the core hears of the defeat", () => Answer == YesNoMenuResultCode.No && !ScreenLocker.IsModaled);
        Ask("no rescue", "OkButton", () => Answer == YesNoMenuResultCode.No);

        // Comes last, as it removes the figures that the earlier parts use.
        Play("end");
        Wait(0.1f);
        Check("the figures are gone", () => Scenes.FindObject("akari") == null && Scenes.FindObject("slime") == null);
    }

    protected override void Open()
    {
        base.Open();
        // Managers that exist already are deleted first, so that none keeps objects or commands
        // from before this scene.
        StopManagers();
        SceneObjectManager.CreateInstance();
        TextureManager.CreateInstance();
        GraphicsSystem.CreateInstance();
        NativeController.CreateInstance();
        ToNativeController.CreateInstance();
        // Opens the first batch of events. CoreSteps ends a batch before it begins the next, so
        // its first End needs this Begin.
        ToNativeController.Instance.Begin();
        ScenarioEventManager.CreateInstance();
        // What the core draws is added after the camera has rendered, so it lies over the room.
        Stage.Light(new(0, 8.4f, 8.6f), down: 46, fieldOfView: 46, turn: 180).AfterRender += NativeController.Instance.UpdateGLFromNaitve;
        // Added last, since its Update uses the managers created above.
        new SceneObject("CoreSteps").Add<CoreSteps>();
    }

    static void StopManagers()
    {
        // The order is the reverse of the one in which Open creates them, so that no manager
        // outlives one it was built upon.
        ScenarioEventManager.DeleteInstance();
        ToNativeController.DeleteInstance();
        NativeController.DeleteInstance();
        TextureManager.DeleteInstance();
        SceneObjectManager.DeleteInstance();
    }

    static int Answer => EntryPoints.Core.YesNo;

    /// <summary>Adds steps that play a part of the file, and answer the question which the part asks.</summary>
    /// <param name="button">The button that answers the question; null for the back key.</param>
    void Ask(string part, string? button, Func<bool> isAnswered)
    {
        Until("nothing is open", () => !ScreenLocker.IsModaled);
        // Without this, an equal answer to an earlier question would pass at once. Two questions
        // in a row are answered with Yes, for example.
        Do("forget the last answer", () => EntryPoints.Core.YesNo = YesNoMenuResultCode.None);
        Play(part);
        // A dialog counts as asking only when it is open and input is free again, as a tap during
        // its opening would be lost.
        Until("the game asks", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.4f);
        Look(part);
        if (button != null) Tap(button);
        else Do("press back", Player.PressBack);
        Until("the core has the answer", () => isAnswered());
    }

    /// <summary>
    /// Works only for ids that the commands have registered as models. Otherwise the cast or the
    /// first use of the result throws.
    /// </summary>
    static ModelBase Model(int id) => (ModelBase)SceneObjectManager.Instance.FindFromNativeControlId(id)!;

    void Play(string part) => Do(part, async () =>
    {
        foreach (var frame in file[part])
        {
            // The commands of one group enter the queue together. The wait then lets CoreSteps
            // carry them out before the next group, so a part with three groups takes three
            // frames.
            foreach (var command in frame) command(EntryPoints.Core.Commands);
            await Engine.Wait.NextFrame;
        }
    });

    /// <summary>Exchanges commands and answers with the game core once per frame, as the running game does.</summary>
    sealed class CoreSteps : Component, IUpdate
    {
        public void Update()
        {
            var commands = NativeController.Instance;
            var events = ToNativeController.Instance;
            // Commands of the core are carried out first, so that events they cause still belong
            // to the current batch.
            commands.BeginCommandBuffer();
            commands.FeedbackToNaitve();
            commands.EndCommandBuffer();
            commands.UpdateFromNaitve();
            // The batch is closed before its events are handed over, and a new one begins at once.
            // Events raised by the updates below, or by input before the next frame, wait there
            // for the next round.
            events.End();
            events.Execute();
            events.Begin();
            SceneObjectManager.Instance.Update();
            SceneObjectManager.Instance.LateUpdate();
        }
    }
}
