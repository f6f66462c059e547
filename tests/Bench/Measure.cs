using System.Diagnostics;
using Quorlane.Engine;

namespace Quorlane.Bench;

/// <summary>
/// Measures how long an action takes, compared with the plain way to do the same. Both run in turns, so that a busy machine slows both down alike.
/// </summary>
sealed record Measure(string Name, Func<(Action Ours, Action Plain)> Prepare)
{
    /// <summary>How many seconds a measurement may wait for a condition.</summary>
    const int Patience = 30;

    public int Rounds { get; init; } = 60;

    /// <summary>The highest allowed ratio between the game's own time and the plain way's; null for no such limit.</summary>
    public double? MaxTimes { get; init; }
    /// <summary>The longest allowed time in milliseconds; null for no such limit.</summary>
    public double? MaxMilliseconds { get; init; }

    public static void PrintHead() => Print("median times", "ours", "plain", "ratio", "limit", "");

    /// <summary>Shows frames, at least one, until the condition holds.</summary>
    public static void ShowUntil(Func<bool> holds) => Until(holds, () => Window.ShowFrame(1 / 60f));

    /// <summary>Lets frames pass without drawing them, at least one, until the condition holds.</summary>
    public static void PassUntil(Func<bool> holds) => Until(holds, () =>
    {
        GameLoop.Update(1 / 60f);
        GameLoop.RemoveDestroyedObjects();
    });

    /// <summary>Repeats the action that shows a frame until the condition holds.</summary>
    /// <exception cref="TimeoutException">The condition did not hold in time.</exception>
    public static void Until(Func<bool> holds, Action frame)
    {
        long start = Stopwatch.GetTimestamp();
        do
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > Patience) throw new TimeoutException($"What it waits for did not happen within {Patience} s.");
            frame();
        }
        while (!holds());
    }

    /// <summary>Takes the measurement and prints its result. Returns false if it failed; other measurements can still run.</summary>
    public bool Run()
    {
        try { MeasureAndPrint(); }
        catch (Exception problem)
        {
            Print(Name, "failed", "", "", "", problem.Message);
            return false;
        }
        return true;
    }

    void MeasureAndPrint()
    {
        var (ours, plain) = Prepare();
        var times = (Ours: new double[Rounds], Plain: new double[Rounds]);
        for (int i = 0; i < Rounds; i++)
        {
            times.Ours[i] = Time(ours);
            times.Plain[i] = Time(plain);
        }
        double ourTime = Median(times.Ours);
        double plainTime = Median(times.Plain);
        bool isOver = ourTime / plainTime > MaxTimes || ourTime > MaxMilliseconds;
        // Leave out the ratio if the plain way takes almost no time. The number would mean nothing.
        string ratio = plainTime > 0.05 ? $"{ourTime / plainTime:0.00} x" : "";
        string limit = MaxTimes != null ? $"{MaxTimes:0.00} x" : $"{MaxMilliseconds} ms";
        Print(Name, $"{ourTime:0.0} ms", $"{plainTime:0.0} ms", ratio, limit, isOver ? "over" : "");
    }

    public static void Print(string name, string ours, string plain, string ratio, string limit, string verdict) =>
        Console.WriteLine($"{name,-42}{ours,12}{plain,12}{ratio,10}{limit,10}  {verdict}".TrimEnd());

    static double Time(Action action)
    {
        long start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static double Median(double[] values)
    {
        Array.Sort(values);
        return values[values.Length / 2];
    }
}
