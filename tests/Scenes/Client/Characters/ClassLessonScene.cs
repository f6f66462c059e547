/*
 * Takes one class through its lessons, starting just before the end of a disk, so that a single
 * lesson brings on the change to the next. The steps write materials and learnt ranks straight
 * into the player's data, then use OpenLesson and Learn to work through the screens. After the
 * locked step is seen, it is unlocked in the data, and a restart shows whether the ranks were
 * kept.
 */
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

/// <summary>Lets a class learn its skills step by step, from the end of one disk to the start of the next, until a step is locked.</summary>
sealed class ClassLessonScene : GrowingScene
{
    const dg.xclass.Index Class = dg.xclass.Index.FIGHTER;

    /// <summary>
    /// Looked up again at each use, as frames come and go. It works only while the disk is the
    /// current frame.
    /// </summary>
    static SkillTreeClassRankDisk Disk => GroundMain.Instance!.CurrentFrame!.Get<SkillTreeClassRankDisk>()!;
    static PlayerProgress Progress => EntryPoints.Core.Player.Progress;

    public ClassLessonScene()
    {
        Do("open the lessons", () =>
        {
            GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.MemberClass, true);
            GroundMain.Instance!.OnOpenClassManagementTopWindow();
        });
        Arrive("ClassSkillTreeTop");
        Look("classes");
        OpenLesson("choose one");
        Do("go back", () => GroundMain.Back());
        Arrive("ClassSkillTreeTop");
        Do("find materials, and learn most of the first disk", () =>
        {
            foreach (string material in new[] { "ELEMENT_STAR", "ELEMENT_STONE", "BLOOM_RED" }) EntryPoints.Core.Player.Purse.Materials[material] = 100;
            // Subtraction binds tighter than the shift: (512 - 1) << 1 is 1022, so bits 1 to 9 are
            // set and bit 0 stays clear. The next rank to learn is then 10.
            Progress.ClassLevels[(int)Class] = (1 << 9) - 1 << 1;
        });
        // The disk is opened again so that it is built from the progress just written.
        OpenLesson("come again");
        Look("the last of a disk");
        Learn(10);
        Wait(0.75f);
        Look("the disk changes");
        Until("the next disk is there", () => !ScreenLocker.IsLocked);
        Look("the next disk");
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
        Tap("Row/Name");
        Wait(0.7f);
        Look("a step");
        Do("unlock the last one, and learn it", () =>
        {
            ScreenLocker.Unmodal();
            // Adds bit 11 and keeps the bits that are already set. The modal is closed before
            // this, and going back afterwards shows the disk with the new progress.
            Progress.ClassLevels[(int)Class] |= 1 << 11;
            GroundMain.Back();
        });
        Arrive("SkillTreeClassRankDisk");
        Check("nothing is left", () => Disk.Complete.Active && !Disk.DecideButton.Interactable);
        Look("everything is learnt");
        Do("begin the game anew", () => GameSceneManager.Instance.RestartApplication(false));
        Wait(1);
        EnterGame();
        // Accepts any rank from 10 up, so it shows that the lesson survived the restart but does
        // not insist on rank 11.
        Check("nothing is forgotten", () => GameData.Instance.GetClassRankAll(Class, 0) >= 10);
    }

    void OpenLesson(string how)
    {
        // The class goes into the address by its enum name, so the query reads classIndex=FIGHTER.
        Do(how, () => GroundMain.SetFrame($"menu/Class/SkillTreeClassRankDisk?classIndex={Class}"));
        Arrive("SkillTreeClassRankDisk");
    }

    void Learn(int rank)
    {
        // The caller must have the disk open with the rank before this one learnt, because the
        // last check wants exactly this rank. The light is looked at 0.9 seconds into the show,
        // before SeeResult taps the result away.
        Do("learn", () => Disk.OnButtonClick());
        AnswerQuestion($"a question, {rank}");
        Until("the show has begun", () => Scenes.FindComponent<Production>() != null);
        Wait(0.9f);
        Look($"light, {rank}");
        SeeResult($"learnt, {rank}");
        Check("the rank has grown", () => GameData.Instance.GetClassRankAll(Class, 0) == rank);
    }
}
