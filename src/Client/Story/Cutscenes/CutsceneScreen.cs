using System.Numerics;

namespace Quorlane.Client.Story;

/// <summary>What a cut-scene puts aside of the dungeon's screen, and gives back as it was.</summary>
sealed class CutsceneScreen
{
    bool tookInput;

    public void Clear()
    {
        if (GameData.Current?.dungeon is not { } run) return;
        tookInput = run.IsInputEnable_;
        run.IsInputEnable_ = true;
        Scale(run, Vector3.Zero);
    }

    /// <returns>There is a dungeon that goes on.</returns>
    public bool Return()
    {
        if (GameData.Current?.dungeon is not { } run) return false;
        run.IsInputEnable_ = tookInput;
        Scale(run, Vector3.One);
        return true;
    }

    static void Scale(Dungeon.DungeonMain run, Vector3 size) => run.objAutoLockBlocker_.Scale = run.buttonAuto.Scale = size;
}
