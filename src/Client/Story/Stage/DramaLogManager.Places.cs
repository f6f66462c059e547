using Quorlane.Client.Script.Api;

namespace Quorlane.Client.Story;

// Where the story is, and how one place follows another.
public sealed partial class DramaLogManager
{
    public enum BgFilterType { None, Normal, Blue, Red, Black, Log, Max }
    public enum SceneTransitionId { CROSS_FADE, SLIDE_LEFT, SLIDE_RIGHT, CENTER_SHRINK, SLIDE_STRIP }
    public enum SparksType { Off, Fire, Ash, Both }

    internal BgFilterType currentBgFilterType { get; set; } = BgFilterType.Normal;
    internal BgFilterType currentCommonBgType { get; set; } = BgFilterType.Normal;
    /// <summary>The common background shows, and not a place.</summary>
    internal bool IsCurrentBgCommonMode { get; set; }
    internal Shake? bg1Shake { get; set; }
    internal Shake? bg2Shake { get; set; }
    internal bool motionMoveing { get; set; }
    internal SceneTransitionId sceneChangeType { get; set; }
    internal float sceneChangeTime { get; set; }
    internal SparksType currentSparksType { get; set; }
    internal float currentSparkSpeed { get; set; } = 1;

    [Pending] public void SetDefaultBg1() { }
    [Pending] public void SetBg1(BgSprite? bgObject) { }
    [Pending] public void SetBg1Filter(BgFilterType type, float finTime) { }
    [Pending] public void SetBg1BeforeBg(BgFilterType type, float finTime) { }
    [Pending] public void Bg1Shake(float fSize, float fSec) { }
    [Pending] public void Bg1ShakeStop() { }
    [Pending] public void Bg2Shake(float fSize, float fSec) { }
    [Pending] public void Bg2ShakeStop() { }
    [Pending] public void Bg2FadeIn(Sprite? sprite, float fSec) { }
    [Pending] public void Bg2FadeOut(Sprite? sprite, float fSec) { }
    [Pending] public void InitSceneAnime(string bgChara, string bgBack) { }
    [Pending] public Routine StartSceneAnime(float sec) => ToCome.Nothing();
    [Pending] public Routine BeginSceneChange(int type, float sec) => ToCome.Nothing();
    [Pending] public Routine EndSceneChange() => ToCome.Nothing();
    [Pending] public void SetSparks(SparksType type, float speed) { }
}
