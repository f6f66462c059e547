using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>
/// Chooses the friends that a careful player takes along: those with a high level limit and a high level, if possible with different roles. The game's own
/// button only looks at today's strength, so it would leave out new friends from a lottery.
/// </summary>
sealed class Company(Player player)
{
    /// <summary>How much a second member with the same role is worth, in percent.</summary>
    const int SameRole = 80;
    /// <summary>Friends who are more than this many levels behind the best are pupils. They first learn in dungeons that the party knows.</summary>
    const int PupilDistance = 10;

    /// <summary>The player's friends. If the player has several copies of a friend, only the most experienced copy is included.</summary>
    IEnumerable<Adventurer> Friends => CopiesOfFriends.Select(copies => copies.First());

    /// <summary>The other copies of friends, unless they are busy. They can be used up to teach the best copy.</summary>
    public IEnumerable<OwnedCharacter> Copies => CopiesOfFriends.SelectMany(copies => copies.Skip(1)).Select(friend => friend.Character).Where(friend => !player.IsBusy(friend));

    IEnumerable<IEnumerable<Adventurer>> CopiesOfFriends => player.Characters.Select(player.AdventurerOf).OfType<Adventurer>().Where(friend => friend.Species.Class != null)
        .GroupBy(friend => friend.FirstForm).Select(copies => copies.OrderByDescending(friend => friend.Character.Experience));

    /// <summary>All friends, the best first.</summary>
    public IReadOnlyList<Adventurer> Ready => [.. Friends.OrderByDescending(Worth)];

    /// <summary>Whether the next party would include a friend whose level is far below that of the best.</summary>
    public bool HasPupil => ChooseMembers(pupils: 1).Exists(IsPupil);

    /// <param name="isKnown">Whether the party has cleared the dungeon before. It can then take along a friend who is much weaker.</param>
    public void FormParty(PlayerParty party, bool isKnown) => LineUp(party, ChooseMembers(isKnown ? 1 : 0));

    /// <summary>Puts the members into the party, ordered by their roles. The first one leads.</summary>
    public static void LineUp(PlayerParty party, IEnumerable<Adventurer> members)
    {
        Array.Clear(party.Members);
        members.OrderBy(RoleOf).Select(friend => friend.Character.Id).ToArray().CopyTo(party.Members, 0);
    }

    List<Adventurer> ChooseMembers(int pupils)
    {
        var ready = Friends.ToList();
        var chosen = new List<Adventurer>();
        while (ready.Count > 0 && chosen.Count < PlayerParty.MaxMembers)
        {
            bool isFull = chosen.Count(IsPupil) == pupils;
            var best = ready.OrderBy(friend => isFull && IsPupil(friend))
                .ThenByDescending(friend => Worth(friend) * (chosen.Exists(other => RoleOf(other) == RoleOf(friend)) ? SameRole : 100)).First();
            chosen.Add(best);
            ready.Remove(best);
        }
        return chosen;
    }

    static int Worth(Adventurer friend) => 2 * friend.MaxLevel + friend.Level;

    bool IsPupil(Adventurer friend) => friend.Level + PupilDistance < Friends.Max(other => other.Level);

    static Role RoleOf(Adventurer friend) => friend.Species.Class!.Role;
}
