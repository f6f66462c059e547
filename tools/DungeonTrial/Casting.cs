using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>
/// The party with which a careful player tries to win the missing stars of a dungeon. It includes the friends that the dungeon's conditions ask for, if they are
/// strong enough. It also does without the things that a condition forbids.
/// </summary>
sealed record Casting(Adventurer[] Members, bool HasHelper)
{
    /// <summary>The number of friends from which the party is chosen.</summary>
    const int MaxCandidates = 9;
    /// <summary>How many levels above the dungeon the party must be: for each member that stays at home, and to do without items or skills.</summary>
    const int LevelsPerMissingMember = 8, LevelsWithoutItems = 10;

    static readonly Order[] itemOrders = [Order.HealByItems, Order.SpByItems, Order.CureByItems, Order.ReviveByItems, Order.UseOtherItems],
        skillOrders = [Order.AttackSkills, Order.HealSkills, Order.SupportSkills, Order.HelperAttackSkills, Order.HelperHealSkills, Order.HelperSupportSkills];

    /// <param name="friends">The player's friends, the best first.</param>
    public static Casting? For(Dungeon dungeon, IReadOnlyList<Adventurer> friends, Adventurer helper)
    {
        bool IsAsked(Adventurer friend) => dungeon.Bonuses.Any(bonus => bonus.Subjects.Contains(friend.Species) || bonus.Subjects.Contains(friend.Species.Class));
        Adventurer[] ready = [.. friends.Where(friend => friend.Level >= dungeon.Level).OrderByDescending(IsAsked).Take(MaxCandidates)];
        return (from members in Groups(ready)
                where members.Length > 0
                from hasHelper in new[] { true, false }
                let missingMembers = PlayerParty.MaxMembers + 1 - members.Length - (hasHelper ? 1 : 0)
                where members.Min(friend => friend.Level) >= dungeon.Level + missingMembers * LevelsPerMissingMember
                orderby BonusOf(dungeon, hasHelper ? [.. members, helper] : members) descending, missingMembers, members.Sum(friend => friend.Level) descending
                select new Casting(members, hasHelper)).FirstOrDefault();
    }

    static IEnumerable<Adventurer[]> Groups(Adventurer[] ready) =>
        Enumerable.Range(1, (1 << ready.Length) - 1).Where(bits => int.PopCount(bits) <= PlayerParty.MaxMembers)
            .Select(bits => ready.Where((_, at) => (bits >> at & 1) != 0).ToArray());

    /// <summary>Returns the bonus that this party gets from the dungeon's conditions before it has done anything.</summary>
    static int BonusOf(Dungeon dungeon, Adventurer[] party)
    {
        var run = Run.Begin(GameTables.Shared, new(dungeon, 0) { Party = [.. party.Select((member, at) => new Member(at + 1, member.Species, member.Level))] });
        return dungeon.Bonuses.Where(bonus => bonus.IsMet(run)).Sum(bonus => bonus.Rate);
    }

    /// <summary>
    /// Forbids the party to use items or skills if a condition asks for that and the party is strong enough, as players do in the menu of orders.
    /// </summary>
    public void GiveOrders(Run run)
    {
        if (Members.Min(member => member.Level) < run.Dungeon.Level + LevelsWithoutItems) return;
        if (run.Dungeon.Bonuses.Any(bonus => bonus is NoItemsUsed)) Forbid(itemOrders);
        if (run.Dungeon.Bonuses.Any(bonus => bonus is NoSkills or NoSpecials)) Forbid(skillOrders);

        void Forbid(Order[] orders)
        {
            foreach (var order in orders) run.Do(new(Act.Allow, (int)order, (int)Permission.No));
        }
    }
}
