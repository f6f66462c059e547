using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>A class learns step by step, from the last of one disk to the first of the next, until the way is locked.</summary>
sealed class ClassLessonScene : GrowingScene
{
    const dg.xclass.Index Class = dg.xclass.Index.FORTUNE;

    static SkillTreeClassRankDisk Disk => GroundMain.Instance!.CurrentFrame!.Get<SkillTreeClassRankDisk>()!;
    static PlayerProgress Progress => EntryPoints.Core.Player.Progress;

    public ClassLessonScene()
    {
        Do("open the lessons", () =>
        {
            WriteSteps();
            GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.MemberClass, true);
            GroundMain.Instance!.OnOpenClassManagementTopWindow();
        });
        Arrive("ClassSkillTreeTop");
        Look("classes");
        Open("choose one");
        Do("go back", () => GroundMain.Back());
        Arrive("ClassSkillTreeTop");
        Do("find materials, and learn most of the first disk", () =>
        {
            EntryPoints.Core.Player.Purse.Materials["ELEMENT_GEAR"] = 10;
            Progress.ClassLevels[(int)Class] = (1 << 9) - 1 << 1;
        });
        Open("come again");
        Look("the last of a disk");
        Learn(10);
        Wait(0.75f);
        Look("the disk changes");
        Until("the next disk is there", () => !ScreenLocker.IsLocked);
        Look("the next disk");
        Learn(11);
        Check("the last step is locked", () => !Disk.DecideButton.Interactable && Disk.Step.LockImage.Active);
        Look("locked");
        Do("look at the class", () => Disk.OnClickDetailWindow());
        Wait(0.7f);
        Look("the class");
        Do("close it", () => ScreenLocker.Unmodal());
        Do("see the list", () => Disk.OnClickSkillTreeWindow());
        Arrive("SkillTreeSimpleList");
        Tap("Row/Skill");
        Wait(0.3f);
        Look("list, and what a skill does");
        Tap("SkillWindowCloseButton");
        Tap("Row/Name");
        Wait(0.7f);
        Look("a step");
        Do("unlock the last one, and learn it", () =>
        {
            ScreenLocker.Unmodal();
            Progress.ClassLevels[(int)Class] |= 1 << 12;
            GroundMain.Back();
        });
        Arrive("SkillTreeClassRankDisk");
        Check("nothing is left", () => Disk.Complete.Active && !Disk.DecideButton.Interactable);
        Look("everything is learnt");
        Do("begin the game anew", () => GameSceneManager.Instance.RestartApplication(false));
        Wait(1);
        EnterGame();
        Check("nothing is forgotten", () => GameData.Instance.GetClassRankAll(Class, 0) >= 11);
    }

    /// <summary>Twelve steps in the place of those that the class has: the tenth brings a recipe alone, and the last is locked.</summary>
    static void WriteSteps()
    {
        var (tables, table) = (MasterTables.Shared, MasterTables.Shared.Of<xd.ClassLevel.DataInfo>());
        if (table.KeyOf("scene_1") != null) return;
        foreach (var step in tables.Rows<xd.ClassLevel.DataInfo>().Where(step => step.classIndex == (uint)Class)) step.classIndex = 0;
        for (int bit = 1; bit <= 12; bit++)
        {
            table.Add($"scene_{bit}", "");
            var step = tables.Row<xd.ClassLevel.DataInfo>($"scene_{bit}");
            (step.classIndex, step.parentIndex) = ((uint)Class, table.KeyOf($"scene_{bit - 1}") ?? 0);
            (step.itemIndex[0], step.itemCount01) = (tables.Key<dg.item.Index>("ELEMENT_GEAR"), 2);
            if (bit == 10) step.recipeIndex = tables.Key<xd.SynthItemRecipe.Index>("FIGHTER_ARMS_03_00");
            else step.skillIndex = tables.Key<dg.skill.Index>(bit % 2 == 0 ? "class_blow_1" : "class_charge_1");
            step.SetViewEffect(bit == 10 ? xd.ClassLevel.ViewEffect.Recipe : bit % 2 == 0 ? xd.ClassLevel.ViewEffect.AddPAttack : xd.ClassLevel.ViewEffect.AddHp);
            step.SetViewValue(bit);
            step.SetVellin(200);
            step.SetBitIndex(bit);
            step.SetYp(bit);
            step.SetHidden(bit == 12);
        }
    }

    void Open(string how)
    {
        Do(how, () => GroundMain.SetFrame($"menu/Class/SkillTreeClassRankDisk?classIndex={Class}"));
        Arrive("SkillTreeClassRankDisk");
    }

    void Learn(int rank)
    {
        Do("learn", () => Disk.OnButtonClick());
        Answer($"a question, {rank}", 0);
        Until("the show has begun", () => Scenes.FindComponent<Production>() != null);
        Wait(0.9f);
        Look($"light, {rank}");
        SeeResult($"learnt, {rank}");
        Check("the rank has grown", () => GameData.Instance.GetClassRankAll(Class, 0) == rank);
    }
}
