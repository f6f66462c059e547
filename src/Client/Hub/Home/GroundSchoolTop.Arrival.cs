using Quorlane.Client.Features.Presents;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

// Runs when the player comes home. Shows bonuses, hints and news, one after another.
public sealed partial class GroundSchoolTop
{
    const string HomeHint = "HOME_START", OpeningHint = "OPENING_HOME_START", PictureNews = "System/BannerInfoDialog", ListNews = "System/BannerInformationDialog";
    const float BonusPause = 0.5f;

    public override async Routine AfterActivate(FrameOption opt)
    {
        await ShowNewestState();
        bool isAutomaticTest = Data.IsAgingMode();
        if (!isAutomaticTest) await ShowLoginBonuses();
        await ShowSupportPoints();
        await ShowLessons();
        // Update the buttons, because a lesson may have unlocked something.
        ShowOptionalButtons();
        if (Data.WaitsForRescueInVain) EndVainWaitForRescue();
        if (!Data.IsTutorial && IsUnlocked(GameOption.UiUnlock.DungeonEvent) && IsHomeStillOpen) await ShowNews();
        // The wait only ends after the player has closed the notice about it, so the party may still be waiting here.
        bool stillWaitsInVain = Data.WaitsForRescueInVain;
        if (!stillWaitsInVain && IsHomeStillOpen && Data.GetHospitalizationPartyStatus().Count > 0)
            await HintManager.Instance.CheckAndExecuteDialogFromTrigger("HOME_IN_HOSPITAL");
    }

    async Routine ShowNewestState()
    {
        var unlock = ScreenLocker.Hold();
        try
        {
            await ShowRescuedButton(connect: true);
            ShowBadges();
        }
        finally { unlock(); }
    }

    static async Routine ShowLessons()
    {
        await HintManager.Instance.CheckAndExecuteDialogFromTrigger(GameOption.Instance.IsInOpening ? OpeningHint : HomeHint);
        // A lesson can ask for another lesson right after it.
        if (!Data.TutorialNextHookFlag) return;
        Data.TutorialNextHookFlag = false;
        await HintManager.Instance.CheckAndExecuteDialogFromTrigger(HomeHint);
    }

    /// <summary>Tells the player that no other player can rescue the waiting party any more. Then ends the party's run.</summary>
    void EndVainWaitForRescue()
    {
        // The request for rescue has either expired or does not exist. An expired request still has the state "waiting".
        bool isExpired = OwnRequest.IsWait;
        string reason = Words.Of(isExpired ? RESCUE_WAIT_TIME_UP : RESCUE_WAIT_UNHEARD);
        // Unasked means that the dialog opens by itself, so it ignores touches for a moment.
        CommonDialog.Open(CommonDialog.Option.NOTICE_YES.Unasked(), reason).Done(_ => GroundMain.Instance?.Run(OnRescueTimeUp()));
    }

    /// <summary>Whether the home screen is still open, no other screen is opening, and no lesson waits for a tap.</summary>
    static bool IsHomeStillOpen
    {
        get
        {
            bool isHomeOpen = GroundMain.Instance is { CurrentFrame.Name: "SchoolTop", MaskController.IsShowing: false };
            if (!isHomeOpen) return false;
            return GroundMain.Instance!.GetTransitionInfo() is null or { PostFrame.LocalPath: "/menu/SchoolTop" };
        }
    }

    /// <param name="connect">Whether to wait first until the player's data is up to date, and to update the characters in the room.</param>
    public async Routine ShowRescuedButton(bool connect)
    {
        bool needsNewestData = connect;
        if (needsNewestData)
        {
            // StartDataUpdate has started the update.
            while (!DataUpdateForHome2Done) await Wait.NextFrame;
            UpdateCharactersInRoom();
        }
        ShowRescuedButtonCore();
    }

    void UpdateCharactersInRoom()
    {
        // Patients lie in bed. If the server has sent new data, let those members stand up who have left hospital since.
        bool hasNewData = UiaData.Instance.IsHomeTransferred;
        if (hasNewData) Room?.SetParatyAnimation(new() { partyStatusList = ReadMembers(), partyStatusOldList = partyStatusOld });
        // Read the newest state of the party's leader.
        if (Data.SchoolTopLeadStatus is { } leader) leader.readStatusByUniqueId(leader.GetUniqueId(), PartyStatus.EXTRACT_TYPE.NOMARL);
    }

    static List<PartyStatus> ReadMembers() => [.. (Data.GetPartyUnitCurrent()?.GetMemberPartyList(updateStatus: true) ?? []).Where(member => member.IsCharacterEnable())];

    void ShowBadges()
    {
        var player = UiaData.Instance.Player;
        SetPresentCount();
        SetBadge("Friend", player.Friend.ReceivedCount);
        SetBadge("Guild", UiaData.Instance.CacheGuildRequestCount);
        SetBadge("Mission", IsUnlocked(GameOption.UiUnlock.WorldMap) ? player.Mission.HomeBadgeCount : 0);
        SetBadge("Bingo", player.Mission.HomeBadgeBingoCount);
    }

    static async Routine ShowLoginBonuses()
    {
        if (UiaData.Instance.CacheLoginBonusNormal?.GetTodayBonus() != null) await LoginBonus2.LoginBonusOpen(LoginBonus2.BonusType.NORMAL);
        while (UiaData.Instance.CacheLoginBonusSpecial.Count > 0)
        {
            await PromiseFactory.StartDelay(BonusPause).WithScreenLock();
            // Show the next bonus. This also removes it from the list, so the loop ends after the last bonus.
            await LoginBonus2.LoginBonusOpen(LoginBonus2.BonusType.SPECIAL);
        }
    }

    static async Routine ShowSupportPoints()
    {
        if (!UiaData.Instance.IsTakeRestructurePoint) return;
        UiaData.Instance.IsTakeRestructurePoint = false;
        if (UiaData.Instance.Player.Restructure is { TodayPoint: > 0 } paid)
            await SupportPointDialogCtrl.Open(new(paid.TodayGuestCount, paid.TodayRescueCount, paid.TodayPoint));
    }

    /// <summary>Shows the news in dialogs. Each picture has a dialog of its own. Several text items can share a dialog.</summary>
    static async Routine ShowNews()
    {
        // UpdateNoticeEvent returns the news that the player has to see today.
        var news = Data.UpdateNoticeEvent();
        foreach (var pictures in Group(news, arePictures: true))
            foreach (var picture in pictures) await ShowDialog(PictureNews, new CanvasBannerInfoDialog.Param(picture));
        var textGroups = Group(news, arePictures: false);
        foreach (var texts in textGroups) await ShowDialog(ListNews, new BannerInformationDialog.Param(texts));
        // If there were news with text, save at once that the player has seen the news. Otherwise, the next usual save is early enough.
        if (textGroups.Count > 0) await UiaData.Instance.SaveFinishedChanges();

        static Promise<int> ShowDialog<T>(string layout, T news) => DialogContent<T>.Open(layout, news, Words.Of(BANNER_INFORMATION_MAIN_TEXT),
            new() { ButtonOk = Words.Of(BANNER_INFORMATION_CLOSE_BUTTON_TEXT), ComesUnasked = true });
    }

    /// <summary>Groups the news items with the same dialog index. An item with an index below 0 gets a group of its own.</summary>
    internal static List<List<KorvoNoticeEventResult>> Group(IEnumerable<KorvoNoticeEventResult> news, bool arePictures)
    {
        List<List<KorvoNoticeEventResult>> groups = [];
        foreach (var item in news.Where(item => IsPicture(item) == arePictures).OrderBy(item => item.dialogIndex))
        {
            // An index below 0 means that the item has a dialog of its own.
            bool mayShareDialog = item.dialogIndex >= 0;
            var lastGroup = groups.LastOrDefault();
            bool belongsToLastGroup = mayShareDialog && lastGroup?[0].dialogIndex == item.dialogIndex;
            if (belongsToLastGroup) lastGroup!.Add(item);
            else groups.Add([item]);
        }
        return groups.ConvertAll(group => group.OrderBy(item => item.priority).ToList());

        static bool IsPicture(KorvoNoticeEventResult item) => item.type == (int)NoticeEvent.TypeIndex.Picture;
    }
}
