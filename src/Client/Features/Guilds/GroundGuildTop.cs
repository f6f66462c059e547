using Quorlane.Client.Features.Missions;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The top screen for guilds. It shows the player's guild, or the ways to join or found one.</summary>
public sealed class GroundGuildTop : FrameBase
{
    /// <summary>The player's position in the guild; None without a guild.</summary>
    public enum Role { None, Master, Member }

    const int MaxCounted = 99;
    const string Guilds = "menu/GuildList", Members = "menu/GuildMemberList";

    Role role_;

    /// <summary>The part of the screen for members of a guild.</summary>
    public SceneObject guildTopDefault_ { get; set; } = null!;
    /// <summary>The part of the screen for players without a guild.</summary>
    public SceneObject guildTopNoGuild_ { get; set; } = null!;

    /// <summary>The card that says that the player has no guild. <see cref="Sending"/> replaces it while a request to join is open.</summary>
    public SceneObject noGuildInfo_ { get; set; } = null!;
    /// <summary>Shows the guild that the player has asked to join, with a button to withdraw the request.</summary>
    public SceneObject Sending { get; set; } = null!;
    public GroundGuildInfo guildInfo_ { get; set; } = null!;
    public GroundGuildInfo guildInfoSending_ { get; set; } = null!;

    /// <summary>Shows how many points the player has earned that the guild has not received yet; empty if there are none.</summary>
    public Label Waiting { get; set; } = null!;

    /// <summary>The badge with the number of players who ask to join the guild.</summary>
    public SceneObject guildRequestBadge_ { get; set; } = null!;

    public SceneObject guildEvent_ { get; set; } = null!;
    public SceneObject guildNoEvent_ { get; set; } = null!;
    public Label guildEventEndDate_ { get; set; } = null!;
    public Label eventPoint { get; set; } = null!;
    public BannerSelector Banner { get; set; } = null!;

    /// <summary>The next reward of the guild's event, and how many points the guild needs for it.</summary>
    public SceneObject NextReward { get; set; } = null!;
    public RewardThumbnail rewardThumbnail_ { get; set; } = null!;
    public Label nextRewardName_ { get; set; } = null!;
    public Label nextRewardPoint_ { get; set; } = null!;

    static UiaData Online => UiaData.Instance;
    static UiaPlayer.CGuild Guild => Online.Player.Guild;

    static Role RoleOfPlayer
    {
        get
        {
            if (!Guild.IsMember) return Role.None;
            return Guild.IsMaster ? Role.Master : Role.Member;
        }
    }

    protected override bool TakesLinks => true;
    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.Guild;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(GUILD_TOP__CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_guild";
        opt.Particle = FrameParticleType.Ash;
    }

    /// <summary>Loads the guild's data and shows it. If the server does not answer, the screen shows the data that was loaded last.</summary>
    public override async Routine OnLoadFrame(FrameOption opt)
    {
        // If the server does not answer, the screen shows the data that was loaded last.
        await Online.GetMyGuildInfoForGuildTop().Settled();
        role_ = RoleOfPlayer;
        guildTopDefault_.Active = role_ != Role.None;
        guildTopNoGuild_.Active = role_ == Role.None;
        int playersWhoAskToJoin = Online.CacheGuildRequestCount;
        guildRequestBadge_.Active = playersWhoAskToJoin > 0;
        guildRequestBadge_.Part<Label>("Number").Text = UIUtility.GetBatchText(playersWhoAskToJoin, MaxCounted);
        if (role_ == Role.None) await ShowOwnRequest();
        else await ShowGuild();
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        // Only players who have entered their birthday can use this screen. UpdateBirthDay asks for it if the server does not know it.
        var question = Online.UpdateBirthDay(isRegisteredCheck: true);
        await question.Settled();
        const int BirthdayIsKnown = 0;
        bool isBirthdayMissing = question.IsResolved && question.Value != BirthdayIsKnown;
        if (isBirthdayMissing)
        {
            // Clear the history, or the back key would lead to this screen, which asks for the birthday again.
            GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true });
            return;
        }
        await HintManager.Instance.CheckAndExecuteDialogFromTrigger("GUILD_TOP_START");
    }

    /// <summary>Loads the screen again while the player's request to join is open, because the guild may have answered it.</summary>
    public override void OnNews()
    {
        if (Sending.Active) Run(OnLoadFrame(new()));
    }

    public void OnGotoEventButtonClick() => GroundMain.SetFrame("menu/MapEventArea");
    public void OnGotoMissionButtonClick() => GroundMain.SetFrame("menu/MissionSelectSystem?mode=guild");
    public void OnGuildEventRewardButtonClick() => GroundMain.SetFrame("menu/GuildEventReward");
    public void OnMemberListButtonClick() => GroundMain.SetFrame($"{Members}?Mode=List");
    public void OnSearchListButtonClick() => GroundMain.SetFrame($"{Guilds}?Mode=Search");
    public void OnSkillListButtonClick() => GroundMain.SetFrame("menu/GuildSkillList");
    public void OnRecruitGuildButtonClick() => GroundMain.SetFrame($"{Guilds}?Mode=Recruit");
    public void OnAdminGuildButtonClick() => GroundMain.SetFrame("menu/GuildAdmin");
    public void OnGuildBBSButtonClick() => GuildBoard.Open();
    public void OnTermsButtonClick() => Online.GetRiyouKiyakuURL(withLock: true).Done(address => DialogWebView.Open(address), _ => { });

    public void OnCreateGuildButtonClick()
    {
        if (Guild.MyStatus.GetPenaltyMessage() is { Length: > 0 } hindrance) CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, hindrance);
        else GroundMain.SetFrame("menu/GuildInfoEdit?Mode=Create");
    }

    public void OnWithDrawButtonClick() => Run(Withdraw());

    /// <summary>Opens the top screen anew after a change to the guild. The back key then leads home.</summary>
    public static void Reopen()
    {
        GroundMain.SetFrame("menu/GuildTop?dummy=1", new() { ReopensIfOpen = true });
        GroundMain.ClearHistorySince("menu/SchoolTop");
    }

    async Routine Withdraw()
    {
        bool agrees = await Online.DialogConfirm(GUILD_TOP__DIALOG_RECRUIT_REFUSAL) == CommonDialog.PositiveButton;
        if (!agrees) return;
        var request = Online.DeleteGuildRequest();
        await request.Settled();
        if (request.IsResolved) await Online.DialogNotice(GUILD_TOP__DIALOG_RECRUIT_REFUSAL_COMPLETE);
        // Load the screen again even if the server refuses, because the guild may have answered the request in the meantime.
        Reopen();
    }

    /// <summary>Shows the guild that the player has asked to join. If there is none, says that he has no guild.</summary>
    async Routine ShowOwnRequest()
    {
        // Say that the player has no guild, until the guild that he has asked to join is loaded.
        noGuildInfo_.Active = true;
        Sending.Active = false;
        bool hasAskedToJoin = Guild.MyStatus.Status == UiaOtherPlayer.EGuildStatus.SENT;
        if (!hasAskedToJoin) return;
        var guild = Online.GetGuildRecord(Guild.MyStatus.GuildId);
        await guild.Settled();
        if (!guild.IsResolved) return;
        // Fill the panel with the data of the guild. SetInfo does not use the parameter "active".
        guildInfoSending_.SetInfo(GroundGuildInfo.Mode.Top, guild.Value, active: false);
        noGuildInfo_.Active = false;
        Sending.Active = true;
    }

    async Routine ShowGuild()
    {
        // Fill the panel with the data of the guild. SetInfo does not use the parameter "active".
        guildInfo_.SetInfo(GroundGuildInfo.Mode.Top, Guild.GuildRecord, active: false);
        int pointsNotReceived = Online.GuildPoints.Waiting;
        Waiting.Text = pointsNotReceived > 0 ? Words.Of(GUILD_TOP__TEXT_POINTS_WAIT, ("n0", pointsNotReceived)) : "";
        var currentEvent = GameData.Instance.ReadGuildEvent();
        // The first panel shows the current event. The second panel says that there is none.
        guildEvent_.Active = currentEvent != null;
        guildNoEvent_.Active = currentEvent == null;
        if (currentEvent == null) return;
        ShowEvent(currentEvent);
        await Online.UpdateGuildRewardInfo().Settled();
        ShowNextReward();
    }

    void ShowEvent(xd.GuildEvent.DataInfo currentEvent)
    {
        DateTime endOfEvent = ABS_UTIL.QelDateTimeToSystem(currentEvent.endDate);
        // Show how long the event still lasts. WithFutureTimeEx fills the hours and minutes until its end into the text.
        guildEventEndDate_.Text = new XString.ID(MISSION_PARAM_PERIOD_TIMESPAN).Get().WithFutureTimeEx(endOfEvent);
        int pointsInEvent = Guild.GuildEvent.Point;
        eventPoint.Text = $"{pointsInEvent:#,0}";
        string banner = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)currentEvent.areaIndex).EventBannerImage;
        Banner.SetBanners(banner == "" ? [] : [banner]);
    }

    void ShowNextReward()
    {
        Online.GuildRewardlist.SortBySortId();
        var next = Online.GuildRewardlist.Find(mission => !MissionList.IsAchieved(mission));
        NextReward.Active = next != null;
        if (next == null) return;
        rewardThumbnail_.Show(MissionRewards.RewardOf(next));
        nextRewardName_.Text = rewardThumbnail_.GetRewardGiftName();
        nextRewardPoint_.Text = $"{next.goalPoint:#,0}";
    }
}
