/*
 * Fills one scroll list with either a page of waiting presents or the history of received ones.
 * Opening the screen or turning a page goes through OpenPage to LoadPage, which requests the page
 * from UiaData, waits, and then has ShowPresents draw whatever the shared cache holds. Taking
 * presents goes through Ask and, once confirmed, GetPresent, which reloads the page when the
 * request has ended. While isReceiving is set, page turns and new questions are ignored.
 */
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Presents;

/// <summary>The screen with the present box: one tab for waiting presents, and one for received ones.</summary>
public sealed class PresentBoxWindow : FrameBase
{
    const int LIST_MAX = UiaCacheInventory.MAX_INVENTORY_VIEW_COUNT, PresentTab = 0;

    /// <summary>
    /// Counted from 0. It can point past the last page until LoadPage finds that page empty and
    /// resets it.
    /// </summary>
    int page;

    /// <summary>Whether presents are being received. Until that is done, the player can change neither the page nor the tab.</summary>
    bool isReceiving;

    public SceneObject presentBoxStatusPrefab_ { get; set; } = null!;
    public SceneObject presentBoxContent_ { get; set; } = null!;
    public ScrollView PresentBoxScrool { get; set; } = null!;
    public SceneObject bulkButton_ { get; set; } = null!;
    public SceneObject prevButton_ { get; set; } = null!;
    public SceneObject nextButton_ { get; set; } = null!;
    public SceneObject information_ { get; set; } = null!;
    public CommonTab tab_ { get; set; } = null!;
    public Label numberText_ { get; set; } = null!;

    static UiaCacheInventory Cache => UiaData.Instance.CacheInventory;

    protected override bool TakesLinks => true;

    public override void OnStartFrame(FrameOption opt)
    {
        page = 0;
        isReceiving = false;
        // Removes the rows of an earlier visit, so that they do not stay visible while the page
        // loads.
        ClearList();
        tab_.SetTabNumber(PresentTab);
        // Allow the player to open the other tab.
        tab_.ignoresTabTaps = false;
        opt.Caption = new(new XString.ID(PRESENT_BOX_WINDOW__CAPTION), []);
        opt.InfoButtonEntry = "talkhelp_present";
        opt.Particle = FrameParticleType.Ash;
    }

    public override Routine OnLoadFrame(FrameOption opt) => OpenPage();

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("PRESENT_BOX_WINDOW_START");

    public void OnSetPresentBoxTab()
    {
        // Draws the page that is already in the cache, without a new request.
        ShowPresents();
        GoToTop();
    }

    public void OnSetHistoryBoxTab()
    {
        var history = UiaData.Instance.GetReceivedHistory();
        // The records run from oldest to newest, so reversing them puts the latest present on top.
        // The bulk and page buttons stay hidden here, because only ShowPresents turns them on.
        ShowRows(history.Reverse(), (row, present) => row.SetupHistory(present), PRESENT_BOX_WINDOW__TEXT_HISTORY_EMPTY);
        GoToTop();
    }

    public void OnNextButton() => Turn(1);
    public void OnPrevButton() => Turn(-1);
    /// <summary>
    /// Covers the loaded page only, not the whole box. The copy keeps the confirmed selection fixed
    /// even if the cached list changes while the dialog is open.
    /// </summary>
    public void OnBulkGetButton() => Ask(PRESENT_BOX_WINDOW__DIALOG_CONFIRM_BULK_GET_REWARD, [.. Cache.Records]);
    public void OnClickGetItemButton(UiaCacheInventory.CInventory present) => Ask(PRESENT_BOX_WINDOW__DIALOG_CONFIRM_GET_REWARD, present);

    void Turn(int step)
    {
        if (isReceiving) return;
        // Stepping back from page 0 gives Math.Max(0, -1) = 0, so the first page is simply loaded
        // again.
        page = Math.Max(0, page + step);
        Run(OpenPage());
    }

    void Ask(MESSAGE_MD_COMMON question, params UiaCacheInventory.CInventory[] presents)
    {
        if (isReceiving) return;
        CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(question)).Done(button =>
        {
            // Checks isReceiving again, because the answer comes later than the check above.
            if (button == 0 && !isReceiving) Run(GetPresent(presents));
        });
    }

    async Routine GetPresent(UiaCacheInventory.CInventory[] presents)
    {
        isReceiving = true;
        // The player cannot open the other tab until he has received the presents.
        tab_.ignoresTabTaps = true;
        try
        {
            await WaitUntilSettled(UiaData.Instance.ReceivePresent(presents));
            // Runs even if receiving failed, since the wait only looks at whether the promise has
            // settled. The lock is still held, so the old rows cannot start another request before
            // they are replaced.
            await LoadPage();
        }
        finally
        {
            isReceiving = false;
            tab_.ignoresTabTaps = false;
        }
    }

    async Routine OpenPage()
    {
        await LoadPage();
        GoToTop();
    }

    /// <summary>Loads the current page again without scrolling. If the page has become empty, loads the first page instead.</summary>
    async Routine LoadPage()
    {
        // The server counts pages from 1, and this screen from 0.
        await WaitUntilSettled(UiaData.Instance.GetPresentList(page + 1, LIST_MAX));
        // If the player takes the only present on the second page, page is 1 and the reload
        // returns no records, so page becomes 0 and the first page is requested. An empty first
        // page needs no second request.
        if (Cache.Records.Count == 0 && page != 0)
        {
            page = 0;
            await WaitUntilSettled(UiaData.Instance.GetPresentList(1, LIST_MAX));
        }
        ShowPresents();
    }

    /// <summary>Waits until a request has ended, even if it fails.</summary>
    static Wait WaitUntilSettled(Promise promise) => Wait.For(() => promise.IsSettled);

    void ShowPresents()
    {
        ShowRows(Cache.Records, (row, present) => row.SetupPresent(present, () => OnClickGetItemButton(present)), PRESENT_BOX_WINDOW__TEXT_POST_EMPTY);
        // Leaves the buttons hidden, as ClearList has set them.
        if (Cache.Records.Count == 0) return;
        bulkButton_.Active = true;
        // Page numbers in the cache start at 1, so 0 means that there is no such page.
        prevButton_.Active = Cache.PreviousPage != 0;
        nextButton_.Active = Cache.NextPage != 0;
    }

    void ShowRows<T>(IEnumerable<T> presents, Action<PresentBoxParam, T> fill, MESSAGE_MD_COMMON whenEmpty)
    {
        ClearList();
        int count = 0;
        foreach (var present in presents)
        {
            count++;
            var row = presentBoxStatusPrefab_.Copy(presentBoxContent_);
            row.Active = true;
            row.Name = $"Present:{count}";
            fill(row.Get<PresentBoxParam>()!, present);
        }
        numberText_.Text = Words.Of(PRESENT_BOX_WINDOW__TAB_NUMBER, ("n0", count));
        information_.Active = count == 0;
        information_.Part<Label>("Text").Text = Words.Of(whenEmpty);
    }

    void GoToTop() => PresentBoxScrool.NormalizedPosition = new(0, 1);

    void ClearList()
    {
        foreach (var part in (SceneObject[])[bulkButton_, prevButton_, nextButton_, information_]) part.Active = false;
        // Loops over a copy of the children, because destroying rows can change the collection.
        foreach (var row in presentBoxContent_.Children.ToArray()) row.DestroyNow();
    }
}
