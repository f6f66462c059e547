using System.Numerics;

namespace Quorlane.Client.Story;

/// <summary>Hides some buttons of the run screen during a cut-scene, and restores them afterwards.</summary>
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

    /// <returns>Whether the run screen is still open.</returns>
    public bool Return()
    {
        if (GameData.Current?.dungeon is not { } run) return false;
        run.IsInputEnable_ = tookInput;
        Scale(run, Vector3.One);
        return true;
    }

    static void Scale(Dungeon.DungeonMain run, Vector3 size) => run.objAutoLockBlocker_.Scale = run.buttonAuto.Scale = size;
}
