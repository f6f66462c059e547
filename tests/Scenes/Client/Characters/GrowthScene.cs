using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Characters grow with the help of others: from home to the new level.</summary>
sealed class GrowthScene : GameScene
{
    const string Excute = "CharcterStrengthening/TargetPane/Materials/StrengthButton";

    int level;

    public GrowthScene()
    {
        Do("read all news", News.Read);
        Do("have some who can teach", () =>
        {
            GameData.Instance.AddMoney(20000);
            foreach (string teacher in new[] { "practice_3", "practice_3", "practice_4", "practice_4", "practice_5", "gantetsu", "minato", "minato" }) EntryPoints.Core.Player.Receive(new(RewardSort.Character, teacher, 1, 1));
        });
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
        Do("remember the level", () => level = Level);
        Look("nobody helps yet");
        ChooseHelpers("practice_3", "minato");
        Look("before and after");
        Tap(Excute);
        Answer("a question", 0);
        Answer("a warning", 2);
        Until("the show has begun", () => Scenes.FindComponent<Production>() != null);
        Wait(1.4f);
        Look("they teach");
        Wait(1.3f);
        Look("learnt");
        SeeResult("success");
        Answer("a new rank", 0);
        Arrive("CharcterStrengthening");
        Check("the level has risen", () => Level > level);
        Look("grown");
        ChooseHelpers("practice_5", "practice_4", "practice_4");
        Tap(Excute);
        Answer("another question", 0);
        Answer("another warning", 2);
        Until("the show has begun", () => Scenes.FindComponent<Production>() != null);
        Wait(0.8f);
        Do("skip it", () => Player.Tap(Find("Production")));
        SeeResult("all that there is to learn");
        Answer("the highest level", 0);
        Arrive("CharcterSelectBaseBorad");
        Do("begin the game anew", () => GameSceneManager.Instance.RestartApplication(false));
        Wait(1);
        EnterGame();
        Check("the level is kept", () => GameData.Instance.GetPartyWarehouse().Any(who => who.GetLevel() == who.GetMaxLevel()));
    }

    void ChooseHelpers(params string[] codes)
    {
        Tap("CharcterStrengthening/TargetPane/Materials/Places/A");
        Arrive("CharcterPowerUpSelectBaseBorad");
        Look($"who can teach, {codes[0]}");
        foreach (string code in codes) Choose(code);
        Wait(0.3f);
        Look($"what they would teach, {codes[0]}");
        Tap("CharcterPowerUpSelectBaseBorad/Column/Footer/Decide");
        Arrive("CharcterStrengthening");
    }

    void SeeResult(string what)
    {
        Until("the result is there", () => Scenes.FindComponent<WaitForTap>() != null);
        Wait(0.3f);
        Look(what);
        Do("go on", () => Scenes.FindComponent<WaitForTap>()!.OnButtonClick(0));
        Wait(0.4f);
    }

    static int Level => int.Parse(GroundMain.Instance!.CurrentFrame!.Get<GroundCharacterDetailStr>()!.NormalStatus.levelUI.level_.Text);

    void Choose(string code) => Do($"choose {code}", () => Player.Tap(GroundMain.Instance!.CurrentFrame!.Get<CharcterSelect>()!.ListController.Items
        .Select(item => item.Obj!.Find("CharacterThumbnail")!).First(tile => IsFree(tile.Get<CharacterThumbnail>()!, code))));

    static bool IsFree(CharacterThumbnail tile, string code) => tile is { DisableState: CharacterThumbnail.DisableStateType.None, Checked: false }
        && (uint)tile.PartyStatus!.GetCreatureIndex() == GameCore.Data.MasterTables.Shared.Key<dg.creature.Index>(code);

    void Answer(string question, int button)
    {
        Until(question, () => Scenes.FindComponent<CommonDialog>() != null && !ScreenLocker.IsLocked);
        Wait(0.6f);
        Look(question);
        Do("agree", () => Scenes.FindComponent<CommonDialog>()!.Close(button));
        Wait(0.4f);
    }

    void Arrive(string screen)
    {
        Until("it is there", () => GroundMain.Instance?.CurrentFrame?.Name == screen && !ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
    }
}
