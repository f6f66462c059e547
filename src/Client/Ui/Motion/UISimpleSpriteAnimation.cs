namespace Quorlane.Client.Ui.Motion;

/// <summary>Shows a series of sprites as an animation. Their names consist of the same prefix and a number that starts at 1.</summary>
public sealed class UISimpleSpriteAnimation : Component, IUpdate
{
    int now_frame;
    double animationStartTime;

    public string spriteAssetBundle_ { get; set; } = "uidungeon";
    public string spriteNamePrefix_ { get; set; } = "";
    /// <summary>The number of sprites.</summary>
    public int animationFrame_ { get; set; } = 1;
    /// <summary>Seconds for which each sprite is shown.</summary>
    public float animationDurationTime_ { get; set; } = 1 / 30f;

    public void Update()
    {
        if (Clock.Now <= animationStartTime + animationDurationTime_) return;
        animationStartTime = Clock.Now;
        now_frame = now_frame % animationFrame_ + 1;
        Get<Image>()!.Sprite = IconManager.GetIcon(spriteAssetBundle_, $"{spriteNamePrefix_}{now_frame}");
    }

    protected override void OnCreate() => animationStartTime = Clock.Now;
}
