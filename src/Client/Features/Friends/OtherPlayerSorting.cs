using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Sorting;

namespace Quorlane.Client.Features.Friends;

/// <summary>Sorts and filters other players by the characters that they lend, or by their own data, such as their names.</summary>
public static class OtherPlayerSorting
{
    /// <summary>Returns the players that match the filter, in the order that the player has chosen.</summary>
    /// <param name="dateAdded">Returns the date since which a player has been in the list.</param>
    public static List<UiaOtherPlayer> SortFilterOtherPlayer(IReadOnlyCollection<UiaOtherPlayer> list, SortOption option, Func<UiaOtherPlayer, DateTime> dateAdded)
    {
        // Compare the characters by reference, because two players can lend characters with the same values.
        var owners = new Dictionary<PartyStatus, UiaOtherPlayer>(ReferenceEqualityComparer.Instance);
        foreach (var player in list) owners.Add(player.PartyStatus, player);
        var sortedCharacters = Sorting.SortAndFilterCharacter(list.Select(player => player.PartyStatus), option, partywarehouse: null);
        var players = sortedCharacters.Select(character => owners[character]);
        var valueOfPlayer = ValueOf(option.CharacterSortKey, dateAdded);
        // Null means that the players are sorted by their characters, as they already are.
        if (valueOfPlayer == null) return [.. players];
        var sortedPlayers = players.OrderBy(valueOfPlayer);
        return [.. option.SortOrder == SortOrder.Desc ? sortedPlayers.Reverse() : sortedPlayers];
    }

    /// <summary>Returns the function that reads the value to sort by. Null if the players are sorted by their characters.</summary>
    static Func<UiaOtherPlayer, IComparable>? ValueOf(CharacterSortKey key, Func<UiaOtherPlayer, DateTime> dateAdded) => key switch
    {
        CharacterSortKey.LastPlay => player => -player.UpdatedAt.Ticks,
        CharacterSortKey.Register => player => -dateAdded(player).Ticks,
        CharacterSortKey.SchoolRank => player => player.PublicData.HomeLevel,
        CharacterSortKey.FriendName => player => player.PublicData.Name,
        CharacterSortKey.FriendLock => player => player.IsLocked,
        _ => null,
    };
}
