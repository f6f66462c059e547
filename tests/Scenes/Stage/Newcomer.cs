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

/// <summary>Simulates a new player who goes straight into the game: touches the title, agrees to everything and accepts any name.</summary>
static class Newcomer
{
    /// <summary>
    /// Presses the button that the start of the game currently waits for. Returns true once the player is at school, or in the dungeon of a run that
    /// continues.
    /// </summary>
    public static bool TryEnterGame()
    {
        // Mark all hints as seen, because they would cover the screens that scenes want to show.
        HintManager.Current?.AllOpenFlag();
        if (BootstrapBase.Instance is not Bootstrap boot) return IsInGame;
        if (Scenes.FindComponent<BootstrapDialog>() is { } question) question.OnButtonClick(question is DialogTakeOverInfo ? DialogTakeOverInfo.Later : 0);
        else if (Scenes.FindComponent<CommonDialogNameInput>() is { } name) Name(name);
        else if (boot.ResumePanel.ActiveInTree) boot.OnResumeStartClick();
        else if (boot.StartPanel.ActiveInTree) boot.OnGameStartClick();
        else if (boot.GraphicLevelSelectDialog.Object.ActiveInTree) boot.GraphicLevelSelectDialog.OnButtonClick(1);
        else if (boot.IsTitleReady) boot.OnTitleClosed();
        return false;
    }

    static bool IsInGame
    {
        get
        {
            if (!GameSystem.IsValid || !GameSystem.Instance.StartedGameMainMode) return false;
            bool isAtHome = GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop";
            return isAtHome || GameData.Instance.dungeon != null;
        }
    }

    /// <summary>Marks all stories in dungeons as seen, so that they do not interrupt the runs of a scene.</summary>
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
