using Quorlane.Client.Assets;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>
/// Shows page by page what a guide says, on a card or in a balloon. The format of the text is that of <see cref="GuideText"/>.
/// <para>If all remaining pages highlight the same control, the dialog closes, but its balloon stays, so that the player can use the control at once.</para>
/// <para>The caller must hold a tutorial lock of <see cref="ScreenLocker"/>, which the dialog releases while the player can tap something.</para>
/// </summary>
public sealed class GuideDialog : Component, ScreenLocker.IModalEventHandler
{
    const string Layout = "System/GuideDialog";
    const float UnlockDelay = 0.2f, ClosingTime = 0.3f;

    /// <summary>The result of <see cref="Open"/> if the caller does not wait until the guide has spoken.</summary>
    const int NotAwaited = 0;
    /// <summary>The result of <see cref="Open"/> if the player need not press a button: the text is empty, or its balloon stays while he plays on.</summary>
    const int NoButtonNeeded = 1;

    readonly Promise<int> answered = new();
    CommonDialog.Option option = null!;
    GuideText text = null!;
    GuideForm form = null!;
    int page_no;
    bool isClosed;

    public GuideForm Card { get; set; } = null!;
    public GuideForm Balloon { get; set; } = null!;

    /// <summary>The part of the card with the title.</summary>
    public SceneObject Head { get; set; } = null!;
    public Label Title { get; set; } = null!;
    /// <summary>The part of the card that shows how much money the player has.</summary>
    public SceneObject Purse { get; set; } = null!;
    public Label Money { get; set; } = null!;

    public SceneObject Pages { get; set; } = null!;
    public SceneObject PreviousButton { get; set; } = null!;
    public SceneObject NextButton { get; set; } = null!;
    public Label PageNumber { get; set; } = null!;

    public SceneObject OkButton { get; set; } = null!;
    public SceneObject YesButton { get; set; } = null!;
    public SceneObject NoButton { get; set; } = null!;
    public SceneObject[] MultiButtons { get; set; } = [];

    static DungeonMain? Dungeon => GameData.Current?.dungeon;

    /// <summary>The mask of the current screen, which highlights what the guide talks about. The dungeon screen and the hub have a mask each.</summary>
    static GuideMask? Mask => Dungeon != null ? Dungeon.maskManager_ : GroundMain.Instance?.MaskController;

    GuidePage Page => text.Pages[page_no];
    bool IsLast => page_no == text.Pages.Count - 1;
    IEnumerable<GuidePage> LaterPages => text.Pages.Skip(page_no + 1);

    /// <summary>Whether the dialog closes at this page, but its balloon stays on the screen while the player does what the guide has said.</summary>
    bool ClosesButKeepsBalloon
    {
        get
        {
            if (!text.IsBalloon) return false;
            if (IsLast && Page.Stays) return true;
            bool isHighlighted = Page.Mask != null && Mask?.IsTouchRequired == true;
            return isHighlighted && LaterPages.All(page => page.Mask == Page.Mask);
        }
    }

    /// <summary>Opens the dialog, after a delay if the text begins with a tag such as "[delay:1.5]".</summary>
    /// <param name="bWait">Whether to wait until a delayed dialog is closed. Only has an effect if <see cref="GuideDelay.IsAwaited"/> is true.</param>
    /// <returns>The ID of the pressed button; <see cref="NotAwaited"/> or <see cref="NoButtonNeeded"/> if there was none.</returns>
    public static Promise<int> Open(CommonDialog.Option opt, string message, bool bWait)
    {
        // "Fukidashi" means balloon. Remove the balloon of the previous dialog.
        Mask?.ClearFukidashi();
        // The message can begin with a tag that delays the dialog, and that names controls to disable at once. Take removes this tag.
        var delay = GuideDelay.Take(ref message);
        foreach (string control in delay.ControlsToDisable) Mask?.SetDisable(control);
        bool speaksAtOnce = delay.Seconds == 0;
        // Only dialogs in a dungeon can be delayed.
        if (speaksAtOnce || Dungeon is not { } dungeonScreen) return OpenCustom(opt, message);
        var answer = dungeonScreen.Run(OpenLater(dungeonScreen, opt, message, delay.Seconds)).AsPromise();
        // The caller only waits for the answer if the tag of the delay allows it, too.
        bool callerWaits = bWait && delay.IsAwaited;
        return callerWaits ? answer : Promise.Resolved(NotAwaited);
    }

    /// <summary>Opens the dialog at once. Unlike <see cref="Open"/>, does not remove the balloon of the previous dialog.</summary>
    public static Promise<int> OpenCustom(CommonDialog.Option opt, string message)
    {
        var text = new GuideText(message);
        // Some texts only highlight something or disable controls.
        if (text.Pages[0].OpensNoDialog)
        {
            HighlightSubjectOf(text.Pages[0]);
            return Promise.Resolved(NoButtonNeeded);
        }
        string layout = opt.PrefabName == "" ? Layout : opt.PrefabName;
        return ResourceCache.CreateAsComponent<GuideDialog>(layout).WithScreenLock().Then(dialog => dialog.DoOpen(opt, text));
    }

    static async Routine<int> OpenLater(DungeonMain dungeonScreen, CommonDialog.Option opt, string message, float seconds)
    {
        Mask?.SetFullScreenBlock();
        // Without a number of seconds above 0, wait until the player can act.
        try { await (seconds > 0 ? Wait.Seconds(seconds) : Wait.For(() => dungeonScreen.IsInputEnable)); }
        finally { Mask?.DisableFullScreenBlock(); }
        return await OpenCustom(opt, message);
    }

    /// <summary>Shows the next page. On the last page, closes the dialog.</summary>
    public void OnButtonClick(int buttonId)
    {
        if (IsLast) Close(buttonId);
        else OnClickPageButton(1);
    }

    public void OnClickPageButton(int value)
    {
        if (isClosed) return;
        page_no = Math.Clamp(page_no + value, 0, text.Pages.Count - 1);
        ShowPage();
        if (ClosesButKeepsBalloon) Close(NoButtonNeeded);
    }

    public void OnModalBackKeyPushed()
    {
        // If the dialog is a question, the back key means "no".
        const int Ok = 0, No = 1;
        Close(option.Mode == CommonDialog.Mode.CONFIRM ? No : Ok);
    }

    public void Close(int buttonId)
    {
        if (isClosed) return;
        isClosed = true;
        if (form == Card) Card.Get<Animator>()?.Play("Close_DialogCtrl");
        PromiseFactory.StartDelay(form == Card ? ClosingTime : 0).WithScreenLock().Done(() => Finish(buttonId));
    }

    /// <summary>Resolves the promise if another screen removes the dialog, so that the waiting code continues.</summary>
    protected override void OnDestroy()
    {
        if (ScreenLocker.IsValid && GameData.IsValid) ReturnToCaller(0);
    }

    Promise<int> DoOpen(CommonDialog.Option opt, GuideText newText)
    {
        option = opt;
        text = newText;
        form = newText.IsBalloon ? Balloon : Card;
        Card.Object.Active = form == Card;
        Balloon.Object.Active = form == Balloon;
        ShowHeader();
        ShowButtons();
        ShowPage();
        if (form == Card) Card.Get<Animator>()?.Play("Open_DialogCtrl");
        // From now on, only this dialog can receive taps. FULL_MODAL also darkens the screen behind a card.
        ScreenLocker.Modal(Object, text.IsBalloon ? ScreenLocker.Option.NONE : ScreenLocker.Option.FULL_MODAL);
        // If the first page only asks the player to do something, close the dialog at once. Its balloon stays until he has done it.
        bool closesAtOnce = ClosesButKeepsBalloon;
        // Release the caller's lock, which has blocked all taps until now, even those on this dialog.
        ScreenLocker.UnlockForTutorial(delay: closesAtOnce ? 0 : UnlockDelay);
        if (closesAtOnce) Close(NoButtonNeeded);
        return answered;
    }

    void ShowHeader()
    {
        Head.Active = text.Title != null;
        Title.Text = text.Title ?? "";
        Purse.Active = text.Money != null;
        Money.Text = text.Money ?? "";
    }

    void ShowButtons()
    {
        CommonDialog.ShowButton(OkButton, option.Mode == CommonDialog.Mode.NOTICE, option.ButtonOk);
        bool hasYesAndNo = option.Mode is CommonDialog.Mode.CONFIRM or CommonDialog.Mode.INPUT;
        CommonDialog.ShowButton(YesButton, hasYesAndNo, option.ButtonOk);
        CommonDialog.ShowButton(NoButton, hasYesAndNo, option.ButtonCancel);
        var captions = option.Mode == CommonDialog.Mode.CUSTOM ? option.ButtonTexts : null;
        foreach (var (i, button) in MultiButtons.Index())
        {
            string caption = captions?.ElementAtOrDefault(i) ?? "";
            CommonDialog.ShowButton(button, caption != "", caption);
        }
    }

    void ShowPage()
    {
        if (text.IsPaged) HighlightSubjectOf(Page);
        // At some pages, the dialog closes, but its balloon stays while the player does what the guide has said.
        bool balloonStays = ClosesButKeepsBalloon;
        Mask?.IsGuideSpeaking = !balloonStays;
        // On the last page, a balloon that stays asks the player to do something. All other pages ask for a tap.
        bool awaitsAction = IsLast && balloonStays;
        form.Show(Page, awaitsTap: !awaitsAction);
        if (text.IsBalloon) PlaceBalloon();
        ShowPageButtons();
    }

    void PlaceBalloon()
    {
        float y = Page.BalloonY ?? Mask?.FindBalloonY(Balloon.Object.Rect!.Size.Y) ?? 0;
        Balloon.Object.Position = new(0, y, 0);
    }

    void ShowPageButtons()
    {
        Pages.Active = text.Pages.Count > 1;
        PreviousButton.Active = page_no > 0;
        NextButton.Active = !IsLast;
        PageNumber.Text = $"{page_no + 1}/{text.Pages.Count}";
    }

    static void HighlightSubjectOf(GuidePage page)
    {
        if (Mask is not { } mask) return;
        // "Mask" is what the player has to touch. "Check" is what he only has to look at.
        if (page.Mask != null) mask.SetMask(page.Mask);
        foreach (string control in page.Disable) mask.SetDisable(control);
        foreach (string control in page.Enable) mask.SetEnable(control);
        // SetMask also removes the highlight of the previous page. A page without a mask must remove it here.
        if (page.Mask == null) mask.RemoveHighlight();
        if (page.Check != null) mask.SetCheck(page.Check);
    }

    void Finish(int buttonId)
    {
        if (!IsAlive) return;
        // SetFukidashi keeps the balloon on the screen after the dialog has closed.
        if (ClosesButKeepsBalloon) Mask?.SetFukidashi(Balloon, LaterPages);
        else Mask?.RemoveHighlight();
        ScreenLocker.Close(Object);
        ReturnToCaller(buttonId);
        Object.Destroy();
    }

    /// <summary>Locks the screen for the tutorial again, as it was before the dialog opened. Then resolves the promise with the answer.</summary>
    void ReturnToCaller(int buttonId)
    {
        isClosed = true;
        Mask?.IsGuideSpeaking = false;
        if (answered.IsSettled || option == null) return;
        ScreenLocker.LockForTutorial();
        answered.Resolve(buttonId);
    }
}
