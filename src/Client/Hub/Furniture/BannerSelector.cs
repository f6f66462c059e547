using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Hub;

/// <summary>Shows one banner after another. Arrows turn to the next, and a tap is for the screen that has them.</summary>
public sealed class BannerSelector : Component, IUpdate
{
    const float TurnTime = 0.14f, TurnWay = 128;

    string[] banners_ = [];
    bool animating_;
    double lastAutomovedAt_;

    /// <summary>Seconds until the next banner comes by itself, for all of them.</summary>
    [NotAuthored] public static float MoveTime { get; set; } = 5;

    public Image BannerImage { get; set; } = null!;

    /// <summary>A tap on the banner.</summary>
    public UiEvent OnClick { get; set; } = new();

    /// <summary>One light for each banner.</summary>
    public PoolBehaviour? PageLightPool { get; set; }
    [NotAuthored] public int CurrentIndex { get; private set; }

    /// <param name="names">Pictures by "bundle/name".</param>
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

    void Turn(int way)
    {
        if (animating_ || banners_.Length < 2) return;
        lastAutomovedAt_ = Clock.Now;
        CurrentIndex = (CurrentIndex + way + banners_.Length) % banners_.Length;
        Redraw();
        var picture = BannerImage.Object;
        picture.GetOrAdd<AlphaGroup>();
        picture.FadeTo(1, TurnTime).From(0);
        picture.MoveXTo(0, TurnTime).From(way * TurnWay);
        animating_ = true;
        // A lock would let go of whatever the player is holding just now, as banners also turn by themselves.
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
            UIUtility.FindRecursive<Image>(pool.Create(pool.Object.Parent, active: true), "Light")!.Sprite =
                IconManager.GetUiICon(i == CurrentIndex ? "PageDotOn" : "PageDot");
    }
}
