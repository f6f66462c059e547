using System.Numerics;

namespace Quorlane.Client.Dungeon;

/// <summary>Comes up in the place of a run's buttons and goes again: the bag, or the skills. Nothing in it can be pressed while it goes.</summary>
public sealed class DungeonPanel : Component
{
    const float MoveTime = 0.3f, CloseTime = 0.5f, AnswerLimit = 1;

    static readonly Vector3 flat = new(1, 0, 1);

    double settled;
    int asked;
    Action? back;

    /// <summary>Everything in it that can be pressed.</summary>
    public AlphaGroup Card { get; set; } = null!;

    public bool IsOpen { get; private set; }
    public bool IsMoving => Clock.Now < settled;

    /// <summary>Shows it, or its new content when it is open already.</summary>
    /// <param name="back">Answers the back key meanwhile.</param>
    public void Open(Action back)
    {
        Card.TakesHits = true;
        asked++;
        if (IsOpen) return;
        // One that is just going turns round.
        if (!Object.Active) Card.Object.Scale = flat;
        IsOpen = true;
        Object.Active = true;
        settled = Clock.Now + MoveTime;
        this.back = back;
        ScreenLocker.PushBackKeyHandler(back);
        Card.Object.StopTweens();
        Card.Object.ScaleTo(Vector3.One, MoveTime, Ease.OutCubic);
    }

    public void Close()
    {
        if (!IsOpen) return;
        IsOpen = false;
        Card.TakesHits = false;
        settled = Clock.Now + CloseTime;
        ScreenLocker.PopBackKeyHandler(back!);
        Card.Object.StopTweens();
        Card.Object.ScaleTo(flat, MoveTime, Ease.OutCubic).AtEnd(() => Object.Active = false);
    }

    /// <summary>Takes no presses until the new content is there. Should none come, the player can go on all the same.</summary>
    public void AwaitContent()
    {
        Card.TakesHits = false;
        int mine = ++asked;
        Run(Relent());

        async Routine Relent()
        {
            await Wait.Seconds(AnswerLimit);
            if (IsOpen && mine == asked) Card.TakesHits = true;
        }
    }

    protected override void OnDestroy() => Close();
}
