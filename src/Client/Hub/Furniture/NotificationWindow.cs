using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

/// <summary>Shows short notices that disappear by themselves, one at a time.</summary>
public sealed class NotificationWindow : SingletonComponent<NotificationWindow>, IUpdate, IPointerDown
{
    const float FadeTime = 1, ShowTime = 2, SlideTime = 0.5f, SlideDistance = 80;

    enum State { Hidden, Fadein, Shown, Fadeout }

    /// <summary>The queue of notices. The first one is visible or appears next.</summary>
    readonly List<string> items = [];
    State state;
    float secondsLeft;

    public SceneObject Panel { get; set; } = null!;
    public Label MainText { get; set; } = null!;

    /// <summary>Adds a notice to the queue, unless the queue already has the same text.</summary>
    public void ShowMessage(string message)
    {
        if (!items.Contains(message)) items.Add(message);
    }

    /// <summary>Hides the visible notice, and removes all waiting ones.</summary>
    public void CloseMessage()
    {
        if (state != State.Hidden) Init();
    }

    /// <summary>Hides the notice when the player touches it, so that the next touch reaches the controls below.</summary>
    public void OnPointerDown(PointerEvent e)
    {
        items.RemoveAt(0);
        Hide();
    }

    protected override void OnStart() => Init();

    public void Update()
    {
        // Wait while the screen is black or darkened by a dialog, because the player could not read the notice.
        if (Fader.Current?.IsFadeouted(FadeConst.Pattern.TOP) == true || ScreenLocker.IsShaded) return;
        secondsLeft -= Clock.Delta;
        bool isWaiting = state == State.Hidden ? items.Count == 0 : secondsLeft > 0;
        if (!isWaiting) GoToNextState();
    }

    void GoToNextState()
    {
        switch (state)
        {
            case State.Hidden: FadeIn(); break;
            case State.Fadein:
                state = State.Shown;
                secondsLeft = ShowTime;
                break;
            case State.Shown:
                items.RemoveAt(0);
                if (items.Count > 0) ShowNext();
                else FadeOut();
                break;
            case State.Fadeout: Hide(); break;
        }
    }

    void FadeIn()
    {
        MainText.Text = items[0];
        Panel.Active = true;
        Panel.Get<AlphaGroup>()!.TakesHits = true;
        Panel.MoveYTo(Panel.Position.Y, SlideTime).From(Panel.Position.Y + SlideDistance);
        Panel.FadeTo(1, FadeTime).From(0);
        state = State.Fadein;
        secondsLeft = FadeTime;
    }

    void ShowNext()
    {
        Panel.Punch(x: 10, y: 0, SlideTime);
        MainText.Text = items[0];
        secondsLeft = ShowTime;
    }

    void FadeOut()
    {
        // Let touches pass while the notice fades out, so that the player can already use the controls below.
        Panel.Get<AlphaGroup>()!.TakesHits = false;
        Panel.FadeTo(0, FadeTime);
        state = State.Fadeout;
        secondsLeft = FadeTime;
    }

    void Init()
    {
        items.Clear();
        Hide();
    }

    void Hide()
    {
        // Move the panel to its usual position at once. The next notice would otherwise appear where the panel has stopped.
        Panel.FinishTweens();
        Panel.Active = false;
        state = State.Hidden;
        secondsLeft = 0;
    }
}
