/*
 * Checks that a map story plays on the first visit and not on the second. Clears are recorded for
 * the dungeons of the first two parts, then the map is opened, left for home and opened again.
 * IsOnMap decides both times whether the map is free to use.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Opens the map when the player has reached the third part of the city. A story plays there, but only the first time.</summary>
sealed class MapStoryScene : GameScene
{
    static readonly string[] before = ["D11001", "D11051", "D11052", "D11002", "D11053", "D11054"];

    public MapStoryScene()
    {
        Do("read the news", News.Read);
        Do("know the first two parts", () =>
        {
            // One clear for each is enough to count as reached, without playing them.
            foreach (string dungeon in before) EntryPoints.Core.Player.Progress.RecordOf(dungeon).Clears = 1;
        });
        Do("open the map", () => GroundMain.SetFrame("menu/MapMain"));
        Until("a story begins", () => DramaLogManager.Instance is { IsDramaStarted: true, AdvanceArrow.Active: true });
        Wait(0.5f);
        Look("a story");
        Do("skip it", Reader.Skip);
        Until("the map is there", IsOnMap);
        Until("its music plays again", () => SoundSystem.Instance.IsPlayBgm(0));
        Do("go home", () => GroundMain.SetFrame("menu/SchoolTop"));
        Until("home is there", () => GroundMain.Instance!.CurrentFrame?.Name == "SchoolTop" && !ScreenLocker.IsLocked);
        Do("open the map again", () => GroundMain.SetFrame("menu/MapMain"));
        Until("it is there at once", IsOnMap);
        Wait(1);
        Look("the map");
    }

    /// <summary>
    /// The story must be over as well, so on the second visit a replayed story would keep this
    /// false and the step would not finish.
    /// </summary>
    static bool IsOnMap() => GroundMain.Instance?.CurrentFrame?.Name == "MapMain" && !ScreenLocker.IsLockedOrModal && !DramaLogManager.Instance.IsDramaStarted;
}
