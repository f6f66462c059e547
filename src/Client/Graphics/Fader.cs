/*
 * Covers the screen with one black curtain, whose opacity follows the single value alpha. Fadeout,
 * Fadein and FadeRemove only set alpha moving; Update advances it and copies it to the curtain, so
 * the screen changes at the next Update. Callers start a fade, then await WaitAll or poll
 * IsFadeComplete. Startup has to come first, because OnCreate builds the curtain.
 */
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

public static class FadeConst
{
    /// <summary>Over everything, or between the world and the interface.</summary>
    public enum Pattern { TOP, FOOTER_BACK, UI_BACK, UI_BACK_COLORFILTER }
}

/// <summary>Draws curtains over the screen, and opens them.</summary>
[Pending]
public sealed class Fader : SingletonComponent<Fader>, IUpdate
{
    public enum ColorType { BLACK, WHITE, CAPTURE }

    const int Order = 8000;

    readonly MoveFloat alpha = new(0);
    AlphaGroup curtain = null!;

    public static void Startup() => CreateInstance(true);
    public static void Shutdown() => DeleteInstance(destroy: true);
    public static void DestroyResource() { }
    public Routine SetupResource() => Promise.Resolved().Settled();

    public void Fadeout(ColorType eColorType, float fSec, FadeConst.Pattern pattern) => alpha.Linear(1, fSec);

    public void Fadein(ColorType eColorType, float fSec, FadeConst.Pattern pattern)
    {
        // Without this jump to 1, a fade in would start from the current opacity, as FadeRemove
        // does.
        alpha.Set(1);
        alpha.Linear(0, fSec);
    }

    public enum FadeType { IN, OUT }

    /// <summary>
    /// Rest alone is not enough: with alpha resting at 0, IN gives true and OUT gives false.
    /// </summary>
    public bool IsFadeComplete(FadeType eFadeType, FadeConst.Pattern pattern) =>
        !alpha.IsMove && alpha.Get() == (eFadeType == FadeType.OUT ? 1 : 0);

    /// <param name="fStartAlpha">Below 0 both values follow from the type.</param>
    public void SetFadeParameter(FadeType eFadeType, ColorType eColorType, float fSec, FadeConst.Pattern pattern, float fStartAlpha, float fEndAlpha)
    {
        if (eFadeType == FadeType.OUT) Fadeout(eColorType, fSec, pattern);
        else Fadein(eColorType, fSec, pattern);
    }

    public void CaptureCrossFadein(float fSec) { }
    public void FadeRemove(float fSec, FadeConst.Pattern pattern) => alpha.Linear(0, fSec);

    /// <summary>
    /// Ends at once if alpha is at rest; otherwise it depends on Update to finish the move.
    /// </summary>
    public async Routine WaitAll()
    {
        while (alpha.IsMove) await Wait.NextFrame;
    }

    public Routine WaitAllForSceneChange() => WaitAll();
    public void RenderPatternUIBack() { }
    public void Update()
    {
        // Tick before copying, so that the curtain gets this frame's value. At 0 the object is
        // switched off.
        alpha.Tick();
        (curtain.Alpha, curtain.Object.Active) = (alpha.Get(), alpha.Get() > 0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.Add<Canvas>().Order = Order;
        // Starts inactive to match alpha's initial 0.
        curtain = new SceneObject("Curtain", Object) { Active = false }.Add<AlphaGroup>();
        curtain.Object.Rect!.Fill();
        curtain.Object.Add<Image>().Color = Color.Black;
    }
}
