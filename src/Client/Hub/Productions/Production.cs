using Quorlane.Client.Graphics;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Hub;

/// <summary>
/// The show after something has been made or has grown. The pane slides out, scenes play until they end or the player taps, and the pane slides in again
/// with the result, which waits for another tap. Nothing else can be touched meanwhile, and whatever fails, the screen can be used as before afterwards.
/// <code>await Production.Play(Pane, "SE_SYS_ITEM_CRAFT", show => show.Scene("production/Forge", Object), ShowResult);</code>
/// </summary>
public sealed class Production : Modal
{
    const float SlideTime = 0.3f, SlideWay = 480;
    const float FlashTime = 0.3f, FlashLength = 0.4f, FlashEnd = 0.6f, SilenceTime = 0.5f;

    string sound = "";

    /// <summary>The player has seen enough: no scene plays any longer.</summary>
    public bool IsSkipped { get; private set; }

    /// <param name="pane">What gives way to the scenes. It lies in the middle from left to right.</param>
    /// <param name="sound">Ends with the scenes if the player skips them.</param>
    /// <param name="scenes">Plays one <see cref="Scene"/> after another.</param>
    /// <param name="showResult">Fills the pane anew while nobody sees it.</param>
    /// <returns>Settles when the player has seen the result.</returns>
    public static Promise Play(SceneObject pane, string sound, Func<Production, Routine> scenes, Action showResult) => Open<Production>("system/Production", production =>
    {
        production.sound = sound;
        production.Run(production.Perform(pane, scenes, showResult));
    }, ScreenLocker.Option.NONE);

    /// <summary>Hides a pane at once that shall only come with the result, or shows it again.</summary>
    public static void SetHidden(SceneObject pane, bool isHidden) => Shift(pane, isHidden ? 1 : 0);

    /// <summary>Moves a pane out of the way, or back to its place.</summary>
    public static async Routine Slide(SceneObject pane, bool isOut) =>
        await pane.Tween(1 - pane.GetOrAdd<AlphaGroup>().Alpha, isOut ? 1 : 0, SlideTime, share => Shift(pane, share), Ease.OutCirc);

    /// <summary>Plays a layout's first motion once, in front of everything in its parent. It is left out once the player has skipped.</summary>
    /// <param name="fill">Puts pictures into it.</param>
    public async Routine Scene(string layout, SceneObject parent, Action<SceneObject>? fill = null)
    {
        if (IsSkipped) return;
        var scene = Layouts.Create(layout, parent);
        try
        {
            fill?.Invoke(scene);
            while (!IsSkipped && scene.Get<Animator>() is { NormalizedTime: < 1 }) await Wait.NextFrame;
        }
        finally { scene.Destroy(); }
    }

    public void Skip()
    {
        if (IsSkipped) return;
        IsSkipped = true;
        SoundSystem.Instance.StopSe(sound, SilenceTime);
        Fader.Instance.Fadeout(Fader.ColorType.WHITE, FlashTime, FadeConst.Pattern.TOP);
        PromiseFactory.StartDelay(FlashLength).Done(() => Fader.Instance.Fadein(Fader.ColorType.WHITE, FlashEnd, FadeConst.Pattern.TOP));
    }

    public override void OnModalBackKeyPushed() => ScreenLocker.RefuseBackKey();

    async Routine Perform(SceneObject pane, Func<Production, Routine> scenes, Action showResult)
    {
        var showFurniture = HideFurniture();
        try
        {
            await Slide(pane, isOut: true);
            SoundSystem.Instance.PlaySe(sound);
            try { await scenes(this); }
            catch (Exception error) when (error is not RoutineStoppedException) { Log.Error("A production was stopped by an error, and shows its result at once", error); }
            IsSkipped = true;
            showResult();
            await Slide(pane, isOut: false);
            await ScreenLocker.WaitForTap("system/WaitForTap");
        }
        finally
        {
            if (pane.IsAlive) Shift(pane, 0);
            showFurniture();
            if (IsAlive) Close();
        }
    }

    static void Shift(SceneObject pane, float share)
    {
        pane.GetOrAdd<AlphaGroup>().Alpha = 1 - share;
        pane.Rect!.Anchored = pane.Rect.Anchored with { X = share * SlideWay };
    }

    /// <summary>Leaves the screen to a show or a story.</summary>
    /// <returns>Shows again what was there.</returns>
    public static Action HideFurniture()
    {
        SceneObject[] hidden = GroundMain.Instance is { } hub ? [.. new[] { hub.header.Object, hub.footer.Object, hub.Menu.Object }.Where(part => part.Active)] : [];
        Show(false);
        return () => Show(true);

        void Show(bool on)
        {
            foreach (var part in hidden)
                if (part.IsAlive) part.Active = on;
        }
    }
}
