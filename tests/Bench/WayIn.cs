using System.Diagnostics;
using System.Runtime.InteropServices;
using Quorlane.Client.Boot;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>The way from the title to the home room and into a run, in a program that has just begun: later nothing would be left to compile and to load.</summary>
static class WayIn
{
    public const string Option = "--way-in";

    public static void Go()
    {
        Bundles.Load("main");
        Scenes.Load("BootstrapMain");
        Tell("to the title", () => BootstrapBase.Instance is Bootstrap { IsTitleReady: true });
        Tell("title to the way in", () => BootstrapBase.Instance is Bootstrap { StartPanel.ActiveInTree: true } || Newcomer.GoesOn());
        Tell("from there to the home room", () => Newcomer.GoesOn() && SchoolTop3DController.Current is { Ready: true });
        for (int i = 0; i < 120; i++) Window.Next();
        TellMemory("home");
        News.Read();
        FirstDungeon.Enter();
        Tell("home to a run", () => Scenes.FindComponent<DungeonMain>() != null && Client.GameData.Instance.dungeon != null);
        for (int i = 0; i < 240; i++) Window.Next();
        TellMemory("run");
    }

    static void Tell(string way, Func<bool> isThere)
    {
        double began = Work, longest = 0;
        long start = Stopwatch.GetTimestamp();
        do
        {
            double before = Work;
            Window.Next();
            double frame = Work - before;
            if (frame > 60) Console.WriteLine($"    frame {Clock.Frame}: {frame:0} ms");
            longest = Math.Max(longest, frame);
        }
        while (!isThere());
        Console.WriteLine($"{way}: {Work - began:0} ms of work, longest frame {longest:0} ms, {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms by the clock");
    }

    static void TellMemory(string where) => Console.WriteLine($"memory, {where}: {Process.GetCurrentProcess().WorkingSet64 / 1e6:0} MB");

    /// <summary>Milliseconds for which this thread has worked, however busy the machine is.</summary>
    static double Work
    {
        get
        {
            const int OfThread = 3;
            clock_gettime(OfThread, out var time);
            return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
        }
    }

    readonly record struct Time(long Seconds, long Nanoseconds);

    [DllImport("libc")]
    static extern int clock_gettime(int clock, out Time time);
}
