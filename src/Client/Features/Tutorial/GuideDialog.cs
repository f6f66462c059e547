using Quorlane.Client.Assets;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>
/// A guide speaks, page by page, on a card or in a balloon, and points at what it speaks of; <see cref="GuideText"/> tells how that is written. A balloon that points
/// at the same to its end keeps nobody from it: it stays until the player has done what it says, and a tap beside that leads to the next page.
/// Whoever opens it holds a lock of the tutorial, which is given back as long as there is something to tap.
/// </summary>
public sealed class GuideDialog : Component, ScreenLocker.IModalEventHandler
{
    const string Layout = "System/GuideDialog";
    const float UnlockDelay = 0.2f, ClosingTime = 0.3f;

    readonly Promise<int> answered = new();
    CommonDialog.Option option = null!;
    GuideText text = null!;
    GuideForm form = null!;
    int page_no;
    bool isClosed;

    public GuideForm Card { get; set; } = null!;
    public GuideForm Balloon { get; set; } = null!;

    /// <summary>The title and what the player has, on a card alone.</summary>
    public SceneObject Head { get; set; } = null!;
    public Label Title { get; set; } = null!;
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

    /// <summary>What points at things where the player is now.</summary>
    static GuideMask? Mask => Dungeon != null ? Dungeon.maskManager_ : GroundMain.Instance?.MaskController;

    GuidePage Page => text.Pages[page_no];
    bool IsLast => page_no == text.Pages.Count - 1;
    IEnumerable<GuidePage> Later => text.Pages.Skip(page_no + 1);
    bool StaysBehind => text.IsBalloon && (Page.Mask != null && Mask?.IsMasked == true && Later.All(page => page.Mask == Page.Mask) || IsLast && Page.Stays);

    /// <param name="bWait">The promise waits for the answer also when the guide speaks later.</param>
    /// <returns>The number of the button that closed it.</returns>
    public static Promise<int> Open(CommonDialog.Option opt, string message, bool bWait)
    {
        Mask?.ClearFukidashi();
        var delay = GuideDelay.Take(ref message);
        foreach (string control in delay.Disable) Mask?.SetDisable(control);
        if (delay.Seconds == 0 || Dungeon is not { } run) return OpenCustom(opt, message);
        var told = run.Run(OpenLater(run, opt, message, delay.Seconds)).AsPromise();
        return bWait && delay.IsAside == delay.Seconds < 0 ? told : Promise.Resolved(0);
    }

    /// <summary>The same without a delay, and with the last balloon still there.</summary>
    public static Promise<int> OpenCustom(CommonDialog.Option opt, string message)
    {
        var text = new GuideText(message);
        if (!text.Pages[0].IsSilent)
            return ResourceCache.CreateAsComponent<GuideDialog>(opt.PrefabName == "" ? Layout : opt.PrefabName).WithScreenLock().Then(dialog => dialog.DoOpen(opt, text));
        Point(text.Pages[0]);
        return Promise.Resolved(1);
    }

    static async Routine<int> OpenLater(DungeonMain run, CommonDialog.Option opt, string message, float seconds)
    {
        Mask?.SetFullScreenBlock();
        try { await (seconds > 0 ? Wait.Seconds(seconds) : Wait.For(() => run.IsInputEnable)); }
        finally { Mask?.DisableFullScreenBlock(); }
        return await OpenCustom(opt, message);
    }

    /// <summary>The next page, or the end.</summary>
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
        if (StaysBehind) Close(1);
    }

    public void OnModalBackKeyPushed() => Close(option.Mode == CommonDialog.Mode.CONFIRM ? 1 : 0);

    public void Close(int buttonId)
    {
        if (isClosed) return;
        isClosed = true;
        if (form == Card) Card.Get<Animator>()?.Play("Close_DialogCtrl");
        PromiseFactory.StartDelay(form == Card ? ClosingTime : 0).WithScreenLock().Done(() => Finish(buttonId));
    }

    /// <summary>Other screens drop what lies over them. When all of the game ends, nobody is left to hear of it.</summary>
    protected override void OnDestroy()
    {
        if (ScreenLocker.IsValid && GameData.IsValid) Settle(0);
    }

    Promise<int> DoOpen(CommonDialog.Option opt, GuideText said)
    {
        option = opt;
        text = said;
        form = said.IsBalloon ? Balloon : Card;
        Card.Object.Active = form == Card;
        Balloon.Object.Active = form == Balloon;
        Head.Active = text.Title != null;
        Title.Text = text.Title ?? "";
        Purse.Active = text.Money != null;
        Money.Text = text.Money ?? "";
        CommonDialog.ShowButton(OkButton, opt.Mode == CommonDialog.Mode.NOTICE, opt.ButtonOk);
        bool asks = opt.Mode is CommonDialog.Mode.CONFIRM or CommonDialog.Mode.INPUT;
        CommonDialog.ShowButton(YesButton, asks, opt.ButtonOk);
        CommonDialog.ShowButton(NoButton, asks, opt.ButtonCancel);
        foreach (var (i, button) in MultiButtons.Index())
        {
            string caption = opt.Mode == CommonDialog.Mode.CUSTOM ? opt.ButtonTexts?.ElementAtOrDefault(i) ?? "" : "";
            CommonDialog.ShowButton(button, caption != "", caption);
        }
        ShowPage();
        if (form == Card) Card.Get<Animator>()?.Play("Open_DialogCtrl");
        ScreenLocker.Modal(Object, text.IsBalloon ? ScreenLocker.Option.NONE : ScreenLocker.Option.FULL_MODAL);
        // Whoever touches what it speaks of at once is not held up.
        ScreenLocker.UnlockForTutorial(StaysBehind ? 0 : UnlockDelay);
        if (StaysBehind) Close(1);
        return answered;
    }

    void ShowPage()
    {
        if (text.IsPaged) Point(Page);
        Mask?.IsTold = !StaysBehind;
        form.Show(Page, leadsOn: !IsLast || !StaysBehind);
        if (text.IsBalloon) Balloon.Object.Position = new(0, Page.BalloonY ?? Mask?.PlaceFor(Balloon.Object.Rect!.Size.Y) ?? 0, 0);
        Pages.Active = text.Pages.Count > 1;
        PreviousButton.Active = page_no > 0;
        NextButton.Active = !IsLast;
        PageNumber.Text = $"{page_no + 1}/{text.Pages.Count}";
    }

    static void Point(GuidePage page)
    {
        if (Mask is not { } mask) return;
        if (page.Mask != null) mask.SetMask(page.Mask);
        foreach (string control in page.Disable) mask.SetDisable(control);
        foreach (string control in page.Enable) mask.SetEnable(control);
        if (page.Mask == null) mask.ClearCheck();
        if (page.Check != null) mask.SetCheck(page.Check);
    }

    void Finish(int buttonId)
    {
        if (!IsAlive) return;
        if (StaysBehind) Mask?.SetFukidashi(Balloon, Later);
        else Mask?.ClearCheck();
        ScreenLocker.Close(Object);
        Settle(buttonId);
        Object.Destroy();
    }

    /// <summary>Nobody waits for a guide who has gone, and whoever opened it has the lock again.</summary>
    void Settle(int buttonId)
    {
        isClosed = true;
        Mask?.IsTold = false;
        if (answered.IsSettled || option == null) return;
        ScreenLocker.LockForTutorial();
        answered.Resolve(buttonId);
    }
}
