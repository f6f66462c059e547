using System.Numerics;

namespace Quorlane.Client.Story;

// This part of the class updates the progress bar of the story, and the caption of the play button.
public sealed partial class DramaLogManager
{
    /// <summary>The y position of the upper end of the progress bar, where the story begins.</summary>
    const float ProgressPointerY = 343;
    /// <summary>The height of the progress bar.</summary>
    const float ProgressTotalHeight = 692;
    /// <summary>Seconds in which the progress bar grows to a new value.</summary>
    const float ProgressTime = 0.15f;

    Tween? gauge;

    /// <summary>The number of entries that have appeared in this scene.</summary>
    internal int progress { get; private set; }

    float Progress => MathF.Min((float)progress / sectionCount, 1);
    SceneObject NewMark => ProgressGage.Object.Children[0];
    SceneObject Pointer => ProgressGage.Object.Children[1];

    /// <summary>Counts another entry, and lets the progress bar grow.</summary>
    /// <param name="bUpdate">False to reset the progress to 0 instead.</param>
    /// <param name="noCountup">Whether to only redraw the bar, without counting another entry.</param>
    public void UpdateProgressBar(bool bUpdate, bool noCountup)
    {
        gauge?.Stop();
        if (!bUpdate) progress = 0;
        else if (!noCountup) progress++;
        if (bUpdate) gauge = ProgressGage.Object.Tween(ProgressGage.Fill, Progress, ProgressTime, OnUpdateProgressEasing);
        else OnUpdateProgressEasing(0);
    }

    void CountEntryInProgressBar() => UpdateProgressBar(bUpdate: true, noCountup: false);
    void RedrawProgressBar() => UpdateProgressBar(bUpdate: true, noCountup: true);
    void ResetProgressBar() => UpdateProgressBar(bUpdate: false, noCountup: false);

    public void SetProgressNewMark(bool v) => NewMark.Active = v;

    void OnUpdateProgressEasing(float rate)
    {
        ProgressGage.Fill = rate;
        PlaceAt(Pointer, PointAt(rate));
        PlaceAt(NewMark, PointAt(rate));
    }

    /// <summary>While the log is open, moves the pointer of the progress bar to the part of the story that the player is reading.</summary>
    public void UpdateBackLogProgressPointer()
    {
        float hiddenHeight = MathF.Max(Content.Rect!.Size.Y - GameSystem.GetVirtualResolutionH(), 1);
        float scrolledShare = Content.Position.Y == 0 ? 0 : -Content.Position.Y / hiddenHeight;
        float present = PointAt(Progress);
        PlaceAt(Pointer, Math.Clamp(float.Lerp(present, ProgressPointerY, scrolledShare), present, ProgressPointerY));
    }

    /// <summary>Shows what the play button does now: start or stop automatic reading, close the log, or end the scene.</summary>
    public void SetPlayButtonMode()
    {
        bool isOver = phase == ReadingPhase.TapEndsScene;
        PlayReturn.Active = backlogMode;
        PlayEndText.Active = !backlogMode && isOver;
        PlayingText.Active = !backlogMode && !isOver && IsReadingAutomatically;
        PlayText.Active = !backlogMode && !isOver && !IsReadingAutomatically;
    }

    static float PointAt(float rate) => ProgressPointerY - ProgressTotalHeight * rate;
    static void PlaceAt(SceneObject mark, float y) => mark.Position = new Vector3(mark.Position.X, y, 0);
}
