using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>A class learns all that there is, step by step.</summary>
sealed class ClassLessonScene : GrowingScene
{
    static SkillTreeClassRankDisk Disk => GroundMain.Instance!.CurrentFrame!.Get<SkillTreeClassRankDisk>()!;

    public ClassLessonScene()
    {
        Do("open the lessons", () =>
        {
            GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.MemberClass, true);
            GroundMain.Instance!.OnOpenClassManagementTopWindow();
        });
        Arrive("ClassSkillTreeTop");
        Look("classes");
        Do("choose one", () => GroundMain.SetFrame("menu/Class/SkillTreeClassRankDisk?classIndex=FIGHTER"));
        Arrive("SkillTreeClassRankDisk");
        Do("go back", () => GroundMain.Back());
        Arrive("ClassSkillTreeTop");
        Do("find materials", () =>
        {
            foreach (string code in new[] { "ELEMENT_GEAR", "ELEMENT_GLASS", "ELEMENT_STEEL", "CRYSTAL_RED" }) EntryPoints.Core.Player.Purse.Materials[code] = 10;
            GroundMain.SetFrame("menu/Class/SkillTreeClassRankDisk?classIndex=FIGHTER");
        });
        Arrive("SkillTreeClassRankDisk");
        Look("the first step");
        for (int rank = 1; rank <= 3; rank++) Learn(rank);
        Look("everything is learnt");
        Check("nothing is left", () => Disk.Complete.Active && !Disk.DecideButton.Interactable);
        Do("look at the class", () => Disk.OnClickDetailWindow());
        Wait(0.7f);
        Look("the class");
        Do("close it", () => ScreenLocker.Unmodal());
        Do("see the list", () => Disk.OnClickSkillTreeWindow());
        Arrive("SkillTreeSimpleList");
        Look("list");
        Do("look at a step", () => GroundMain.Instance!.CurrentFrame!.Get<SkillTreeSimpleList>()!.FirstRow.Get<Client.Ui.Widgets.AppButton>()!.Click.Invoke());
        Wait(0.7f);
        Look("a step");
        Do("begin the game anew", () => GameSceneManager.Instance.RestartApplication(false));
        Wait(1);
        EnterGame();
        Check("nothing is forgotten", () => GameData.Instance.GetClassRankAll(dg.xclass.Index.FIGHTER, 0) == 3);
    }

    void Learn(int rank)
    {
        Do("learn", () => Disk.OnButtonClick());
        Answer($"a question, {rank}", 0);
        Until("the show has begun", () => Scenes.FindComponent<Production>() != null);
        Wait(0.9f);
        Look($"light, {rank}");
        SeeResult($"learnt, {rank}");
        Check("the rank has grown", () => GameData.Instance.GetClassRankAll(dg.xclass.Index.FIGHTER, 0) == rank);
    }
}
