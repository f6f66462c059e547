using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Shell;

public sealed partial class GameSystem
{
    bool bPause_, bPauseRequest_, bPauseReleaseRequest_;
    float fPauseTempReleaseSec_;

    /// <summary>How fast time goes when nothing holds it.</summary>
    float timeScaleDefault_ = 1;

    /// <summary>Time stands still. The game core goes on stepping, so that it can end the pause.</summary>
    public bool IsPause => bPause_;

    public bool RequestPause { set => bPauseRequest_ = value; }
    public bool RequestPauseRelease { set => bPauseReleaseRequest_ = value; }

    /// <summary>Lets time go on for a while during a pause.</summary>
    public void SetPauseTempReleaseSec(float sec) => fPauseTempReleaseSec_ = sec;

    /// <summary>Ends after some seconds of game time.</summary>
    public static async Routine WaitCoroutine(float fWaitTime)
    {
        for (float time = 0; time < fWaitTime; time += Clock.Delta) await Wait.NextFrame;
    }

    /// <summary>The same, but a touch ends it sooner. Below 0 only a touch does.</summary>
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
            if (bPauseRequest_)
            {
                Clock.Scale = 0;
                bPause_ = true;
                bPauseRequest_ = false;
            }
            // Nobody can end a pause before it has begun.
            bPauseReleaseRequest_ = false;
            return;
        }
        if (fPauseTempReleaseSec_ > 0) LetTimePass();
        else FixedStep(Clock.FixedDelta, Clock.Delta);
        if (bPauseReleaseRequest_) EndPause();
    }

    void LetTimePass()
    {
        if (Clock.Scale == 0) Clock.Scale = timeScaleDefault_;
        fPauseTempReleaseSec_ -= Clock.Delta;
        if (fPauseTempReleaseSec_ <= 0) Clock.Scale = 0;
    }

    /// <summary>Nothing of it may reach into the next game.</summary>
    void ForgetPause()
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
