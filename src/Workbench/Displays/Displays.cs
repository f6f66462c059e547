using System.Diagnostics;

namespace Quorlane.Workbench;

/// <summary>Shows or hides the frame rate and the memory use above all scenes.</summary>
public static class Displays
{
    static SceneObject? displays;

    public static bool IsShown => displays.IsAlive();

    public static void Show(bool show)
    {
        if (show == IsShown) return;
        if (!show)
        {
            displays!.Destroy();
            return;
        }
        // Create the displays without a parent. Otherwise KeepAcrossScenes would keep the parent alive, too.
        displays = Layouts.Create("workbench/Displays", parent: null);
        displays.KeepAcrossScenes();
    }
}

/// <summary>Displays the frame rate, its average in dungeons, and for how many seconds it was low there.</summary>
public sealed class FpsDisp : Component, IUpdate
{
    const float SampleSeconds = 0.5f, LowFrameRate = 25;

    int frameCount, dungeonSampleCount;
    double sampleStart, dungeonRateSum, slowSeconds;
    float frameRate;

    public Label FpsText { get; set; } = null!;

    static bool IsInDungeon => Client.GameData.Current?.dungeon != null;

    public void Update()
    {
        frameCount++;
        if (IsInDungeon && frameRate is > 0 and < LowFrameRate) slowSeconds += Clock.RealDelta;
        double secondsPassed = Clock.RealNow - sampleStart;
        if (secondsPassed < SampleSeconds) return;
        frameRate = (float)(frameCount / secondsPassed);
        if (IsInDungeon)
        {
            dungeonRateSum += frameRate;
            dungeonSampleCount++;
        }
        frameCount = 0;
        sampleStart = Clock.RealNow;
        double dungeonAverage = dungeonSampleCount == 0 ? 0 : dungeonRateSum / dungeonSampleCount;
        // The last line tells for how many seconds there were fewer than 25 frames per second in dungeons.
        FpsText.Text = $"Fps:{frameRate:F4}\nDun Ave:{dungeonAverage:F4}\nDun 25Less:{(int)slowSeconds}s";
    }
}

/// <summary>Displays the memory that the program uses, and how much of it objects use.</summary>
public sealed class DebugMemoryDisp : Component, IUpdate
{
    const float SampleSeconds = 0.5f;
    const double Megabyte = 1024 * 1024;

    readonly Process process = Process.GetCurrentProcess();
    double nextSample;

    public Label MemoryText { get; set; } = null!;

    public void Update()
    {
        if (Clock.RealNow < nextSample) return;
        nextSample = Clock.RealNow + SampleSeconds;
        process.Refresh();
        MemoryText.Text = $"Total Use Mem(MB) :{process.WorkingSet64 / Megabyte:F3}({process.PeakWorkingSet64 / Megabyte:F3})\nHeap(MB) :{GC.GetTotalMemory(false) / Megabyte:F3}";
    }

    protected override void OnDestroy() => process.Dispose();
}
