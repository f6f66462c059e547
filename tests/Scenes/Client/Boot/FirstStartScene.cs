/*
 * Plays a first start from the cleared store to the hub, answering what the game asks on the way,
 * and then starts a second time to see what is still asked. After that it links the account from
 * the reminder and shows the panel for an interrupted run. Answer deals with the dialogs derived
 * from BootstrapDialog, while the name and the linking use CommonDialog and are closed directly.
 * The order of the steps has to follow the order in which the game asks.
 */
using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>
/// Goes through each step of a player's first start. Then starts the game again, links the account with another service, and shows the question about
/// an interrupted run.
/// </summary>
sealed class FirstStartScene : TestScene
{
    public FirstStartScene()
    {
        Until("the title can be touched", () => Boot is { IsTitleReady: true });
        Tap("Start");
        Answer("terms");
        Answer("notices");
        Answer("voices");
        Until("the picture's quality is asked", () => Boot!.GraphicLevelSelectDialog.Object.ActiveInTree);
        Wait(1);
        Look("quality");
        Tap("Level1");
        Until("there is something to read", () => Boot!.TipsPanel.Object.ActiveInTree && Boot.Musics.ActiveInTree);
        Wait(0.5f);
        Look("loading");
        Until("the name is asked", () => Scenes.FindComponent<CommonDialogNameInput>() != null);
        Wait(0.5f);
        Look("name");
        // Sets the text and closes the dialog with 0 in place of typing and tapping.
        Do("write it", () =>
        {
            var name = Scenes.FindComponent<CommonDialogNameInput>()!;
            name.Field.Text = "アルト";
            name.Get<CommonDialog>()!.Close(0);
        });
        // The question uses the same component as the input before it. A field that can no longer
        // be edited is what tells the two apart.
        Until("it is asked whether that is it", () => Scenes.FindComponent<CommonDialogNameInput>() is { Field.Interactable: false });
        Wait(0.5f);
        Look("sure of the name");
        Do("keep it", () => Scenes.FindComponent<CommonDialogNameInput>()!.Get<CommonDialog>()!.Close(0));
        Until("the way is open", () => Boot!.StartPanel.ActiveInTree);
        Wait(1);
        Look("way in");
        Tap("StartPanel/GameStart");
        Until("home", IsHome);
        Check("the name is kept", () => UiaData.Instance.Player.Name == "アルト");

        ReturnToTitle();
        Tap("Start");
        // On the second start the scene answers no questions: after the news, the way has to open
        // without terms, voices, quality or name.
        Until("there are news to read", () => Boot!.WebView.Object.ActiveInTree);
        Until("the way is open at once", () => Boot!.StartPanel.ActiveInTree);
        Wait(1);
        Look("second start");
        // Changes the stored value in place of waiting, so that the next tap on GameStart brings
        // the reminder.
        Do("weeks pass", () => KeyValueStore.Shared.Set(Client.GameData.LINKAGE_POPUP_RESTRICTED, 1));
        Tap("StartPanel/GameStart");
        Answer("reminder");
        Until("the account can be left somewhere", () => Scenes.FindComponent<CommonDialog>() != null);
        Wait(0.5f);
        Look("where to leave it");
        // In this dialog the number 2 means the first place.
        Do("choose the first place", () => Scenes.FindComponent<CommonDialog>()!.Close(2));
        Answer("leave it there");
        // Both conditions count: the account must be linked, and a dialog must be there for
        // PressBack to close.
        Until("it has arrived", () => UiaData.Instance.Player.HasLinkedSNS() && Scenes.FindComponent<CommonDialog>() != null);
        Wait(0.5f);
        Do("that is all", Player.PressBack);
        Until("the way is open again", () => !Boot!.DataLinkage.Active);

        // No run is really cut off. The step enters party 0 as the interrupted one and swaps the
        // panels itself, because StartPanel is already showing.
        Do("remember a run that was cut off", () =>
        {
            EntryPoints.Core.Runs.InterruptedParty = 0;
            Boot!.StartPanel.Active = false;
            Boot.ResumePanel.Active = true;
        });
        Look("run to go on with");
        Tap("ResumePanel/GameStart");
        Until("nobody ends it in passing", () => Scenes.FindComponent<BootstrapCommonDialog>() != null);
        Wait(0.4f);
        Look("ending it");
        // Refusing must close the question and nothing more, so the panel has to be there
        // afterwards.
        Tap("ReverseNo");
        Wait(0.5f);
        Check("the run can still go on", () => Boot!.ResumePanel.ActiveInTree);
    }

    static Bootstrap? Boot => BootstrapBase.Instance as Bootstrap;

    /// <summary>
    /// The title must be gone and the hub must show its top frame. While the hub is still loading,
    /// the null checks make this false instead of failing.
    /// </summary>
    static bool IsHome() => BootstrapBase.Instance == null && GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop";

    protected override void Open()
    {
        KeyValueStore.Shared.Clear();
        // The list of files is a file of its own, which clearing the key store does not remove.
        SkUtil.DeleteFile(SkAssetInfo.GetAssetListFileName());
        EntryPoints.Core = new();
        Scenes.Load("BootstrapMain");
    }

    void ReturnToTitle()
    {
        Do("go to the title", () => Client.Shell.GameSceneManager.Instance.RestartApplication(false));
        Until("the title can be touched again", () => Boot is { IsTitleReady: true });
    }

    /// <summary>
    /// Accepts any open BootstrapDialog, since question is used just for names and pictures. The
    /// wait at the end keeps the next Answer from finding the dialog that is still closing.
    /// </summary>
    void Answer(string question)
    {
        Until($"{question}: asked", () => Scenes.FindComponent<BootstrapDialog>() != null);
        Wait(0.4f);
        Look(question);
        Do("yes", () => Scenes.FindComponent<BootstrapDialog>()!.OnButtonClick(0));
        Wait(0.5f);
    }
}
