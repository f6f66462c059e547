using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Friends;

/// <summary>Chooses the players whose characters are offered as helpers. A guild member and a friend come first.</summary>
public sealed class GuestListProc
{
    readonly List<UiaOtherPlayer> strangers, guild, friends, all;

    /// <summary>Combines the three lists. A player who is in several lists is offered only once. Also marks guild members and friends.</summary>
    public GuestListProc(List<UiaOtherPlayer> strangers, List<UiaOtherPlayer> guild, List<UiaOtherPlayer> friends)
    {
        all = [.. strangers.Concat(guild).Concat(friends).DistinctBy(player => player.PlayerId)];
        foreach (var player in all)
        {
            if (Has(guild, player)) player.IsSameGuild = true;
            if (Has(friends, player)) player.FriendStatus = UiaOtherPlayer.EFriendStatus.FRIEND;
        }
        this.strangers = [.. strangers];
        this.guild = [.. guild];
        this.friends = [.. friends];

        static bool Has(List<UiaOtherPlayer> list, UiaOtherPlayer player) => list.Exists(other => other.PlayerId == player.PlayerId);
    }

    public void RemoveIds(IEnumerable<int> ids)
    {
        foreach (int id in ids.ToArray()) Remove(id);
    }

    /// <summary>Removes players who are waiting to be rescued, because they cannot help.</summary>
    public void RemoveRescueTarget() => RemoveIds(all.Where(player => player.RescueRequest.IsWait).Select(player => player.PlayerId));

    /// <summary>Returns the players whose characters are offered as helpers.</summary>
    public List<UiaOtherPlayer> GetFinalList()
    {
        var firstHelpers = TakeFirstHelpers();
        var otherHelpers = TakeRandomGuildAndFriends();
        // Strangers get the remaining places.
        int freePlaces = SkProbability.GUEST_LIST_COUNT - otherHelpers.Count - firstHelpers.Count;
        otherHelpers.AddRange(strangers.Take(Math.Max(0, freePlaces)));
        var shuffled = otherHelpers.ToArray();
        Fate.Dice().Shuffle(shuffled);
        return [.. firstHelpers, .. shuffled];
    }

    /// <summary>Takes a guild member and a friend or, without a friend, a second guild member.</summary>
    List<UiaOtherPlayer> TakeFirstHelpers()
    {
        List<UiaOtherPlayer> firstHelpers = [];
        if (guild.Count > 0) firstHelpers.Add(Take(guild, index: 0));
        if (friends.Count > 0) firstHelpers.Add(Take(friends, index: 0));
        else if (guild.Count > 0) firstHelpers.Add(Take(guild, index: 0));
        return firstHelpers;
    }

    List<UiaOtherPlayer> TakeRandomGuildAndFriends()
    {
        List<UiaOtherPlayer> taken = [];
        List<UiaOtherPlayer> guildAndFriends = [.. guild.Concat(friends).DistinctBy(player => player.PlayerId)];
        // Take at most half of them, rounded up.
        int half = (guildAndFriends.Count + 1) / 2;
        int count = Math.Min(SkProbability.GUEST_LIST_RELATIVE_COUNT, half);
        for (int i = 0; i < count; i++)
        {
            int randomIndex = Fate.Dice().Next(guildAndFriends.Count);
            taken.Add(Take(guildAndFriends, randomIndex));
        }
        return taken;
    }

    /// <summary>Takes a player out of this list and all others, so that he is not offered twice.</summary>
    UiaOtherPlayer Take(List<UiaOtherPlayer> from, int index)
    {
        int id = from[index].PlayerId;
        from.RemoveAll(player => player.PlayerId == id);
        Remove(id);
        return all.Find(player => player.PlayerId == id)!;
    }

    void Remove(int id)
    {
        foreach (var list in new[] { strangers, guild, friends }) list.RemoveAll(player => player.PlayerId == id);
    }
}
