using System.Numerics;

namespace Quorlane.Client.Dungeon;

/// <summary>A panel that opens in place of the buttons of a run, such as the bag. While it closes, its controls do not react.</summary>
public sealed class DungeonPanel : Component
{
    const float MoveTime = 0.3f, CloseTime = 0.5f, MaxWaitForContent = 1;

    static readonly Vector3 closedScale = new(1, 0, 1);

    double settledTime;
    /// <summary>Changes whenever a wait for new content ends. Each wait remembers the number from its start, and is over if the number has changed.</summary>
    int waitNumber;
    Action? onBack;

    /// <summary>The part of the panel that contains all controls.</summary>
    public AlphaGroup Card { get; set; } = null!;

    public bool IsOpen { get; private set; }
    public bool IsMoving => Clock.Now < settledTime;

    /// <summary>Opens the panel. If it is open already, only enables its controls again.</summary>
    /// <param name="onBackKey">Called when the player presses the back key.</param>
    public void Open(Action onBackKey)
    {
        Card.TakesHits = true;
        EndWaitForContent();
        if (IsOpen) return;
        // A hidden panel opens from its closed size. A panel that is still closing opens again from its current size.
        if (!Object.Active) Card.Object.Scale = closedScale;
        IsOpen = true;
        Object.Active = true;
        settledTime = Clock.Now + MoveTime;
        this.onBack = onBackKey;
        ScreenLocker.PushBackKeyHandler(onBackKey);
        Card.Object.StopTweens();
        Card.Object.ScaleTo(Vector3.One, MoveTime, Ease.OutCubic);
    }

    public void Close()
    {
        if (!IsOpen) return;
        IsOpen = false;
        Card.TakesHits = false;
        settledTime = Clock.Now + CloseTime;
        ScreenLocker.PopBackKeyHandler(onBack!);
        Card.Object.StopTweens();
        Card.Object.ScaleTo(closedScale, MoveTime, Ease.OutCubic).AtEnd(() => Object.Active = false);
    }

    /// <summary>Disables the controls until the new content is there. If it does not come, the controls are enabled again after a while.</summary>
    public void AwaitContent()
    {
        Card.TakesHits = false;
        EndWaitForContent();
        int thisWait = waitNumber;
        Run(EnableAgain());

        async Routine EnableAgain()
        {
            await Wait.Seconds(MaxWaitForContent);
            // The number has changed if the content has arrived, or if another wait has begun.
            bool isStillWaiting = thisWait == waitNumber;
            if (IsOpen && isStillWaiting) Card.TakesHits = true;
        }
    }

    /// <summary>Ends the current wait for new content, if there is one. Each wait is over as soon as this number changes.</summary>
    void EndWaitForContent() => waitNumber++;

    protected override void OnDestroy() => Close();
}
