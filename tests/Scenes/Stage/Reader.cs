/*
 * Polls a running story until it ends, tapping its skip button or, when that is blocked or
 * inactive, closing an open dialog.
 */
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Skips the rest of a story.</summary>
static class Reader
{
    public static async Routine Skip()
    {
        var story = DramaLogManager.Instance;
        while (story.IsDramaStarted)
        {
            if (!ScreenLocker.IsModaled && story.SkipButton.Active) await Player.Tap(story.SkipButton);
            else if (Homecomer.OpenDialog is { } question && !ScreenLocker.IsLocked) question.Close(0);
            // Without this wait, a round that can do nothing would loop forever within one frame.
            await Wait.NextFrame;
        }
    }
}
