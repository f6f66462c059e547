using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.PlayerData.UiaPlayer.CFriendDungeon;

namespace Quorlane.Client.Features.Friends;

/// <summary>Secret areas. A player can discover one at the end of a run, and other players are then told about it.</summary>
public sealed class FriendDungeons(UiaData server)
{
    const int SurePoints = 100;

    /// <summary>The parts of other players' data that are requested from the server.</summary>
    static readonly string[] neededPlayerData = ["public_data", "friend_dungeon"];

    /// <summary>The secret area that the player discovered in the last run; null if there was none.</summary>
    [NotAuthored] public UiaCacheFriendDungeonDiscover? LastFind { get; private set; }

    /// <summary>Whether the player can discover secret areas: the feature has started, and the player's level is high enough.</summary>
    public bool IsOpen => SkProbability.FD_OPEN_DATE <= GameData.GetNow() && GameData.Instance.GetUserLevel() >= SkProbability.FD_OPEN_LEVEL;

    /// <summary>Called after a run. Decides whether the player discovers a secret area.</summary>
    public void LookAfterRun(Const.DungeonResultCode resultCode) => LastFind = IsOpen ? TryToFind(resultCode) : null;

    /// <summary>Returns the area that the player discovers after a run; null for none. The more points he has collected, the likelier it is.</summary>
    public UiaCacheFriendDungeonDiscover? TryToFind(Const.DungeonResultCode resultCode)
    {
        var dungeonsOfPlayer = server.Player.FriendDungeon;
        var now = GameData.GetNow();
        if (resultCode != Const.DungeonResultCode.Clear || !dungeonsOfPlayer.HasRoomForOpenArea) return null;
        if (!DrawsDiscovery(GameData.Instance.ReadFriendDungeonPoint())) return null;
        if (DrawNewArea(dungeonsOfPlayer) is not { } area) return null;
        var end = EndOfDiscovery(area, now.AddHours(SkProbability.FD_AVAILABLE_PERIOD_HOUR));
        var discovery = new CDiscoveredArea(server.Player.PlayerId, (int)area.Index, end);
        dungeonsOfPlayer.AddDiscoveredArea(discovery);
        // Set the points back to 0, because the player has to collect new points for the next discovery.
        GameData.Instance.WriteFriendDungeonPoint(0);
        return new(discovery);
    }

    static bool DrawsDiscovery(int points)
    {
        int percent = (int)(points * SkProbability.FD_DISCOVER_RATE);
        return points >= SurePoints || Fate.Dice().Next(100) < percent;
    }

    /// <summary>Returns a random area that is not open for the player yet; null if there is none.</summary>
    static world.area.DataInfo? DrawNewArea(UiaPlayer.CFriendDungeon dungeonsOfPlayer)
    {
        var candidates = Array.FindAll(GameData.Instance.GetActiveFriendDungeonArea(), area => !IsOpenForPlayer(area));
        return Draw(candidates, Weigh);

        bool IsOpenForPlayer(world.area.DataInfo area) => dungeonsOfPlayer.OpenAreas.Exists(entry => entry.AreaIndex == area.Index);

        int Weigh(world.area.DataInfo area)
        {
            // The player's first wish is five times as likely to be discovered as an area that he does not wish for.
            int factorOfWish = WishIndexOf(dungeonsOfPlayer, area.Index) switch { 0 => 5, 1 => 3, 2 => 2, _ => 1 };
            return area.FdRate * factorOfWish;
        }
    }

    /// <summary>Tells some other players about a discovered area. Ignores errors, because they must not keep the party from coming home.</summary>
    public async Routine _Share(UiaCacheFriendDungeonDiscover find)
    {
        var area = find.DiscoveredArea;
        find.SharedPlayerList.AddRange(await _FindPlayersToTell(area.AreaIndex));
        if (find.SharedPlayerList.Count == 0) return;
        long closingTime = SkUtil.ToUnixTime(area.ExpiredAt);
        var message = new SkMessageQueue.CCommandMessage { Kind = SkConst.IM_KIND_FRIEND_DUNGEON_DISCOVERED, IntVal1 = area.AreaIndex, LongVal1 = closingTime };
        var receivers = find.SharedPlayerList.ConvertAll(player => player.PlayerId);
        // Send the message to the chosen players. It expires when the area closes.
        await server.sk.SendMessageQueuesIgnoreError(receivers, message.Write(), SkConst.MQ_LABEL_INTERNAL_MESSAGE,
            expiredAt: $"{closingTime}", serverDeleteFlag: false);
        await server._Push(receivers, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_PUSH_FRIEND_DUNGEON_DISCOVERED,
            [("playerName", server.Player.PublicData.Name), ("area", area.Area.Name), .. UiaData.TagsOf(area.ExpiredAt)]));
    }

    /// <summary>Chooses the players who get a message about the discovered area. Players who have the area on their wish list are preferred.</summary>
    async Routine<List<UiaOtherPlayer>> _FindPlayersToTell(int areaIndex)
    {
        int maxFriends = SkProbability.FD_SHARE_LIST_COUNT_A;
        int maxOthers = SkProbability.FD_SHARE_LIST_COUNT_B;
        var others = await Search(onlyFriends: false, maxOthers);
        var friends = await Search(onlyFriends: true, maxFriends);
        var guild = (await server._GetGuildMembersIgnoreError(neededPlayerData)).FindAll(member => member.PublicData.HomeLevel >= SkProbability.FD_OPEN_LEVEL);
        return ChoosePlayersToTell(areaIndex, friends, guild, others);

        async Routine<List<UiaOtherPlayer>> Search(bool onlyFriends, int maxPlayers)
        {
            // Leave out players whose level is too low for secret areas.
            var criteria = new PlayerSearchCriteria(SkConst.SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL, From: SkProbability.FD_OPEN_LEVEL, OnlyFriends: onlyFriends);
            var reply = await server.sk.SearchForPlayerIgnoreError(criteria, neededPlayerData, PlayerSearchOrder.UPDATED_DESC, page: 1, maxPlayers);
            return SkUtil.CreateOtherPlayerList(reply);
        }
    }

    internal static List<UiaOtherPlayer> ChoosePlayersToTell(int areaIndex, List<UiaOtherPlayer> friends, List<UiaOtherPlayer> guild, List<UiaOtherPlayer> others)
    {
        var candidates = FindLatestPlayers(friends, guild, others);
        int maxPlayersToTell = SkProbability.FD_LOTTERY_COUNT;
        if (candidates.Count <= maxPlayersToTell) return candidates;
        List<UiaOtherPlayer> drawn = [];
        while (drawn.Count < maxPlayersToTell && Draw(candidates, Weigh) is { } player)
        {
            drawn.Add(player);
            candidates.Remove(player);
        }
        return drawn;

        int Weigh(UiaOtherPlayer player) => WishIndexOf(player.FriendDungeon, (uint)areaIndex) switch
        {
            // The numbers are positions on the player's wish list. A player is told more often about areas that he wishes for.
            0 => SkProbability.FD_ATTENTION_SHARE_1, 1 => SkProbability.FD_ATTENTION_SHARE_2, 2 => SkProbability.FD_ATTENTION_SHARE_3, _ => 1,
        };
    }

    /// <summary>Returns the friends and guild members who have played most recently, and then all others.</summary>
    static List<UiaOtherPlayer> FindLatestPlayers(List<UiaOtherPlayer> friends, List<UiaOtherPlayer> guild, List<UiaOtherPlayer> others)
    {
        var friendsAndGuild = guild.Concat(friends).DistinctBy(player => player.PlayerId)
            .OrderByDescending(player => player.UpdatedAt).Take(SkProbability.FD_SHARE_LIST_COUNT_A);
        var othersByAccess = others.OrderByDescending(player => player.UpdatedAt);
        return [.. friendsAndGuild.Concat(othersByAccess).DistinctBy(player => player.PlayerId)];
    }

    /// <summary>Adds an area that another player shares, if it is still open.</summary>
    public void AddShared(int finder, int areaIndex, DateTime sharedUntil)
    {
        var now = GameData.GetNow();
        var area = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)areaIndex);
        var dungeonsOfPlayer = server.Player.FriendDungeon;
        int areasBefore = dungeonsOfPlayer.OpenAreas.Count;
        // If the area does not exist in this version of the game, the returned data have another index.
        bool exists = area.Index == areaIndex;
        bool isOpen = exists && area.IsValidFriendDungeon(now) && sharedUntil > now;
        if (!isOpen) return;
        // The player can enter the area until the other player's discovery ends, but not longer than after a discovery of his own.
        var latestEnd = now.AddHours(SkProbability.FD_AVAILABLE_PERIOD_HOUR);
        var openUntil = EndOfDiscovery(area, sharedUntil < latestEnd ? sharedUntil : latestEnd);
        dungeonsOfPlayer.AddDiscoveredArea(finder, areaIndex, openUntil);
        // AddDiscoveredArea does nothing if the area is already open for the player, or if too many other areas are.
        bool isAdded = dungeonsOfPlayer.OpenAreas.Count > areasBefore;
        if (!isAdded) return;
        NotificationWindow.Current?.ShowMessage(Words.Of(MESSAGE_MD_COMMON.FRIEND_DUNGEON__NEWS, [("area", area.Name), .. UiaData.TagsOf(openUntil)]));
    }

    /// <summary>Removes areas that have closed from the player's list of discovered areas and from his wish list.</summary>
    /// <returns>The number of removed entries.</returns>
    public int ForgetGone()
    {
        var now = GameData.GetNow();
        var dungeonsOfPlayer = server.Player.FriendDungeon;
        int removedDiscoveries = dungeonsOfPlayer.DiscoveredAreaList.RemoveAll(entry => !entry.Area.IsValidFriendDungeon(now));
        int removedWishes = dungeonsOfPlayer.AttentionList.RemoveAll(entry => !entry.Area.IsValidFriendDungeon(now));
        return removedDiscoveries + removedWishes;
    }

    /// <summary>Returns when a discovery ends: at the given time, or earlier if the area closes for all players.</summary>
    static DateTime EndOfDiscovery(world.area.DataInfo area, DateTime until)
    {
        var endOfArea = ABS_UTIL.QelDateTimeToSystem(area.FdEndDate);
        return endOfArea < until ? endOfArea : until;
    }

    static int WishIndexOf(UiaPlayer.CFriendDungeon wishes, uint area) => wishes.AttentionList.FindIndex(wish => wish.AreaIndex == area);

    /// <returns>A random element; null if the weights of all elements are 0. Elements with a higher weight are more likely.</returns>
    static T? Draw<T>(IReadOnlyList<T> items, Func<T, int> weigh) where T : class
    {
        int sum = items.Sum(weigh);
        if (sum <= 0) return null;
        int position = Fate.Dice().Next(sum);
        foreach (var item in items)
        {
            position -= weigh(item);
            if (position < 0) return item;
        }
        return null;
    }
}
