using System.Numerics;

namespace Quorlane.Client.Boot;

/// <summary>Shows tips, each with a picture, which the player can browse while the game loads.</summary>
public sealed class BootstrapTips : Component, IUpdate
{
    /// <summary>How many seconds the change to another tip takes.</summary>
    public const float ChangeDuration = 0.33f;
    /// <summary>After how many seconds the next tip appears by itself.</summary>
    public const float TipsChangeTime = 10;

    const string PictureBundle = "tips";
    const float SlideDistance = 720, FadeInSeconds = 1, ArrowDistance = 10, ArrowSeconds = 1;

    sealed record Tip(string Picture, string Title, string Text);

    static readonly Tip[] tips = TableReader.Read<Tip>("tips");

    SceneObject currentPanel_ = null!, oldPanel_ = null!;
    float waitTime_ = TipsChangeTime;

    /// <summary>The panel that displays a tip, with children "TipsImage", "Title" and "Text". It takes turns with a copy of itself.</summary>
    public SceneObject Panel { get; set; } = null!;
    public SceneObject LeftButton { get; set; } = null!;
    public SceneObject RightButton { get; set; } = null!;
    public Label Number { get; set; } = null!;

    public int CurrentTips { get; private set; }

    public void Open()
    {
        waitTime_ = TipsChangeTime;
        Object.Active = true;
        var group = Object.GetOrAdd<AlphaGroup>();
        group.Alpha = 0;
        Object.FadeTo(1, FadeInSeconds);
    }

    public void Close() => Object.FadeTo(0, ChangeDuration).AtEnd(() => Object.Active = false);

    public void OnLeftButtonClick() => ShowNext(-1);
    public void OnRightButtonClick() => ShowNext(1);

    /// <param name="slideDirection">1 if the tip moves in from the right, -1 from the left, 0 if it appears without animation.</param>
    public void SetTipsNumber(int index, int slideDirection)
    {
        SwapPanels();
        CurrentTips = index;
        Number.Text = $"{index + 1} / {tips.Length}";
        currentPanel_.Part<Image>("TipsImage").Sprite = Bundles.Borrow<Sprite>($"{PictureBundle}/{tips[index].Picture}");
        currentPanel_.Part<Label>("Title").Text = tips[index].Title;
        currentPanel_.Part<Label>("Text").Text = tips[index].Text;
        if (slideDirection == 0) ShowWithoutAnimation();
        else Slide(slideDirection);
    }

    /// <summary>Makes the hidden panel the current one, to display the new tip on it.</summary>
    void SwapPanels() => (currentPanel_, oldPanel_) = (oldPanel_, currentPanel_);

    void ShowWithoutAnimation()
    {
        currentPanel_.Position = Vector3.Zero;
        oldPanel_.Position = Vector3.Zero;
        currentPanel_.GetOrAdd<AlphaGroup>().Alpha = 1;
        oldPanel_.GetOrAdd<AlphaGroup>().Alpha = 0;
    }

    void Slide(int direction)
    {
        oldPanel_.FadeTo(0, ChangeDuration);
        oldPanel_.MoveXTo(-SlideDistance * direction, ChangeDuration);
        currentPanel_.Position = new(SlideDistance * direction, 0, 0);
        currentPanel_.FadeTo(1, ChangeDuration);
        currentPanel_.MoveXTo(0, ChangeDuration);
    }

    public void Update()
    {
        waitTime_ -= Clock.Delta;
        if (waitTime_ > 0) return;
        SetTipsNumber((CurrentTips + 1) % tips.Length, slideDirection: 1);
        waitTime_ += TipsChangeTime;
    }

    protected override void OnCreate()
    {
        Bundles.Load(PictureBundle);
        currentPanel_ = Panel;
        oldPanel_ = Panel.Copy(Panel.Parent!);
        SetTipsNumber(0, slideDirection: 0);
        foreach (var arrow in (SceneObject[])[LeftButton, RightButton]) arrow.MoveYTo(arrow.Position.Y - ArrowDistance, ArrowSeconds, Ease.InOutSine).PingPong();
    }

    protected override void OnDestroy() => Bundles.Release(PictureBundle);

    /// <summary>Shows the next or the previous tip. Touches are blocked until the animation ends.</summary>
    void ShowNext(int direction)
    {
        waitTime_ = TipsChangeTime;
        SetTipsNumber((CurrentTips + tips.Length + direction) % tips.Length, direction);
        BootstrapScreenLocker.Lock();
        PromiseFactory.StartDelay(ChangeDuration).Done(BootstrapScreenLocker.Unlock);
    }
}
