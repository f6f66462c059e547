/*
 * Opens guide texts as a card and as balloons, then lets a mask restrict touches to one tile of
 * the hub. Say and Point lock the screen, open a dialog, keep its promise in said, and unlock once
 * that promise settles. Point then starts a lesson on the mask, whose promise goes to touched. The
 * steps in the constructor read both fields to learn whether a dialog or a lesson is over.
 */
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Explains controls of the hub on a card and in balloons. The player can touch only the highlighted control, and the touch reaches it.</summary>
sealed class GuideScene : GameScene
{
    /// <summary>
    /// Each new dialog replaces this promise, so the conditions read the field when they are tested
    /// and see the latest one.
    /// </summary>
    Promise<int> said = new();
    Promise touched = new();

    public GuideScene()
    {
        Do("read all news", News.Read);
        Say("a title and pages", """
            [split:caption]はじめての倉庫[split:money]1200[split:text][teller:POLKA]まいど。倉庫は、あずけるだけなら、お代はいりません。[pr][teller:SUZU][image:tips/Hunger]おなかがへったら、食べよう！[pr]
            """);
        Tap("GuideDialog/Card/Content/Pages/Next");
        Wait(0.7f);
        Look("the last page");
        Tap("GuideDialog/Card/Content/Buttons/OkButton");
        Until("it is closed", () => said.IsSettled && !ScreenLocker.IsModaled);

        // The two pages each end with [pr], so the first tap below turns the page and the second
        // closes the balloon.
        Say("in a balloon", "[fukidashi:-200][teller:DIVU]お知らせします。\n床が、ぬれています。\n三行めまで、読めます。[pr][fukidashi:-200][teller:AKARI][check:0,200,300,120]ここだよ！[pr]");
        Tap("GuideDialog/Balloon/Card");
        Wait(0.5f);
        Look("a part of the screen");
        Tap("GuideDialog/Balloon/Card");
        Until("it is closed", () => said.IsSettled && !ScreenLocker.IsModaled);

        Point("Gacha");
        Do("touch something else", () => Player.Tap(Find("SchoolTop/Ui/Tiles/Shop")));
        // A blocked tap shows in two ways: the lesson's promise is still open, and the hub is
        // still the current frame.
        Check("nothing happens", () => !touched.IsSettled && GroundMain.Instance!.CurrentFrame!.Name == "SchoolTop");
        Tap("SchoolTop/Ui/Tiles/Gacha");
        Until("the tap leads there", () => touched.IsSettled && GroundMain.Instance!.CurrentFrame!.Name == "GachaTop" && !ScreenLocker.IsLocked);
        Check("nothing of it stays", () => !GroundMain.Instance!.MaskController.IsTouchRequired && GroundMain.Instance.MaskController.Find("Gacha") == null);
        // Waits for a control that does not exist. The lesson has to end by itself, and the lock
        // count must be back at 0, which shows that each lock was paired with an unlock.
        Do("wait for what is not there", () => touched = Learn(GroundMain.Instance!.MaskController.WaitMask("Nothing")));
        Until("nobody waits for ever", () => touched.IsSettled && ScreenLocker.Instance.lockCountTutorial_ == 0);
    }

    /// <summary>Runs a lesson and locks the screen meanwhile, as the game does.</summary>
    static Promise Learn(Routine lesson)
    {
        ScreenLocker.LockForTutorial();
        return lesson.AsPromise().Finally(() => ScreenLocker.UnlockForTutorial(0));
    }

    void Say(string look, string text)
    {
        Do($"say it: {look}", () =>
        {
            ScreenLocker.LockForTutorial();
            said = GuideDialog.Open(CommonDialog.Option.NOTICE_CLOSE, text.Trim(), true);
            said.Finally(() => ScreenLocker.UnlockForTutorial(0));
        });
        Wait(0.7f);
        Look(look);
    }

    void Point(string control)
    {
        Do("point at it", () =>
        {
            ScreenLocker.LockForTutorial();
            said = GuideDialog.Open(CommonDialog.Option.NOTICE_CLOSE, $"[fukidashi:][teller:TOBI][mask:{control}]名簿を引くと、だれか来ます！\nだれかは、お楽しみです！[pr]", true);
            // The dialog gives back its own lock before Learn takes a new one for the mask, so
            // each lock keeps its own unlock.
            said.Finally(() =>
            {
                ScreenLocker.UnlockForTutorial(0);
                touched = Learn(GroundMain.Instance!.MaskController.WaitMask(control));
            });
        });
        Until("only that can be touched", () => said.IsSettled && !ScreenLocker.IsLocked && GroundMain.Instance!.MaskController.IsTouchRequired);
        Wait(0.5f);
        Look("a button");
    }
}
