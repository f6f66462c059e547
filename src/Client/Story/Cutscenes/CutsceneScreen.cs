using System.Numerics;

namespace Quorlane.Client.Story;

/// <summary>Hides the button for automatic play in the dungeon during a cut-scene, and shows it again afterwards.</summary>
sealed class CutsceneScreen
{
    bool wasInputEnabled;

    public void HideButtons()
    {
        if (GameData.Current?.dungeon is not { } run) return;
        wasInputEnabled = run.IsInputEnable_;
        run.IsInputEnable_ = true;
        ScaleButtons(run, Vector3.Zero);
    }

    public void ShowButtons()
    {
        if (GameData.Current?.dungeon is not { } run) return;
        run.IsInputEnable_ = wasInputEnabled;
        ScaleButtons(run, Vector3.One);
    }

    static void ScaleButtons(Dungeon.DungeonMain run, Vector3 scale)
    {
        run.buttonAuto.Scale = scale;
        run.objAutoLockBlocker_.Scale = scale;
    }
}
