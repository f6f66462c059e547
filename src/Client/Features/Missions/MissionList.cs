using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MissionConst;

namespace Quorlane.Client.Features.Missions;

/// <summary>The missions of one kind, in the order in which screens show them.</summary>
public sealed class MissionList(MissionList.ListType type) : List<KorvoMissionStateParameter>
{
    public enum ListType { Daily, Achieve, Guild, GuildReward, Event, Episode, Tutorial }

    public ListType Type => type;

    static UiaData Online => UiaData.Instance;

    public MissionList(MissionList src) : this(src.Type) => AddRange(src);

    /// <summary>Empties the list and loads it again. Do not touch it before the promise settles.</summary>
    /// <param name="characterIndex">For a list of episodes: the character whose episodes to load, or 0 for all characters.</param>
    public Promise Update(uint characterIndex = 0)
    {
        Clear();
        if (type == ListType.Guild && !Online.Player.Guild.IsMember) return Promise.Resolved();
        // Load a list of episodes as soon as no server calls are running.
        if (type == ListType.Episode) return Online._waitUntilUnlock(() => Fill(characterIndex));
        const uint AllCharacters = 0;
        // Load the list without waiting for running server calls. The list can be part of such a call, and would then wait for itself.
        return Online.Run(Fill(AllCharacters)).AsPromise();
    }

    /// <summary>Sorts episodes and guild rewards by their sort keys. Of other missions, achieved ones come first and missed ones last.</summary>
    public void CustomSort()
    {
        if (type is ListType.Episode or ListType.GuildReward) SortBySortId();
        else Reorder(this.OrderByDescending(IsAchieved).ThenBy(IsMissed).ThenBy(EndOf).ThenBy(SortKeyOf));

        // Returns whether the mission was closed before the player achieved it, so that he has missed its reward.
        static bool IsMissed(KorvoMissionStateParameter mission) => !IsAchieved(mission) && mission.closedFlag != 0;

        // Returns when the mission ends; 0 for all missed missions, so that only their sort keys count.
        static int EndOf(KorvoMissionStateParameter mission) => IsMissed(mission) ? 0 : mission.limitDateTime;
    }

    public void SortBySortId() => Reorder(this.OrderBy(SortKeyOf));

    /// <summary>Returns how many rewards the player can take now.</summary>
    public int GetHitMissionCount() => this.Count(IsDue);

    /// <summary>Returns whether a character has a new episode. Only the first episode of the character counts.</summary>
    public bool HasNewsOf(dg.creature.Index character) => Find(episode => episode.characterIndex == (uint)character)?.newIconFlag > 0;

    /// <summary>Removes the "new" marks of all missions, because the player has seen them.</summary>
    public void ClearNewFlags()
    {
        foreach (var mission in this.Where(mission => mission.newIconFlag != 0)) GameData.Instance.ClearMissionNewFlag((int)mission.xid);
    }

    public static bool IsAchieved(KorvoMissionStateParameter mission) => mission.hitDateTime > 0;
    public static bool IsReceived(KorvoMissionStateParameter mission) => mission.closedFlag != 0;

    /// <summary>Returns whether the player can take the reward now.</summary>
    public static bool IsDue(KorvoMissionStateParameter mission) => IsAchieved(mission) && !IsReceived(mission);

    public static GroupCategory CategoryOf(KorvoMissionStateParameter mission) => (GroupCategory)mission.groupCategory;

    static int SortKeyOf(KorvoMissionStateParameter mission) => GameData.Instance.GetMissionItemData((xd.MissionItem.Index)mission.index).GetSortKey();

    async Routine Fill(uint characterIndex)
    {
        int mode = type switch
        {
            ListType.Guild => ReadMissionStateMode.Guild,
            ListType.GuildReward => ReadMissionStateMode.GuildReward,
            ListType.Episode => ReadMissionStateMode.Episode,
            // All other lists use the same mode, which reads the missions of all of them. BelongsHere then picks the missions for this list.
            _ => ReadMissionStateMode.Normal,
        };
        var missions = await NaData.Instance.ReadMissionState(mode);
        AddRange(missions.Where(mission => BelongsHere(mission, characterIndex)));
        CustomSort();
    }

    bool BelongsHere(KorvoMissionStateParameter mission, uint characterIndex)
    {
        // Hide missions that the player can only do on a screen that is still locked.
        if (!IsAchieved(mission) && MissionSub.IsClosed(mission)) return false;
        bool isTutorial = (TabTitle)mission.tabTitle == TabTitle.Tutorial;
        return type switch
        {
            ListType.Daily => !isTutorial && !IsReceived(mission) && CategoryOf(mission) == GroupCategory.Daily,
            ListType.Achieve => !isTutorial && !IsReceived(mission) && CategoryOf(mission) == GroupCategory.Performance,
            ListType.Event => !IsReceived(mission) && CategoryOf(mission) == GroupCategory.Event,
            ListType.Tutorial => isTutorial && !IsReceived(mission),
            ListType.Episode => characterIndex == 0 || mission.characterIndex == characterIndex,
            _ => true,
        };
    }

    void Reorder(IEnumerable<KorvoMissionStateParameter> order)
    {
        KorvoMissionStateParameter[] sorted = [.. order];
        Clear();
        AddRange(sorted);
    }
}
