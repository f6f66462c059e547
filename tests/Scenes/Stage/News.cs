using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Closes the news that the game shows when the player comes home.</summary>
static class News
{
    const int Calm = 30;
    /// <summary>Seconds to wait after closing a window. It may still fold up, or open another window.</summary>
    const float Breath = 0.5f;

    /// <summary>Closes one window after another until no new one opens.</summary>
    public static async Routine Read()
    {
        for (int quiet = 0; quiet < Calm; await Wait.NextFrame)
        {
            quiet = ScreenLocker.IsModaled ? 0 : quiet + 1;
            if (quiet != 0 || ScreenLocker.IsLocked) continue;
            await Player.PressBack();
            await Wait.Seconds(Breath);
        }
    }
}
