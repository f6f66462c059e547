using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Hub.UiaCacheRescueCall;

namespace Quorlane.Client.Hub;

/// <summary>Chooses up to three calls for rescue of each kind, such as calls from events. The game now uses <see cref="RescueCalls"/> instead.</summary>
public sealed class RescueCallsByKind(UiaData server)
{
    const int MaxCallsPerKind = 3;

    RescueCalls Calls => server.RescueCalls;

    /// <summary>Chooses new calls if the current ones have been offered for long enough. The game does not use this now.</summary>
    /// <returns>Whether new calls were chosen.</returns>
    public async Routine<bool> _RenewIfExpired()
    {
        var saved = server.Player.RescueCall;
        if (!saved.IsExpired) return false;
        var selection = new _RescueListProc(friend: await _FindFriends(), guild: await _FindGuild(), nocondition: await _FindAnybody());
        // Calculate chooses some of the calls at random. It saves the ids of their players in the three lists that are used below.
        selection.Calculate(saved);
        ShowCalls(selection, Calls.OfFriendsAndGuild, saved.FriendOrGuildList);
        ShowCalls(selection, Calls.OfEvents, saved.EventList);
        ShowCalls(selection, Calls.OfAnybody, saved.GeneralList);
        return true;
    }

    Routine<List<CRescueCall>> _FindFriends() => _FindWaiting(onlyFriends: true, SkMasterData.CONFIG_KEYS.RESCUE_LIST_SEARCH_COUNT_FRIEND);
    Routine<List<CRescueCall>> _FindAnybody() => _FindWaiting(onlyFriends: false, SkMasterData.CONFIG_KEYS.RESCUE_LIST_SEARCH_COUNT_OTHER);

    Routine<List<CRescueCall>> _FindWaiting(bool onlyFriends, string count) => Calls._Search(
        new(SkConst.SEARCH_KEY_RESCUE_REQUEST_STATE, EqualTo: $"{(int)UiaPlayer.CRescueRequest.ERescueState.WAIT}", OnlyFriends: onlyFriends), RescueCalls.Setting(count));

    async Routine<List<CRescueCall>> _FindGuild() =>
        await server._GetGuildMemberIds() is { Length: > 0 } ids ? await Calls._Read(await server.sk.GetPlayerData(ids, RescueCalls.neededPlayerData)) : [];

    /// <summary>Fills shownCalls with the chosen calls from these players. Leaves out calls that the player may not answer now.</summary>
    void ShowCalls(_RescueListProc selection, UiaCacheRescueCall shownCalls, List<int> playerIds)
    {
        shownCalls.Clear();
        shownCalls.AddRange(playerIds.Select(selection.GetCallRecord).Where(Calls.CanAnswer));
    }

    /// <summary>Chooses calls at random. Takes at most one call from each player, even if the player is in several lists.</summary>
    public sealed class _RescueListProc
    {
        readonly List<CRescueCall> friend, guild, nocondition, all;
        readonly HashSet<int> selectedPlayerIds = [];

        public _RescueListProc(List<CRescueCall> friend, List<CRescueCall> guild, List<CRescueCall> nocondition)
        {
            this.friend = friend;
            this.guild = guild;
            // "No condition" means that these calls can come from any player, not only from friends or guild members.
            this.nocondition = nocondition;
            all = [.. friend.Concat(guild).Concat(nocondition).DistinctBy(call => call.PlayerId)];
            var friends = IdsOf(friend);
            var members = IdsOf(guild);
            foreach (var call in friend.Concat(guild).Concat(nocondition))
            {
                if (friends.Contains(call.PlayerId)) call.OtherPlayer.FriendStatus = UiaOtherPlayer.EFriendStatus.FRIEND;
                if (members.Contains(call.PlayerId)) call.OtherPlayer.IsSameGuild = true;
            }

            static HashSet<int> IdsOf(List<CRescueCall> calls) => [.. calls.Select(call => call.PlayerId)];
        }

        public CRescueCall GetCallRecord(int playerId) => all.Find(call => call.PlayerId == playerId)!;

        public void Calculate(UiaPlayer.CRescueCall playerSavedCalls)
        {
            selectedPlayerIds.Clear();
            List<CRescueCall> friendsAndGuild = [.. friend, .. guild];
            // The first call comes from a friend, the second from a guild member, and all others from friends or guild members.
            FillAtRandom(playerSavedCalls.FriendOrGuildList, friend, guild, friendsAndGuild);
            // "No condition" means that these calls can come from any player. Leave out friends and guild members.
            var callsOfStrangers = nocondition.FindAll(call => !call.OtherPlayer.IsFriend && !call.OtherPlayer.IsSameGuild);
            FillAtRandom(playerSavedCalls.GeneralList, callsOfStrangers.FindAll(call => !call.RescueRequest.IsEvent));
            // The list "all" contains the calls of friends, guild members and strangers.
            FillAtRandom(playerSavedCalls.EventList, all.FindAll(call => call.RescueRequest.IsEvent));
            playerSavedCalls.TouchLastUpdated();
        }

        /// <summary>Chooses calls at random, and fills a list with the players who have sent them.</summary>
        /// <param name="sources">Each source gives one call, in this order. The last source gives all further calls.</param>
        void FillAtRandom(List<int> playersOfThisKind, params List<CRescueCall>[] sources)
        {
            playersOfThisKind.Clear();
            // Limit the attempts, because the lists may not contain enough calls.
            int maxAttempts = sources.Length + MaxCallsPerKind;
            for (int attempt = 0; playersOfThisKind.Count < MaxCallsPerKind && attempt < maxAttempts; attempt++)
            {
                // Take one call from each source in turn, and all further calls from the last source.
                var source = attempt < sources.Length ? sources[attempt] : sources[^1];
                // selectedPlayerIds contains the players whose calls were already chosen for any kind.
                var candidates = source.FindAll(call => !selectedPlayerIds.Contains(call.PlayerId));
                if (candidates.Count == 0) continue;
                int playerId = candidates[Fate.Dice().Next(candidates.Count)].PlayerId;
                playersOfThisKind.Add(playerId);
                selectedPlayerIds.Add(playerId);
            }
        }
    }
}
