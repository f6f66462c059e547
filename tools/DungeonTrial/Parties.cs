using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Parties as players would bring them to a dungeon.</summary>
static class Parties
{
    /// <summary>The first friends have three stars, and ten levels for each. Whoever is stronger has earned more.</summary>
    const int FirstLimit = 30;

    /// <summary>Three characters of the dungeon's level, with gear and a few things in the bag.</summary>
    public static Setup For(GameTables tables, Dungeon dungeon, ulong seed, params string[] members)
    {
        int id = 100;
        Provision Take(string code, int count = 1, int level = 0) => new(id++, tables.Items[code], count, level);
        Member Join(string code, int at)
        {
            var species = tables.Species[code];
            string weapon = species.Class!.Code.ToUpperInvariant() + "_ARMS_01_00";
            int level = dungeon.Level / 3;
            return new(at + 1, species, dungeon.Level)
            {
                MostLevel = Math.Max(FirstLimit, (dungeon.Level + 9) / 10 * 10), Gear = [Take(weapon, 1, level), Take("ARMOR_01_00", 1, level)], IsHelper = at == 3,
            };
        }
        var bag = new List<Provision> { Take("FOOD_RICE_1"), Take("POTION_HEAL_1"), Take("POTION_HEAL_1") };
        if (dungeon.Level > 1) bag.AddRange([Take("FOOD_RICE_2"), Take("FOOD_LUNCH"), Take("POTION_RESURRECTION"), Take("POTION_HEAL_2")]);
        return new(dungeon, seed) { Party = [.. members.Select(Join)], Bag = bag, Money = 100 };
    }
}
