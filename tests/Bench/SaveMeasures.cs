/*
 * Builds one large player on first use and times saves of that data. Both measurements change
 * something, call Save, and let the game loop run until the save has settled.
 */
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>Measures how long it takes to save the data of a player who owns very much, until the data is on the disk.</summary>
static class SaveMeasures
{
    const int Characters = 700, Things = 1500;

    /// <summary>
    /// The first timed action builds this, but that one slow sample hardly moves a median of 60.
    /// </summary>
    static readonly Lazy<Core> game = new(() =>
    {
        SkData.File = Path.Combine(Storage.Folder, "quorlane.db");
        Directory.CreateDirectory(Storage.Folder);
        GameLoop.Reset();
        PlayingGame.Start();
        GameLoop.Update(0);
        var player = EntryPoints.Core.Player;
        // Counts what the player already owns: with 5 items at the start, 1495 are added.
        for (int id = 10_000; player.Items.Count < Things; id++) player.Items.Add(new() { Id = id, Code = "STONE_PEBBLE" });
        for (int id = 20_000; player.Characters.Count < Characters; id++) player.Characters.Add(new() { Id = id, Code = "polka" });
        // Saves the new belongings now, so that OneSection does not have to write them.
        Save();
        return EntryPoints.Core;
    });

    public static (Action, Action) OneSection() => (() =>
    {
        game.Value.Player.Purse.Money[0]++;
        Save();
    }, Nothing);

    public static (Action, Action) Everything() => (() =>
    {
        game.Value.Save.ForgetServer();
        Save();
    }, Nothing);

    static void Nothing() => _ = game.Value;

    static void Save()
    {
        var saved = UiaData.Instance.SaveGameDataJSONtoServer();
        Measure.Until(() => saved.IsSettled, () => GameLoop.Update(0));
        // Settled can also mean failed. Throwing makes Measure.Run report the failure instead of a
        // time.
        if (saved.Error != null) throw saved.Error;
    }
}
