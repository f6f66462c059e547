using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

/// <summary>Short notices that pass by themselves, one at a time.</summary>
public sealed class NotificationWindow : SingletonComponent<NotificationWindow>, IUpdate, IPointerDown
{
    const float FadeTime = 1, ShowTime = 2, SlideTime = 0.5f, SlideWay = 80;

    enum State { Hidden, Fadein, Shown, Fadeout }

    /// <summary>The first is the one on the screen.</summary>
    readonly List<string> items = [];
    State state;
    float count;

    public SceneObject Panel { get; set; } = null!;
    public Label MainText { get; set; } = null!;

    /// <summary>Queues a notice, unless the same one is queued already.</summary>
    public void ShowMessage(string message)
    {
        if (!items.Contains(message)) items.Add(message);
    }

    /// <summary>Drops the notice on the screen, and whatever waits behind it.</summary>
    public void CloseMessage()
    {
        if (state != State.Hidden) Init();
    }

    /// <summary>A touch puts away the notice on the screen, so that the next one reaches what lay below it.</summary>
    public void OnPointerDown(PointerEvent e)
    {
        items.RemoveAt(0);
        Hide();
    }

    protected override void OnStart() => Init();

    public void Update()
    {
        // Behind the curtain, or in the dark under a window, nobody could read it.
        if (Fader.Current?.IsFadeouted(FadeConst.Pattern.TOP) == true || ScreenLocker.IsShaded) return;
        count -= Clock.Delta;
        if (state == State.Hidden ? items.Count == 0 : count > 0) return;
        switch (state)
        {
            case State.Hidden:
                MainText.Text = items[0];
                Panel.Active = Panel.Get<AlphaGroup>()!.TakesHits = true;
                Panel.MoveYTo(Panel.Position.Y, SlideTime).From(Panel.Position.Y + SlideWay);
                Panel.FadeTo(1, FadeTime).From(0);
                state = State.Fadein;
                count = FadeTime;
                break;
            case State.Fadein: state = State.Shown; count = ShowTime; break;
            case State.Shown:
                items.RemoveAt(0);
                if (items.Count > 0)
                {
                    Panel.Punch(10, 0, SlideTime);
                    MainText.Text = items[0];
                    count = ShowTime;
                    break;
                }
                // What comes to light again can be touched.
                Panel.Get<AlphaGroup>()!.TakesHits = false;
                Panel.FadeTo(0, FadeTime);
                state = State.Fadeout;
                count = FadeTime;
                break;
            default: Hide(); break;
        }
    }

    void Init()
    {
        items.Clear();
        Hide();
    }

    void Hide()
    {
        // The next notice begins where this one would have come to rest.
        Panel.FinishTweens();
        Panel.Active = false;
        state = State.Hidden;
        count = 0;
    }
}
