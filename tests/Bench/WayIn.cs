using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using Quorlane.Client.Boot;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>
/// Measures what players with a weak machine notice on the way from the title to the home room and into a run: processor time, the longest frame, and
/// memory. A separate program goes this way, because this program has already loaded everything. It is compiled ahead of time, like the published
/// game.
/// </summary>
sealed record WayIn(string Name, string Unit, int Most)
{
    public const string Option = "--way-in";

    const string StartWork = "work from the title to the home room", LongestFrame = "the longest frame on that way", AtHome = "memory at home", InRun = "memory in a run";

    public static readonly WayIn[] All = [new(StartWork, "ms", 1400), new(LongestFrame, "ms", 100), new(AtHome, "MB", 450), new(InRun, "MB", 650)];

    static readonly Lazy<Dictionary<string, double>> reportedValues = new(() => ProgramMeasures.Run("dotnet", ProgramMeasures.CompileAhead(), Option)
        .Split('\n').Select(line => line.Split('\t')).Where(parts => parts.Length == 2)
        .ToDictionary(parts => parts[0], parts => double.Parse(parts[1], CultureInfo.InvariantCulture)));

    /// <summary>Prints the measured value beside its limit. Returns false if the separate program has not reported this value.</summary>
    public bool Run()
    {
        if (!reportedValues.Value.TryGetValue(Name, out double value)) return false;
        Measure.Print(Name, $"{value:0} {Unit}", "", "", $"{Most} {Unit}", value > Most ? "over" : "");
        return true;
    }

    /// <summary>Goes from the title into a run, and prints the measured values.</summary>
    public static void MeasureWay()
    {
        Scenes.Load("BootstrapMain");
        PassUntil(() => BootstrapBase.Instance is Bootstrap { IsTitleReady: true });
        var (work, longest) = PassUntil(() => Newcomer.TryEnterGame() && SchoolTop3DController.Current is { Ready: true });
        Report(StartWork, work);
        Report(LongestFrame, longest);
        ReportMemory(AtHome);
        News.Read();
        FirstDungeon.Enter();
        PassUntil(() => Scenes.FindComponent<DungeonMain>() != null);
        ReportMemory(InRun);
    }

    /// <summary>
    /// Lets frames pass until the condition holds. Returns how many milliseconds this thread has worked: in total, and in the longest frame.
    /// </summary>
    static (double All, double Longest) PassUntil(Func<bool> isThere)
    {
        double began = Work, longest = 0;
        Measure.Until(isThere, () =>
        {
            double before = Work;
            Window.Next();
            longest = Math.Max(longest, Work - before);
        });
        return (Work - began, longest);
    }

    static void ReportMemory(string name)
    {
        const int UntilAllIsShown = 200;
        for (int i = 0; i < UntilAllIsShown; i++) Window.Next();
        Report(name, Process.GetCurrentProcess().WorkingSet64 / 1e6);
    }

    static void Report(string name, double value) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}\t{value:0}"));

    /// <summary>The processor time of this thread in milliseconds. Time for which other programs use the processor does not count.</summary>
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
