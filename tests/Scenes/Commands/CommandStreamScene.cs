/*
 * Replays a recorded command file into the game core's command buffer and checks both what the
 * client shows and what it answers. The constructor lists the steps; Play feeds one named part of
 * the file, one recorded frame for each engine frame. Open rebuilds the managers and adds a
 * CoreSteps component, which in each frame brings the commands to the client and the client's
 * events back. The events gather in a list that the steps search, while yes or no answers are read
 * from the core itself.
 */
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;
using Quorlane.Client.Native;
using Quorlane.Client.Script;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Scenes;

/// <summary>A recorded list of commands builds a room, moves somebody through it and asks questions. The answers come back to the game core.</summary>
sealed class CommandStreamScene : ClientScene
{
    static readonly CommandFile file = CommandFile.Open("Room");

    readonly List<ClientEvent> told = [];

    public CommandStreamScene()
    {
        Play("room");
        Wait(0.2f);
        Look("room");
        Check("everything is there", () => Model(1).Root.Children.Count == 50 && Model(2).Root.Active && Model(3).Root.Active);

        Play("walk");
        Look("on the way");
        Play("arrive");
        Wait(0.3f);
        Look("there");
        Check("the middle of the room is reached", () => Model(2).Root.Position is { X: 0, Z: 0 });

        Play("question");
        Until("the game asks", () => ScreenLocker.IsModaled);
        Wait(0.4f);
        Look("question");
        Tap("YesButton");
        // Waiting for the lock to go as well matters: otherwise the next wait for a modal window
        // could be met by this one, still closing.
        Until("the core has the answer", () => EntryPoints.Core.YesNo == YesNoMenuResultCode.Yes && !ScreenLocker.IsModaled);

        Play("choice");
        Until("the game asks again", () => ScreenLocker.IsModaled);
        Wait(0.4f);
        Look("choice");
        Tap("NoButton");
        // Only an event with exactly the two values 77 and 6 counts. The whole list is searched,
        // so other events may come before or after it.
        Until("the core hears of the choice", () => told.Any(e => e.What == ToNativeCommand.WINDOW__FINISHED_MSG && e.Values is [77, 6]));

        Play("stairs");
        Until("the game asks for the stairs", () => ScreenLocker.IsModaled);
        Wait(0.4f);
        Look("stairs");
        Do("press back", Player.PressBack);
        Until("the core hears no", () => EntryPoints.Core.YesNo == YesNoMenuResultCode.No && !ScreenLocker.IsModaled);

        Play("end");
        Wait(0.1f);
        Check("the figures are gone", () => Engine.Scenes.FindObject("akari") == null && Engine.Scenes.FindObject("slime") == null);
    }

    protected override void Open()
    {
        base.Open();
        StopManagers();
        // The core is reached through a static, so an answer left by an earlier scene would
        // otherwise meet the first wait at once.
        EntryPoints.Core.YesNo = YesNoMenuResultCode.None;
        told.Clear();
        SceneObjectManager.CreateInstance();
        TextureManager.CreateInstance();
        GraphicsSystem.CreateInstance();
        NativeController.CreateInstance();
        ToNativeController.CreateInstance();
        // CoreSteps ends the event buffer before it begins a new one, so the first frame needs one
        // that is already open.
        ToNativeController.Instance.Begin();
        ScenarioEventManager.CreateInstance();
        Stage.Light(new(0, 8.4f, -8.6f), down: 46, fieldOfView: 46);
        new SceneObject("CoreSteps").Add<CoreSteps>().Told = told.AddRange;
    }

    /// <summary>
    /// Goes in the reverse of the order in which Open creates these managers.
    /// </summary>
    static void StopManagers()
    {
        ScenarioEventManager.DeleteInstance();
        ToNativeController.DeleteInstance();
        NativeController.DeleteInstance();
        TextureManager.DeleteInstance();
        SceneObjectManager.DeleteInstance();
    }

    static ModelBase Model(int id) => (ModelBase)SceneObjectManager.Instance.FindFromNativeControlId(id)!;

    void Play(string part) => Do(part, async () =>
    {
        foreach (var frame in file[part])
        {
            foreach (var command in frame) command(EntryPoints.Core.Commands);
            // Gives CoreSteps a frame to carry these commands over before the next ones are
            // written.
            await Engine.Wait.NextFrame;
        }
    });

    /// <summary>One step of the game core in each frame, as the game makes it.</summary>
    sealed class CoreSteps : Component, IUpdate
    {
        public Action<IEnumerable<ClientEvent>> Told = _ => { };

        public void Update()
        {
            var (commands, events) = (NativeController.Instance, ToNativeController.Instance);
            commands.BeginCommandBuffer();
            commands.FeedbackToNaitve();
            commands.EndCommandBuffer();
            commands.UpdateFromNaitve();
            // Closes and runs what was gathered since the last Begin, then opens a new buffer. The
            // core's events are read only after that.
            events.End();
            events.Execute();
            events.Begin();
            Told(ClientEvent.Read(EntryPoints.Core.Events));
            SceneObjectManager.Instance.Update();
            SceneObjectManager.Instance.LateUpdate();
        }
    }
}
