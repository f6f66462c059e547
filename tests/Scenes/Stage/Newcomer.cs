using Quorlane.Client;
using Quorlane.Client.Boot;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Script;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.Records;

namespace Quorlane.TestScenes;

/// <summary>Somebody who only wants to play: touches the title, agrees to everything and has any name.</summary>
static class Newcomer
{
    /// <summary>Does what the way into the game waits for now.</summary>
    /// <returns>True in the school, or in the dungeon where a run goes on.</returns>
    public static bool GoesOn()
    {
        // Nobody explains anything, so that scenes find the screens as they are from day to day.
        HintManager.Current?.AllOpenFlag();
        if (BootstrapBase.Instance is not Bootstrap boot)
            return GameSystem.IsValid && GameSystem.Instance.StartedGameMainMode && (GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop" || GameData.Instance.dungeon != null);
        if (Scenes.FindComponent<BootstrapDialog>() is { } question) question.OnButtonClick(question is DialogTakeOverInfo ? DialogTakeOverInfo.Later : 0);
        else if (Scenes.FindComponent<CommonDialogNameInput>() is { } name) Name(name);
        else if (boot.ResumePanel.ActiveInTree) boot.OnResumeStartClick();
        else if (boot.StartPanel.ActiveInTree) boot.OnGameStartClick();
        else if (boot.GraphicLevelSelectDialog.Object.ActiveInTree) boot.GraphicLevelSelectDialog.OnButtonClick(1);
        else if (boot.IsTitleReady) boot.OnTitleClosed();
        return false;
    }

    /// <summary>Has seen everything that the story tells in dungeons, and so is not held up by it.</summary>
    public static void KnowStory()
    {
        foreach (var dungeon in ScenarioEvent.All.Select(story => story.dungeon_).Distinct())
            GameData.Instance.ModifyDungeonBookState(dungeon, -1, KorvoConst.ModifyDungeonBookStateMethod.Scenario);
    }

    static void Name(CommonDialogNameInput dialog)
    {
        if (dialog.Field.Text == "") dialog.Field.Text = "アルト";
        dialog.Get<CommonDialog>()!.Close(0);
    }
}
