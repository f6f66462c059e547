using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>What players hear when they come home.</summary>
static class News
{
    const int Calm = 30;
    /// <summary>What was closed may fold up first, or have more to say.</summary>
    const float Breath = 0.5f;

    /// <summary>Closes one after the other, until nothing comes any more.</summary>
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
