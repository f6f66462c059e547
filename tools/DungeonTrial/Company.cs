using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>
/// Whom somebody careful takes along: friends with many stars, whose limits are far away, and those who have been along for long. The game's own button
/// only knows who is strong today, and would leave everybody at home who comes from a lottery.
/// </summary>
sealed class Company(Player player)
{
    /// <summary>In percent: what a second one of the same role is worth.</summary>
    const int SameRole = 80;
    /// <summary>Levels: whoever is so far behind learns first where the party knows its way.</summary>
    const int Behind = 10;

    /// <summary>One of each, as far as they have come.</summary>
    IEnumerable<Adventurer> Friends => Selves.Select(selves => selves.First());

    /// <summary>Further copies of friends of whom there is a better one. They can teach.</summary>
    public IEnumerable<OwnedCharacter> Copies => Selves.SelectMany(selves => selves.Skip(1)).Select(one => one.Character).Where(one => !player.IsBusy(one));

    IEnumerable<IEnumerable<Adventurer>> Selves => player.Characters.Select(player.With).OfType<Adventurer>().Where(one => one.Species.Class != null)
        .GroupBy(one => one.FirstSelf).Select(selves => selves.OrderByDescending(one => one.Character.Experience));

    /// <summary>Whoever could go, the best first.</summary>
    public IReadOnlyList<Adventurer> Ready => [.. Friends.OrderByDescending(Worth)];

    /// <summary>Somebody would be along who has yet to catch up with the others.</summary>
    public bool HasPupil => Choose(pupils: 1).Exists(IsPupil);

    /// <param name="isKnown">The party has been there, so that it can look after somebody.</param>
    public void Gather(PlayerParty party, bool isKnown) => Line(party, Choose(isKnown ? 1 : 0));

    /// <summary>Whoever stands in front leads.</summary>
    public static void Line(PlayerParty party, IEnumerable<Adventurer> members)
    {
        Array.Clear(party.Members);
        members.OrderBy(RoleOf).Select(one => one.Character.Id).ToArray().CopyTo(party.Members, 0);
    }

    List<Adventurer> Choose(int pupils)
    {
        var ready = Friends.ToList();
        var chosen = new List<Adventurer>();
        while (ready.Count > 0 && chosen.Count < PlayerParty.MaxMembers)
        {
            bool isFull = chosen.Count(IsPupil) == pupils;
            var best = ready.OrderBy(one => isFull && IsPupil(one))
                .ThenByDescending(one => Worth(one) * (chosen.Exists(other => RoleOf(other) == RoleOf(one)) ? SameRole : 100)).First();
            chosen.Add(best);
            ready.Remove(best);
        }
        return chosen;
    }

    static int Worth(Adventurer one) => 2 * one.MaxLevel + one.Level;

    bool IsPupil(Adventurer one) => one.Level + Behind < Friends.Max(friend => friend.Level);

    static Role RoleOf(Adventurer one) => one.Species.Class!.Role;
}
