using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Shell;

public sealed partial class GameSystem
{
    bool bPause_, bPauseRequest_, bPauseReleaseRequest_;
    float fPauseTempReleaseSec_;

    /// <summary>The speed of the game time while there is no pause.</summary>
    float timeScaleDefault_ = 1;

    /// <summary>Whether the game time is stopped. The game core still runs during a pause, because only it can end the pause.</summary>
    public bool IsPause => bPause_;

    public bool RequestPause { set => bPauseRequest_ = value; }
    public bool RequestPauseRelease { set => bPauseReleaseRequest_ = value; }

    /// <summary>Lets the game time run for some seconds of the pause.</summary>
    public void SetPauseTempReleaseSec(float sec) => fPauseTempReleaseSec_ = sec;

    /// <summary>Waits for some seconds of game time.</summary>
    public static async Routine WaitCoroutine(float fWaitTime)
    {
        for (float time = 0; time < fWaitTime; time += Clock.Delta) await Wait.NextFrame;
    }

    /// <summary>Waits for some seconds of game time, or until a touch. If the time is negative, only a touch ends the wait.</summary>
    public static async Routine WaitCoroutineInputEdgeBreak(float fWaitTime)
    {
        for (float time = 0; fWaitTime < 0 || time < fWaitTime; time += Clock.Delta)
        {
            await Wait.NextFrame;
            if (InputSystem.Instance.TouchCount > 0) return;
        }
    }

    void UpdatePause()
    {
        if (!bPause_)
        {
            if (bPauseRequest_) BeginPause();
            // Drop a request to end the pause, because there is no pause now. It must not end the next one.
            bPauseReleaseRequest_ = false;
            return;
        }
        // Check whether the game core has asked for some seconds in which the game time runs in spite of the pause.
        bool mustTimeRun = fPauseTempReleaseSec_ > 0;
        if (mustTimeRun) RunTimeDuringPause();
        // The game core ends the pause in one of its steps. An extra step in this frame lets it do so sooner.
        else RunExtraCoreStep();
        if (bPauseReleaseRequest_) EndPause();
    }

    /// <summary>Runs one more step of the game core in this frame.</summary>
    void RunExtraCoreStep() => FixedStep(Clock.FixedDelta, Clock.Delta);

    void BeginPause()
    {
        Clock.Scale = 0;
        bPause_ = true;
        bPauseRequest_ = false;
    }

    /// <summary>Lets the game time run for the seconds that <see cref="SetPauseTempReleaseSec"/> has set, and then stops it again.</summary>
    void RunTimeDuringPause()
    {
        if (Clock.Scale == 0) Clock.Scale = timeScaleDefault_;
        fPauseTempReleaseSec_ -= Clock.Delta;
        if (fPauseTempReleaseSec_ <= 0) Clock.Scale = 0;
    }

    /// <summary>Ends the pause, and drops any request for one. Otherwise the game would still be paused after a return to the title.</summary>
    void ResetPause()
    {
        EndPause();
        bPauseRequest_ = false;
    }

    void EndPause()
    {
        if (bPause_) Clock.Scale = timeScaleDefault_;
        bPause_ = false;
        bPauseReleaseRequest_ = false;
        fPauseTempReleaseSec_ = 0;
    }
}
