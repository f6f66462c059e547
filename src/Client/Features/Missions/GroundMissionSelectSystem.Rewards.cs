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
        var (received, hindrances) = TakeRewards(missions.Where(MissionList.IsDue));
        await Online.SaveAndAchievementAndGuild().Settled();
        foreach (var (mission, reward) in received)
        {
            await MissionRewards.ShowReceived(mission, reward, isFollowed: mission != received[^1].Mission);
            await PromiseFactory.StartDelay(PauseBetween).WithScreenLock();
        }
        foreach (var hindrance in hindrances) await MissionRewards.Tell(hindrance);
        await UpdateAllList();
    }

    /// <summary>Takes the rewards of the missions from the game core. Also returns why the player cannot take some of them.</summary>
    static (List<(KorvoMissionStateParameter Mission, KorvoGiftRewardResult Reward)> Received, HashSet<MESSAGE_MD_COMMON> Hindrances) TakeRewards(
        IEnumerable<KorvoMissionStateParameter> missions)
    {
        const int Success = 0;
        List<(KorvoMissionStateParameter, KorvoGiftRewardResult)> received = [];
        HashSet<MESSAGE_MD_COMMON> hindrances = [];
        foreach (var mission in missions)
        {
            if (MissionRewards.HindranceOf(mission) is { } hindrance) hindrances.Add(hindrance);
            else if (GameData.Instance.GiftMissionReward((int)mission.xid, out var reward) == Success) received.Add((mission, reward));
        }
        return (received, hindrances);
    }

    async Routine UpdateAllList()
    {
        ClearNewBaloon();
        await Online.UpdateMissionInfoForGroundMissionSelectSystem().Settled();
        ShowList();
    }
}
