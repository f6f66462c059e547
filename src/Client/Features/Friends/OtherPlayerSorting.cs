using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Sorting;

namespace Quorlane.Client.Features.Friends;

/// <summary>Sorts and filters players by the characters that they lend, or by what they are to the player.</summary>
public static class OtherPlayerSorting
{
    /// <summary>Whoever is equal comes in the order of their characters' names.</summary>
    /// <param name="since">Since when somebody is in the list.</param>
    public static List<UiaOtherPlayer> SortFilterOtherPlayer(IReadOnlyCollection<UiaOtherPlayer> list, SortOption option, Func<UiaOtherPlayer, DateTime> since)
    {
        // Two players can lend characters that are the same in everything.
        var owners = new Dictionary<PartyStatus, UiaOtherPlayer>(list.Select(player => KeyValuePair.Create(player.PartyStatus, player)), ReferenceEqualityComparer.Instance);
        var sorted = Sorting.SortAndFilterCharacter(list.Select(player => player.PartyStatus), option, null).Select(who => owners[who]);
        if (ValueOf(option.CharacterSortKey, since) is not { } value) return [.. sorted];
        sorted = sorted.OrderBy(value);
        return [.. option.SortOrder == SortOrder.Desc ? sorted.Reverse() : sorted];
    }

    /// <summary>None for what the characters are sorted by.</summary>
    static Func<UiaOtherPlayer, IComparable>? ValueOf(CharacterSortKey key, Func<UiaOtherPlayer, DateTime> since) => key switch
    {
        CharacterSortKey.LastPlay => player => -player.UpdatedAt.Ticks,
        CharacterSortKey.Register => player => -since(player).Ticks,
        CharacterSortKey.SchoolRank => player => player.PublicData.HomeLevel,
        CharacterSortKey.FriendName => player => player.PublicData.Name,
        CharacterSortKey.FriendLock => player => player.IsLocked,
        _ => null,
    };
}
