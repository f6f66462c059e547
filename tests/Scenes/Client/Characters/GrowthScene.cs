/*
 * Raises one character twice by fusing others into it, reaching the strengthening screen through
 * the menu as a player would. The first round watches the whole show and compares the level with
 * the one remembered before it; the second skips the show and ends at the highest level. A restart
 * then shows whether the result was kept. The order is fixed, as the second round uses helpers
 * that the first has left over.
 */
using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Fuses characters to raise the level of another one, from the home screen to the new level.</summary>
sealed class GrowthScene : GrowingScene
{
    const string Board = "CharcterPowerUpSelectBaseBorad", Excute = "CharcterStrengthening/TargetPane/Materials/StrengthButton";

    int level;

    /// <summary>
    /// The second round chooses practice_4 twice, so two of them join. More than one minato is
    /// needed too, as one grows while another helps.
    /// </summary>
    public GrowthScene() : base(("practice_3", 1), ("practice_3", 1), ("practice_4", 1), ("practice_4", 1), ("practice_5", 1), ("gantetsu", 1), ("minato", 1), ("minato", 1))
    {
        Do("open the way there", () => GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.MemberStrength, true));
        Tap("MenuButton");
        Wait(0.5f);
        Tap("Menu:char");
        Wait(0.2f);
        Tap("Menu:member_str");
        Arrive("CharacterStrTop");
        Look("ways to grow");
        Tap("CharacterStrTop/Ways/Strengthening");
        Arrive("CharcterSelectBaseBorad");
        Look("who shall grow");
        Choose("minato");
        Arrive("CharcterStrengthening");
        // Read inside a step, because the screen that shows the level does not exist while the
        // constructor runs.
        Do("remember the level", () => level = Level);
        Look("nobody helps yet");
        ChooseHelpers(Board, "practice_3", "minato");
        Arrive("CharcterStrengthening");
        Look("before and after");
        Tap(Excute);
        AnswerQuestion("a question");
        // This round has a second question, a warning, as a minato is among the helpers. The later
        // round uses only practice characters and expects a single question.
        AnswerQuestion("a warning");
        Until("the show has begun", () => Scenes.FindComponent<Production>() != null);
        Wait(1.4f);
        Look("they teach");
        Wait(1.3f);
        Look("learnt");
        SeeResult("success");
        LookAndClose("a new rank");
        Arrive("CharcterStrengthening");
        Check("the level has risen", () => Level > level);
        Look("grown");
        ChooseHelpers(Board, "practice_5", "practice_4", "practice_4");
        Arrive("CharcterStrengthening");
        Tap(Excute);
        AnswerQuestion("another question");
        Until("it begins, as nobody is lost who is there for anything else", () => Scenes.FindComponent<Production>() != null);
        Wait(0.8f);
        // A tap on the show itself ends it early, so the result is awaited without the longer
        // waits of the first round.
        Do("skip it", () => Player.Tap(Find("Production")));
        SeeResult("all that there is to learn");
        LookAndClose("the highest level");
        // At the highest level there is nothing more to teach, so the board for choosing who shall
        // grow comes next, not the strengthening screen.
        Arrive("CharcterSelectBaseBorad");
        Do("begin the game anew", () => GameSceneManager.Instance.RestartApplication(false));
        Wait(1);
        EnterGame();
        // Looks for anybody at their highest level, since the character object from before the
        // restart is not kept.
        Check("the level is kept", () => GameData.Instance.GetPartyWarehouse().Any(who => who.GetLevel() == who.GetMaxLevel()));
    }

    /// <summary>
    /// Parses the number that the screen shows, so the check covers the display too. It works only
    /// while the strengthening screen is the current frame.
    /// </summary>
    static int Level => int.Parse(GroundMain.Instance!.CurrentFrame!.Get<GroundCharacterDetailStr>()!.NormalStatus.levelUI.level_.Text);
}
