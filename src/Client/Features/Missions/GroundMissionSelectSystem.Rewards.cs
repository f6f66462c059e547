using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Missions;

// Receives rewards, one by one or all of a tab at once. Then loads the lists again, even if a reward was refused.
public sealed partial class GroundMissionSelectSystem
{
    const float PauseBetween = 0.25f;

    public void OnSelectSystemButtonClick(KorvoMissionStateParameter mission)
    {
        if (MissionList.IsAchieved(mission)) Run(Receive(mission));
        else MissionSub.DialogOpen(mission, null);
    }

    public void OnBulkGetButton() => CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(MISSION_SELECT_SYSTEM__DIALOG_CONFIRM_BULK_GET)).Done(answer =>
    {
        if (answer == 0) Run(ReceiveAll());
    });

    async Routine Receive(KorvoMissionStateParameter mission)
    {
        await MissionRewards.Receive(mission);
        await UpdateAllList();
    }

    /// <summary>Receives all rewards of the open tab. They are saved together before they are shown one by one.</summary>
    async Routine ReceiveAll()
    {
        // Set the clock by the server, because some rewards can only be taken until a certain time.
        var timeRequest = Online.AdjustClientTime();
        await timeRequest.Settled();
        if (!timeRequest.IsResolved) return;
        bulkButton_.Interactable = false;
        var missions = new MissionList(Current);
        missions.SortBySortId();
        List<(KorvoMissionStateParameter Mission, KorvoGiftRewardResult Reward)> received = [];
        HashSet<MESSAGE_MD_COMMON> hindrances = [];
        foreach (var mission in missions.Where(MissionList.IsDue))
        {
            if (MissionRewards.HindranceOf(mission) is { } hindrance) hindrances.Add(hindrance);
            // A result of 0 means that the game core has handed out the reward.
            else if (GameData.Instance.GiftMissionReward((int)mission.xid, out var reward) == 0) received.Add((mission, reward));
        }
        await Online.SaveAndAchievementAndGuild().Settled();
        foreach (var (mission, reward) in received)
        {
            await MissionRewards.ShowReceived(mission, reward, isFollowed: mission != received[^1].Mission);
            await PromiseFactory.StartDelay(PauseBetween).WithScreenLock();
        }
        foreach (var hindrance in hindrances) await MissionRewards.Tell(hindrance);
        await UpdateAllList();
    }

    async Routine UpdateAllList()
    {
        ClearNewBaloon();
        await Online.UpdateMissionInfoForGroundMissionSelectSystem().Settled();
        ShowList();
    }
}
