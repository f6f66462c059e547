using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>
/// How somebody careful goes for the last star of a dungeon: with the friends that its conditions ask for, as long as these are strong enough, and without
/// what it asks to do without.
/// </summary>
sealed record Casting(Adventurer[] Members, bool HasHelper)
{
    /// <summary>So many of the best are thought about.</summary>
    const int Choice = 9;
    /// <summary>Levels above the dungeon's that make up for somebody who stays at home, and for things and skills that nobody uses.</summary>
    const int ForOne = 8, ForThings = 10;

    static readonly Order[] things = [Order.HealByItems, Order.SpByItems, Order.CureByItems, Order.ReviveByItems, Order.UseOtherItems],
        skills = [Order.AttackSkills, Order.HealSkills, Order.SupportSkills, Order.HelperAttackSkills, Order.HelperHealSkills, Order.HelperSupportSkills];

    /// <param name="friends">The best come first.</param>
    public static Casting? For(Dungeon dungeon, IReadOnlyList<Adventurer> friends, Adventurer helper)
    {
        bool IsAsked(Adventurer one) => dungeon.Bonuses.Any(bonus => bonus.Subjects.Contains(one.Species) || bonus.Subjects.Contains(one.Species.Class));
        Adventurer[] ready = [.. friends.Where(one => one.Level >= dungeon.Level).OrderByDescending(IsAsked).Take(Choice)];
        return (from members in Groups(ready)
                where members.Length > 0
                from hasHelper in new[] { true, false }
                let missing = PlayerParty.MaxMembers + 1 - members.Length - (hasHelper ? 1 : 0)
                where members.Min(one => one.Level) >= dungeon.Level + missing * ForOne
                orderby Worth(dungeon, hasHelper ? [.. members, helper] : members) descending, missing, members.Sum(one => one.Level) descending
                select new Casting(members, hasHelper)).FirstOrDefault();
    }

    static IEnumerable<Adventurer[]> Groups(Adventurer[] ready) =>
        Enumerable.Range(1, (1 << ready.Length) - 1).Where(bits => int.PopCount(bits) <= PlayerParty.MaxMembers)
            .Select(bits => ready.Where((_, at) => (bits >> at & 1) != 0).ToArray());

    /// <summary>What the dungeon gives for a party before it has done anything.</summary>
    static int Worth(Dungeon dungeon, Adventurer[] party)
    {
        var run = Run.Begin(GameTables.Shared, new(dungeon, 0) { Party = [.. party.Select((one, at) => new Member(at + 1, one.Species, one.Level))] });
        return dungeon.Bonuses.Where(bonus => bonus.IsMet(run)).Sum(bonus => bonus.Rate);
    }

    /// <summary>Tells the party what to leave, as the menu of orders does.</summary>
    public void Direct(Run run)
    {
        if (Members.Min(one => one.Level) < run.Dungeon.Level + ForThings) return;
        if (run.Dungeon.Bonuses.Any(bonus => bonus is NoItemsUsed)) Forbid(things);
        if (run.Dungeon.Bonuses.Any(bonus => bonus is NoSkills or NoSpecials)) Forbid(skills);

        void Forbid(Order[] orders)
        {
            foreach (var order in orders) run.Do(new(Act.Allow, (int)order, (int)Permission.No));
        }
    }
}
