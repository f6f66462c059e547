using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Closes the news that the game shows when the player comes home.</summary>
static class News
{
    /// <summary>How many frames must pass without a window before all news counts as read.</summary>
    const int QuietFramesAtEnd = 30;

    /// <summary>Seconds to wait after closing a window. It may still fold up, or open another window.</summary>
    const float Breath = 0.5f;

    /// <summary>Closes one window after another until no new one opens.</summary>
    public static async Routine Read()
    {
        for (int quietFrames = 0; quietFrames < QuietFramesAtEnd; await Wait.NextFrame)
        {
            quietFrames = ScreenLocker.IsModaled ? 0 : quietFrames + 1;
            bool canClose = ScreenLocker.IsModaled && !ScreenLocker.IsLocked;
            if (!canClose) continue;
            await Player.PressBack();
            await Wait.Seconds(Breath);
        }
    }
}
