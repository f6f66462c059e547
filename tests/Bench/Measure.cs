using System.Diagnostics;
using Quorlane.Engine;

namespace Quorlane.Bench;

/// <summary>Something to be timed beside the plain way of doing the same. Both take turns, so that a busy machine slows them alike.</summary>
sealed record Measure(string Name, Func<(Action Ours, Action Plain)> Prepare)
{
    /// <summary>For how many seconds something may fail to come about.</summary>
    const int Patience = 30;

    public int Rounds { get; init; } = 60;

    /// <summary>What it should stay within: so many times the plain way, or so many milliseconds.</summary>
    public double? MaxTimes { get; init; }
    public double? MaxMilliseconds { get; init; }

    public static void PrintHead() => Print("median times", "ours", "plain", "ratio", "limit", "");

    /// <summary>Shows frames, at least one, until something has come about.</summary>
    public static void ShowUntil(Func<bool> holds) => Until(holds, () => Window.ShowFrame(1 / 60f));

    /// <summary>The same without drawing them.</summary>
    public static void PassUntil(Func<bool> holds) => Until(holds, () =>
    {
        GameLoop.Update(1 / 60f);
        GameLoop.Finish();
    });

    /// <exception cref="TimeoutException">It does not come about.</exception>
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

    /// <returns>False when it did not come to its end. The others can go on.</returns>
    public bool Run()
    {
        try { Take(); }
        catch (Exception problem)
        {
            Print(Name, "failed", "", "", "", problem.Message);
            return false;
        }
        return true;
    }

    void Take()
    {
        var (ours, plain) = Prepare();
        var times = (Ours: new double[Rounds], Plain: new double[Rounds]);
        for (int i = 0; i < Rounds; i++)
        {
            times.Ours[i] = Time(ours);
            times.Plain[i] = Time(plain);
        }
        double own = Median(times.Ours);
        double other = Median(times.Plain);
        bool isOver = own / other > MaxTimes || own > MaxMilliseconds;
        // Next to nothing there is no telling how many times longer something takes.
        string ratio = other > 0.05 ? $"{own / other:0.00} x" : "";
        Print(Name, $"{own:0.0} ms", $"{other:0.0} ms", ratio, MaxTimes != null ? $"{MaxTimes:0.00} x" : $"{MaxMilliseconds} ms", isOver ? "over" : "");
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
