using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>A test scene that starts the whole game and goes from the title to the home page.</summary>
public abstract class GameScene : TestScene
{
    protected override void Open()
    {
        KeyValueStore.Shared.Clear();
        // Create a new core, because the party of an earlier scene may still be in a dungeon.
        EntryPoints.Core = new();
        Scenes.Load("BootstrapMain");
    }

    protected GameScene() => EnterGame();

    protected void EnterGame()
    {
        Until("the title is there", () => BootstrapBase.Instance is Bootstrap { IsTitleReady: true });
        Until("the home page is there", Newcomer.TryEnterGame);
        Wait(1);
    }

    /// <summary>Adds steps that open a screen of the hub and wait for it.</summary>
    protected void Open(string screen)
    {
        Do($"open {screen}", () => GroundMain.SetFrame($"menu/{screen}"));
        Arrive(screen.Split('?')[0]);
    }

    protected void Arrive(string screen)
    {
        Until($"{screen} is there", () => GroundMain.Instance?.CurrentFrame?.Name == screen && !ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
    }

    /// <summary>The open dialogs, with the top one last.</summary>
    internal static IEnumerable<CommonDialog> Dialogs =>
        Scenes.AllObjects().Select(at => at.Get<CommonDialog>()).OfType<CommonDialog>().Where(dialog => dialog.m_objectCtrl?.ActiveInTree == true);

    /// <summary>Adds steps that take a picture of the game's message and close it.</summary>
    protected void LookAndClose(string what)
    {
        LookAtMessage(what);
        Do("close it", Player.PressBack);
        Wait(0.6f);
    }

    /// <summary>Adds steps that take a picture of the game's question and answer it with one of the buttons.</summary>
    protected void AnswerQuestion(string question, string button = "YesButton")
    {
        CommonDialog? asked = null;
        LookAtMessage(question);
        Do($"tap {button}", () => Player.Tap((asked = Dialogs.Last()).Object.Find(button)!));
        Until("it is answered", () => !asked!.IsAlive);
    }

    protected void LookAtMessage(string what)
    {
        Until($"{what}: the game speaks", () => Dialogs.Any() && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look(what);
    }
}
