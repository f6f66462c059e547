using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using Quorlane.Client.Features.Friends;

namespace Quorlane.Client.PlayerData;

// Helpers: characters of other players that can join a run.
public sealed partial class UiaData
{
    static readonly string[] shownOfHelpers = ["public_data", "rescue_request"];

    /// <summary>The dungeon for which the current list of helpers was made.</summary>
    dg.dungeon.Index _LastGuestListDungeonIndex;

    /// <summary>The helpers that the player can choose from. If this list is empty, the next call of GetHelper loads new helpers.</summary>
    public List<UiaOtherPlayer> CacheHelper { get; } = [];

    /// <summary>Loads the helpers for a dungeon, unless they are already loaded.</summary>
    /// <param name="dungeonDifficulty">The recommended level of the dungeon.</param>
    public Promise GetHelper(int dungeonDifficulty, dg.dungeon.Index dungeonIndex) => _WithRetry(() => _GetGuestList(dungeonDifficulty, dungeonIndex));

    public async Routine _GetGuestList(int dungeonDifficulty, dg.dungeon.Index dungeonIndex)
    {
        // A "guest" is a helper: a character of another player.
        bool areHelpersLoaded = CacheHelper.Count > 0 && _LastGuestListDungeonIndex == dungeonIndex;
        if (areHelpersLoaded) return;
        int lowestLevel = Math.Max(1, dungeonDifficulty - SkProbability.GUEST_LIST_LOWER_LEVEL_RANGE);
        int highestLevel = dungeonDifficulty + SkProbability.GUEST_LIST_UPPER_LEVEL_RANGE;
        // Count A is the number of strangers to load, and count C the number of friends.
        var strangers = await _GetGuest(onlyFriends: false, SkProbability.GUEST_LIST_COUNT_A, lowestLevel, highestLevel);
        var guild = await _GetGuestGuild();
        var friends = await _GetGuest(onlyFriends: true, SkProbability.GUEST_LIST_COUNT_C, charaLevelFrom: 0, charaLevelTo: null);
        var choice = new GuestListProc(strangers, guild, friends);
        var recentHelpers = Player.DungeonGuest.GetHistoryPlayerIds();
        choice.RemoveIds(recentHelpers);
        // Remove players who are waiting for rescue themselves.
        choice.RemoveRescueTarget();
        CacheHelper.Clear();
        CacheHelper.AddRange(choice.GetFinalList());
        // Renew stores the current time and a list of ids. Only the time is needed, so the list stays empty.
        Player.DungeonGuest.Renew(newList: []);
        await _SavePlayerData();
        _LastGuestListDungeonIndex = dungeonIndex;
    }

    async Routine<List<UiaOtherPlayer>> _GetGuest(bool onlyFriends, int count, int? charaLevelFrom, int? charaLevelTo)
    {
        const int FirstPage = 1;
        PlayerSearchCriteria criteria =
            new(SkConst.SEARCH_KEY_PUBLIC_DATA_CHARA_LEVEL, From: charaLevelFrom, To: charaLevelTo, OnlyFriends: onlyFriends);
        return SkUtil.CreateOtherPlayerList(await sk.SearchForPlayer(criteria, shownOfHelpers, PlayerSearchOrder.UPDATED_DESC, FirstPage, count));
    }

    async Routine<List<UiaOtherPlayer>> _GetGuestGuild()
    {
        int[] ids = await _GetGuildMemberIds();
        if (ids.Length == 0) return [];
        var members = SkUtil.CreateOtherPlayerList(await sk.GetPlayerData(ids, shownOfHelpers));
        return [.. members.OrderByDescending(member => member.UpdatedAt)];
    }

    /// <summary>Returns the ids of the other members of the player's guild; empty without a guild.</summary>
    public async Routine<int[]> _GetGuildMemberIds()
    {
        if (!Player.Guild.IsMember) return [];
        var members = (await sk.GetMyGuildMembers())["members"];
        return [.. members.Select(member => member["player_id"].AsInt).Where(id => id != Player.PlayerId)];
    }

    /// <summary>Sends support points to the player whose character has helped. Errors must not disturb the end of the run.</summary>
    async Routine _SendGuestWorkerPoint(KorvoDungeonResultViewParameter resultView)
    {
        bool countsForMissions = resultView.guestCounterFlag != 0;
        // IntVal1 contains the points. IntVal2 contains the dungeon, but only if this help counts for the other player's missions.
        var thanks = new SkMessageQueue.CCommandMessage
        {
            Kind = SkConst.IM_KIND_GUEST_WORKER_POINT, IntVal1 = SkProbability.GUEST_WORKER_POINT, IntVal2 = countsForMissions ? (int)resultView.dungeonIndex : 0,
        };
        await sk.SendMessageQueuesIgnoreError([SkUtil.GetGuestId(resultView)], thanks.Write(), SkConst.MQ_LABEL_INTERNAL_MESSAGE,
            expiredAt: "", serverDeleteFlag: false);
    }
}
