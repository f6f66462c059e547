using Quorlane.Client.Graphics;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Hub;

/// <summary>
/// Celebrates a result, such as a new item. A pane of the screen slides out, scenes play, and the pane comes back with the result.
/// <code>await Production.Play(Pane, "SE_SYS_ITEM_CRAFT", show => show.PlayScene("production/Forge", Object), ShowResult);</code>
/// </summary>
public sealed class Production : Modal
{
    const float SlideTime = 0.3f, SlideDistance = 480;
    const float FlashTime = 0.3f, FlashLength = 0.4f, FlashEnd = 0.6f, SilenceTime = 0.5f;

    string sound = "";

    /// <summary>Whether the scenes are over, or the player has skipped them. If so, further calls of <see cref="PlayScene"/> play nothing.</summary>
    public bool IsSkipped { get; private set; }

    /// <param name="sound">The sound that starts together with the scenes. If the player skips them, it fades out.</param>
    /// <param name="scenes">Plays the scenes, by calling <see cref="PlayScene"/> for each.</param>
    /// <param name="showResult">Fills the pane with the result while it is invisible.</param>
    /// <returns>Resolves when the player has seen the result.</returns>
    public static Promise Play(SceneObject pane, string sound, Func<Production, Routine> scenes, Action showResult) => Open<Production>("system/Production", production =>
    {
        production.sound = sound;
        production.Run(production.Perform(pane, scenes, showResult));
    }, ScreenLocker.Option.NONE);

    /// <summary>Hides or shows a pane immediately, without sliding it.</summary>
    public static void SetHidden(SceneObject pane, bool isHidden) => Shift(pane, isHidden ? 1 : 0);

    /// <summary>Slides a pane out while it fades, or back to its place.</summary>
    public static async Routine Slide(SceneObject pane, bool isOut) =>
        await pane.Tween(1 - pane.GetOrAdd<AlphaGroup>().Alpha, isOut ? 1 : 0, SlideTime, hiddenShare => Shift(pane, hiddenShare), Ease.OutCirc);

    /// <summary>Plays the animation of a layout once, in front of everything else in its parent.</summary>
    /// <param name="fill">Sets the pictures of the new layout.</param>
    public async Routine PlayScene(string layout, SceneObject parent, Action<SceneObject>? fill = null)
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
        var showHeaderAndFooter = HideHeaderAndFooter();
        try
        {
            await Slide(pane, isOut: true);
            SoundSystem.Instance.PlaySe(sound);
            try { await scenes(this); }
            catch (Exception error) when (error is not RoutineStoppedException) { Log.Error("A production was stopped by an error, and shows its result at once", error); }
            // End all scenes that are still running.
            IsSkipped = true;
            showResult();
            await Slide(pane, isOut: false);
            await ScreenLocker.WaitForTap("system/WaitForTap");
        }
        finally
        {
            if (pane.IsAlive) Shift(pane, hiddenShare: 0);
            showHeaderAndFooter();
            if (IsAlive) Close();
        }
    }

    /// <param name="hiddenShare">0 if the pane is in its place, 1 if it is at the side and invisible, and values in between while it slides.</param>
    static void Shift(SceneObject pane, float hiddenShare)
    {
        pane.GetOrAdd<AlphaGroup>().Alpha = 1 - hiddenShare;
        pane.Rect!.AnchoredPosition = pane.Rect.AnchoredPosition with { X = hiddenShare * SlideDistance };
    }

    /// <summary>Hides the header, footer and main menu of the hub, so that a scene or a story has the whole screen.</summary>
    /// <returns>An action that shows the hidden parts again.</returns>
    public static Action HideHeaderAndFooter()
    {
        SceneObject[] parts = GroundMain.Instance is { } hub ? [hub.header.Object, hub.footer.Object, hub.Menu.Object] : [];
        SceneObject[] visibleParts = [.. parts.Where(part => part.Active)];
        SetVisible(false);
        return () => SetVisible(true);

        void SetVisible(bool isVisible)
        {
            foreach (var part in visibleParts)
                if (part.IsAlive) part.Active = isVisible;
        }
    }
}
