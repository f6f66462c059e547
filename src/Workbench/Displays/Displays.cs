using System.Diagnostics;

namespace Quorlane.Workbench;

/// <summary>Shows or hides the frame rate and the memory use above all scenes.</summary>
public static class Displays
{
    static SceneObject? shown;

    public static bool IsShown => shown.IsAlive();

    public static void Show(bool show)
    {
        if (show == IsShown) return;
        if (show) (shown = Layouts.Create("workbench/Displays", null)).KeepAcrossScenes();
        else shown!.Destroy();
    }
}

/// <summary>Displays the frame rate, its average in dungeons, and for how many seconds it was low there.</summary>
public sealed class FpsDisp : Component, IUpdate
{
    const float Sample = 0.5f, Slow = 25;

    int frameCount, fpsAverageCnt;
    double prevTime, fpsSum, uLessTime;
    float fLastFps;

    public Label FpsText { get; set; } = null!;

    static bool IsInDungeon => Client.GameData.Current?.dungeon != null;

    public void Update()
    {
        frameCount++;
        if (IsInDungeon && fLastFps is > 0 and < Slow) uLessTime += Clock.RealDelta;
        double passed = Clock.RealNow - prevTime;
        if (passed < Sample) return;
        fLastFps = (float)(frameCount / passed);
        if (IsInDungeon)
        {
            fpsSum += fLastFps;
            fpsAverageCnt++;
        }
        frameCount = 0;
        prevTime = Clock.RealNow;
        FpsText.Text = $"Fps:{fLastFps:F4}\nDun Ave:{(fpsAverageCnt == 0 ? 0 : fpsSum / fpsAverageCnt):F4}\nDun 25Less:{(int)uLessTime}s";
    }
}

/// <summary>Displays the memory that the program uses, and how much of it objects use.</summary>
public sealed class DebugMemoryDisp : Component, IUpdate
{
    const float Sample = 0.5f;
    const double Megabyte = 1024 * 1024;

    readonly Process process = Process.GetCurrentProcess();
    double next;

    public Label MemoryText { get; set; } = null!;

    public void Update()
    {
        if (Clock.RealNow < next) return;
        next = Clock.RealNow + Sample;
        process.Refresh();
        MemoryText.Text = $"Total Use Mem(MB) :{process.WorkingSet64 / Megabyte:F3}({process.PeakWorkingSet64 / Megabyte:F3})\nHeap(MB) :{GC.GetTotalMemory(false) / Megabyte:F3}";
    }

    protected override void OnDestroy() => process.Dispose();
}
