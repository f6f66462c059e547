using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Hub;

/// <summary>Shows one banner at a time, and changes to the next after some seconds or when the player taps an arrow.</summary>
public sealed class BannerSelector : Component, IUpdate
{
    const float TurnTime = 0.14f, SlideDistance = 128;

    string[] banners_ = [];
    bool animating_;
    double lastAutomovedAt_;

    /// <summary>Seconds after which the next banner appears automatically. All banner selectors share this value.</summary>
    [NotAuthored] public static float MoveTime { get; set; } = 5;

    public Image BannerImage { get; set; } = null!;

    /// <summary>Called when the player taps the banner.</summary>
    public UiEvent OnClick { get; set; } = new();

    /// <summary>The pool for the dots below the banner, one for each banner; null for no dots.</summary>
    public PoolBehaviour? PageLightPool { get; set; }
    [NotAuthored] public int CurrentIndex { get; private set; }

    /// <param name="names">The pictures of the banners, each as "bundle/name".</param>
    public void SetBanners(IEnumerable<string> names)
    {
        banners_ = [.. names];
        CurrentIndex = Math.Clamp(CurrentIndex, 0, Math.Max(0, banners_.Length - 1));
        Redraw();
    }

    public void OnLeftButtonClick() => Turn(-1);
    public void OnRightButtonClick() => Turn(1);

    public void OnBannerClick()
    {
        if (!animating_) OnClick.Invoke();
    }

    public void Update()
    {
        if (Clock.Now >= lastAutomovedAt_ + MoveTime) Turn(1);
    }

    protected override void OnCreate()
    {
        Redraw();
        if (GameData.Current != null) MoveTime = GameData.Instance.GetReadProbabilityValue(dg.probability.Index.UI_BANNER_AUTOMOVE_SECOND).floatValue[0];
    }

    protected override void OnEnable()
    {
        animating_ = false;
        lastAutomovedAt_ = Clock.Now;
    }

    /// <param name="direction">1 for the next banner, -1 for the previous one.</param>
    void Turn(int direction)
    {
        if (animating_ || banners_.Length < 2) return;
        lastAutomovedAt_ = Clock.Now;
        CurrentIndex = (CurrentIndex + direction + banners_.Length) % banners_.Length;
        Redraw();
        var picture = BannerImage.Object;
        picture.GetOrAdd<AlphaGroup>();
        picture.FadeTo(1, TurnTime).From(0);
        picture.MoveXTo(0, TurnTime).From(direction * SlideDistance);
        animating_ = true;
        // When the movement is over, let the player tap the banner or an arrow again.
        PromiseFactory.StartDelay(TurnTime).Done(() => animating_ = false);
    }

    void Redraw()
    {
        BannerImage.Object.Active = banners_.Length > 0;
        if (banners_.Length > 0) BannerImage.Show(IconManager.GetLargeImage(banners_[CurrentIndex], Object));
        if (PageLightPool != null) LightPages(PageLightPool);
    }

    void LightPages(PoolBehaviour pool)
    {
        pool.ReleaseAll();
        for (int i = 0; i < banners_.Length; i++)
        {
            var dot = pool.Create(pool.Object.Parent, active: true);
            UIUtility.FindRecursive<Image>(dot, "Light")!.Sprite = IconManager.GetUiICon(i == CurrentIndex ? "PageDotOn" : "PageDot");
        }
    }
}
