/*
 * Mission state lives in two helper objects, and this class adds only names that lead to them.
 * MissionOffice supplies the lists, loads them and receives single rewards, while MissionPrizes
 * settles prizes. After a dungeon run, its _Settle is awaited between two saves.
 */
using Quorlane.Client.Features.Missions;

namespace Quorlane.Client.PlayerData;

// Missions. Screens call these members, which only pass the calls on to the classes in Features/Missions.
public sealed partial class UiaData
{
    /// <summary>
    /// Built on the first read and then kept, so every list below comes from the same office.
    /// </summary>
    public MissionOffice MissionOffice => field ??= new(this);
    public MissionPrizes MissionPrizes => field ??= new(this);

    public MissionList DailyMissionlist => MissionOffice.OfDay;
    public MissionList AchieveMissionlist => MissionOffice.Achievements;
    public MissionList GuildMissionlist => MissionOffice.OfGuild;
    public MissionList GuildRewardlist => MissionOffice.GuildRewards;
    public MissionList TutorialMissionlist => MissionOffice.OfTutorial;
    public MissionList EventMissionlist => MissionOffice.OfEvents;
    public Promise UpdateMissionInfoForGroundMissionSelectSystem() => MissionOffice.Load();
    public Promise UpdateMissionInfoForExitGroundMissionSelectSystem() => MissionOffice.Leave();
    public Routine _UpdateMissionInfo() => MissionOffice._Refresh();
    public Routine _UpdateMissionInfoWithoutSave() => MissionOffice._Update();
    public Routine _UpdateMissionInfoForHome() => MissionOffice._CountNews();
    public Promise<KorvoGiftRewardResult> GetMissionReward(int missionStateXid) => MissionOffice.Receive(missionStateXid);

    public Promise SaveAndAchievementAndGuild() => MissionPrizes.Settle();
    /// <summary>
    /// Routine form, for awaiting inside another routine; SaveAndAchievementAndGuild returns a
    /// promise instead.
    /// </summary>
    public Routine _AchievementAndGuildPoint() => MissionPrizes._Settle();
}
