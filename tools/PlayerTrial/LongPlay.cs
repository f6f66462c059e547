using System.Runtime;
using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Records;
using Quorlane.TestScenes;
using static Quorlane.PlayerTrial.Game;

namespace Quorlane.PlayerTrial;

/// <summary>Lets the party play automatically for a long time, run after run, and come home in between. The game must not need more and more memory.</summary>
sealed class LongPlay(Game game)
{
    const int MinutesBetweenLooks = 10, Stamina = 500;
    const double MaxGrowth = 1.05;

    static GameData Data => GameData.Instance;

    /// <returns>Whether the memory has not grown since the first measurement. A few percent are allowed.</returns>
    public bool Try(int minutes)
    {
        game.Start();
        FramesUntil(Newcomer.TryEnterGame);
        TestScenes.Player.TakeOverInput();
        EntryPoints.Core.Options.Value.Write(Const.GameOptionIndex.AutoWalkStairYesnoFlag, 1);
        EntryPoints.Core.Options.Value.Write(Const.GameOptionIndex.AutoWalkCancelFlag, 0);
        double start = Clock.Now;
        int runs = 0;
        var measurements = new List<(long Live, long Process)>();
        do
        {
            double nextMeasurement = start + (measurements.Count + 1) * MinutesBetweenLooks * 60;
            for (; Clock.Now < nextMeasurement; runs++) Explore();
            measurements.Add((Live(), Environment.WorkingSet));
            Console.WriteLine($"{(Clock.Now - start) / 60,4:0} minutes, {runs,3} runs: "
                + $"{measurements[^1].Live / 1e6:0.0} MB live, {measurements[^1].Process / 1e6:0} MB of the process");
        }
        while (Clock.Now - start < minutes * 60);
        double liveGrowth = (double)measurements[^1].Live / measurements[0].Live, processGrowth = (double)measurements[^1].Process / measurements[0].Process;
        Console.WriteLine($"In comparison with the first measurement: {liveGrowth:0.000} times the live memory, {processGrowth:0.000} times the memory of the process");
        return Math.Max(liveGrowth, processGrowth) <= MaxGrowth;
    }

    static void Explore()
    {
        UiaData.Instance.Player.PlayerMain.Stamina = new(Stamina);
        DungeonEntering.EnterDungeon((dg.dungeon.Index)Const.DungeonIndex.D11001, 0, null, -1, false, new());
        FramesUntil(() => Data.dungeon is { IsInputEnable: true });
        var run = EntryPoints.Core.Runs.Play!.Run;
        FramesUntil(() =>
        {
            // Heal and feed the party, so that the run does not end early.
            foreach (var member in run.Party.Members)
            {
                member.Heal(int.MaxValue / 2);
                member.Feed(int.MaxValue / 2);
            }
            if (Data.dungeon is { } dungeon && !dungeon.IsAutoLocked()) dungeon.OnClickAutoLockButton();
            return run.Ending != null;
        });
        FramesUntil(() =>
        {
            Homecomer.CloseNextScreen();
            return GroundMain.Instance is { CurrentFrame: not null } && !ScreenLocker.IsLocked;
        });
        var news = News.Read().AsPromise();
        FramesUntil(() => news.IsSettled);
        SellFinds();
    }

    /// <summary>Sells all items that are neither locked nor in use. More and more possessions would need more memory as well.</summary>
    static void SellFinds()
    {
        foreach (var item in Data.GetItemWarehouse().ToArray()) Data.ExecuteItemBreak(item.XId, new());
        Data.RefreshWarehouse();
    }

    static long Live()
    {
        GCSettings.LargeObjectHeapCompactionMode = GCLargeObjectHeapCompactionMode.CompactOnce;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GC.WaitForPendingFinalizers();
        return GC.GetTotalMemory(forceFullCollection: true);
    }
}
