using System.Numerics;

namespace Quorlane.Client.Dungeon;

/// <summary>A panel that opens in place of the buttons of a run, such as the bag. While it closes, its controls do not react.</summary>
public sealed class DungeonPanel : Component
{
    const float MoveTime = 0.3f, CloseTime = 0.5f, AnswerLimit = 1;

    static readonly Vector3 flat = new(1, 0, 1);

    double settled;
    int asked;
    Action? back;

    /// <summary>The part of the panel that contains all controls.</summary>
    public AlphaGroup Card { get; set; } = null!;

    public bool IsOpen { get; private set; }
    public bool IsMoving => Clock.Now < settled;

    /// <summary>Opens the panel. If it is open already, only enables its controls again, because its new content is there.</summary>
    /// <param name="back">Called when the player presses the back key while the panel is open.</param>
    public void Open(Action back)
    {
        Card.TakesHits = true;
        asked++;
        if (IsOpen) return;
        // If the panel is still closing, open it again from its present size.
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

    /// <summary>Disables the controls until the new content is there. If it does not come, the controls are enabled again after a while.</summary>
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
