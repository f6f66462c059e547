using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Missions;

/// <summary>The screen with the player's missions, with a tab for each kind.</summary>
public sealed partial class GroundMissionSelectSystem : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    /// <summary>The kinds of missions, in the order of their tabs. None is only set until the first tab opens.</summary>
    public enum ViewMode { None, Daily, Achieve, Event, Guild, Tutorial }

    const int PermanentTabs = 2, MaxCounted = 99;

    ViewMode viewMode;

    public PoolBehaviour missionListItem_ { get; set; } = null!;
    public CommonTab tabObject_ { get; set; } = null!;
    public ScrollListBehaviour listController_ { get; set; } = null!;

    /// <summary>The badges on the tabs. Each shows how many rewards the player can take on its tab.</summary>
    public SceneObject[] tabNewBadge { get; set; } = [];

    /// <summary>The text that replaces an empty list.</summary>
    public Label information_ { get; set; } = null!;
    public Label periodText_ { get; set; } = null!;
    public Label periodTimeText_ { get; set; } = null!;
    public AppButton bulkButton_ { get; set; } = null!;

    static UiaData Online => UiaData.Instance;
    MissionList Current => ListOf(viewMode);

    protected override bool TakesLinks => true;

    public override void OnInitializeFrame(FrameOption opt)
    {
        foreach (var (tab, badge) in tabNewBadge.Index())
        {
            // The tabs have the same order as ViewMode, but no tab for its first value, None.
            var view = (ViewMode)(tab + 1);
            tabObject_.onClickArray[tab].Add(() => Show(view));
            // Put the badge on its tab.
            badge.SetParent(tabObject_.impl!.tabEnableObject[tab].Object.Parent, keepWorld: false);
        }
        bulkButton_.Click.Add(OnBulkGetButton);
    }

    public override void OnStartFrame(FrameOption opt)
    {
        viewMode = ViewMode.None;
        bulkButton_.Interactable = false;
        opt.Caption = new XString.ID(MISSION_SELECT_SYSTEM__CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_mission";
        opt.Particle = FrameParticleType.Ash;
    }

    /// <summary>Loads the missions, and opens the requested tab. If the server does not answer, the lists stay as they were.</summary>
    public override async Routine OnLoadFrame(FrameOption opt)
    {
        await Online.UpdateMissionInfoForGroundMissionSelectSystem().Settled();
        RedrawTabSet();
        bool isView = Enum.TryParse(opt.GetStringParam("mode", ""), ignoreCase: true, out ViewMode requestedView);
        Show(isView && HasTab(requestedView) ? requestedView : ViewMode.Daily);
    }

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("MISSION_SELECT_SYSTEM_START");

    /// <summary>Saves which tab is open, so that the player comes back to it.</summary>
    public override void OnSaveState(FrameOption opt) => opt.UriParam["mode"] = $"{viewMode}";

    public override async Routine OnFinishFrame()
    {
        ClearNewBaloon();
        await Wait.NextFrame;
        listController_.SetItems([]);
    }

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var mission = (KorvoMissionStateParameter)item.Data!;
        var row = missionListItem_.Create(listController_.ScrollView.Content, active: true);
        var listItem = row.Get<MissionListItem>()!;
        listItem.Setup(mission);
        UIUtility.SetEventListener(row.Get<AppButton>()!.Click, () => OnSelectSystemButtonClick(mission));
        UIUtility.SetEventListener(listItem.getButton_.Click, () => OnSelectSystemButtonClick(mission));
        row.Get<GuideMaskMarker>()!.MarkerName = $"Mission:{item.Index}";
        return row;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem item) => missionListItem_.Release(item.Obj!);

    static MissionList ListOf(ViewMode view) => view switch
    {
        ViewMode.Achieve => Online.AchieveMissionlist,
        ViewMode.Event => Online.EventMissionlist,
        ViewMode.Guild => Online.GuildMissionlist,
        ViewMode.Tutorial => Online.TutorialMissionlist,
        _ => Online.DailyMissionlist,
    };

    static bool HasTab(ViewMode view)
    {
        if (view == ViewMode.None || !Enum.IsDefined(view)) return false;
        return (int)view <= PermanentTabs || ListOf(view).Count > 0;
    }

    void Show(ViewMode view)
    {
        if (view == viewMode) return;
        ClearNewBaloon();
        viewMode = view;
        tabObject_.SetTabNumber((int)view - 1);
        ShowList();
        // A row hides its button for a few frames after it has got another mission. Show the buttons of a new tab at once.
        foreach (var row in listController_.ScrollView.Content.GetBelow<MissionListItem>()) row.CancelButtonBusy();
        listController_.ResetScrollBar(resetScrollPos: true);
    }

    void ShowList()
    {
        listController_.SetItems(Current);
        listController_.Update();
        information_.Object.Active = Current.Count == 0;
        information_.Text = Words.Of(MISSION_SELECT_SYSTEM__TEXT_EMPTY);
        bool isTimed = viewMode is ViewMode.Daily or ViewMode.Event;
        bool hasEnd = isTimed && Current.Count > 0;
        periodTimeText_.Object.Parent!.Active = hasEnd;
        if (hasEnd)
        {
            periodText_.Text = Words.Of(MISSION_SELECT_SYSTEM__TEXT_CHALLENGE_LIMIT);
            periodTimeText_.Text = MissionImageWindowParam.GetRemainTimeString(Current[0]);
        }
        RedrawTabSet();
    }

    void RedrawTabSet()
    {
        foreach (var (tab, badge) in tabNewBadge.Index())
        {
            // The tabs have the same order as ViewMode, but no tab for its first value, None.
            var view = (ViewMode)(tab + 1);
            int rewardsToTake = ListOf(view).GetHitMissionCount();
            tabObject_.SetTabVisible(tab, HasTab(view) || view == viewMode);
            badge.Active = rewardsToTake > 0;
            string badgeText = UIUtility.GetBatchText(rewardsToTake, MaxCounted);
            badge.Part<Label>("Text").Text = badgeText;
        }
        // With this button, the player takes all rewards on the open tab at once.
        bulkButton_.Interactable = Current.GetHitMissionCount() > 0;
    }

    /// <summary>Removes the "new" marks of the open tab, because the player has seen its missions.</summary>
    void ClearNewBaloon()
    {
        if (viewMode != ViewMode.None) Current.ClearNewFlags();
    }
}
