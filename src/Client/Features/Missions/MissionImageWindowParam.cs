using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.MissionConst;

namespace Quorlane.Client.Features.Missions;

/// <summary>A panel with a mission: its reward, its progress, and the time that is left for it.</summary>
public sealed class MissionImageWindowParam : Component
{
    /// <summary>The headings of the panel, indexed by <see cref="TabTitle"/>.</summary>
    static readonly MESSAGE_MD_COMMON[] category_str_id =
    [
        MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_DAILY, MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_SPEEDRUN, MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_TUTORIAL,
        MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_DAILY, MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_CRAFT, MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_BOOK,
        MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_MASTER, MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_FRIEND, MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_SCENARIO,
    ];

    public Label missionCategoryText_ { get; set; } = null!;
    public Label contentText_ { get; set; } = null!;
    public Label numberText1_ { get; set; } = null!;

    /// <summary>Contains the texts about the time that is left. Hidden once the player has received the reward.</summary>
    public SceneObject period_ { get; set; } = null!;
    public Label periodText_ { get; set; } = null!;
    public Label perioTimeText_ { get; set; } = null!;
    public Label bigText_ { get; set; } = null!;
    public RewardThumbnail rewardThumbnail_ { get; set; } = null!;
    public SceneObject newBaloon_ { get; set; } = null!;

    /// <summary>The background of the panel once the reward is earned. Null in layouts without a button for taking the reward.</summary>
    public SceneObject? itemGetBG_ { get; set; }
    /// <summary>The background of the panel while the reward is not earned yet.</summary>
    public SceneObject? noItemGetBG_ { get; set; }

    /// <summary>The button for taking the reward. The screen that owns the panel handles its taps.</summary>
    public SimpleButton buttonGetItem_ { get; set; } = null!;

    public void Setup(KorvoMissionStateParameter mission)
    {
        bool isReceived = MissionList.IsReceived(mission);
        bool canTakeReward = MissionList.IsDue(mission);
        missionCategoryText_.Text = GetMissionCategoryString(mission);
        rewardThumbnail_.Show(MissionRewards.RewardOf(mission), isReceived);
        contentText_.Text = IsGuildReward(mission) ? rewardThumbnail_.GetRewardGiftName() : GameData.KorvoCharToString(mission.caption);
        contentText_.Color = contentText_.Color.WithAlpha(isReceived ? 0.5f : 1);

        period_.Active = !isReceived;
        periodText_.Text = Words.Of(canTakeReward ? MISSION_SELECT_SYSTEM__TEXT_GET_LIMIT : MISSION_SELECT_SYSTEM__TEXT_CHALLENGE_LIMIT);
        perioTimeText_.Text = GetRemainTimeString(mission);
        numberText1_.Text = ProgressOf(mission);
        var textColor = Theme.Color(canTakeReward ? "mission-due" : "mission-running");
        foreach (var label in (Label[])[numberText1_, perioTimeText_, periodText_]) label.Color = textColor;
        ShowRewardState(isReceived, canTakeReward);
        newBaloon_.Active = mission.newIconFlag != 0;
    }

    void ShowRewardState(bool isReceived, bool canTakeReward)
    {
        // Only layouts with a button for taking the reward have this background.
        bool hasButton = itemGetBG_ != null;
        bool isEarned = isReceived || canTakeReward;
        itemGetBG_?.Active = isEarned;
        noItemGetBG_?.Active = !isEarned;
        buttonGetItem_.Object.Active = hasButton && canTakeReward;
        // bigText_ says that the mission is completed, or that the player has received its reward.
        bigText_.Object.Active = hasButton ? isReceived : isEarned;
        bigText_.Text = Words.Of(isReceived ? MISSION_SELECT_SYSTEM__TEXT_REWERD_GET_DONE : MISSION_SELECT_SYSTEM__TEXT_COMPLETE);
    }

    public static string GetMissionCategoryString(KorvoMissionStateParameter mission) =>
        mission.tabTitle < category_str_id.Length ? Words.Of(category_str_id[mission.tabTitle]) : "";

    /// <summary>Returns a text with the time that is left for the mission.</summary>
    public static string GetRemainTimeString(KorvoMissionStateParameter mission)
    {
        int endDate = mission.limitDateTime;
        if (endDate <= 0 && MissionList.CategoryOf(mission) != GroupCategory.Daily)
            endDate = (int)GameData.Instance.GetMissionGroupData((xd.MissionGroup.Index)mission.group).endDate;
        if (endDate <= 0) return Words.Of(MISSION_SELECT_SYSTEM__TEXT_NO_LIMIT);
        return new XString.ID(MISSION_PARAM_PERIOD_TIMESPAN).Get().WithFutureTimeEx(GameData.QelDateTimeToSystem((uint)endDate));
    }

    /// <summary>Returns a text with the progress of the mission, such as "3/10"; for guild rewards, only the needed points.</summary>
    public static string ProgressOf(KorvoMissionStateParameter mission)
    {
        if (IsGuildReward(mission)) return Words.Of(GUILD_REWARD__GOAL, ("n", mission.goalPoint));
        bool isDone = MissionList.IsAchieved(mission) || MissionList.IsReceived(mission);
        return Words.Of(MISSION_ITEM_PROGRESS, ("num1", isDone ? mission.goalPoint : mission.nowPoint), ("num2", mission.goalPoint));
    }

    static bool IsGuildReward(KorvoMissionStateParameter mission) => MissionList.CategoryOf(mission) == GroupCategory.GuildReward;
}
