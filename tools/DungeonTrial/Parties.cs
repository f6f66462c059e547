using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Parties as players would bring them to a dungeon.</summary>
static class Parties
{
    /// <summary>The first friends have three stars, and ten levels for each. Whoever is stronger has earned more.</summary>
    const int FirstLimit = 30;
    /// <summary>A class learns something every so many levels, and gear grows by one.</summary>
    const int Lesson = 4, Forging = 3;

    /// <summary>Characters of the dungeon's level, with what their classes have learnt by then, with gear and a few things in the bag. A fourth is a helper.</summary>
    public static Setup For(GameTables tables, Dungeon dungeon, ulong seed, params string[] members)
    {
        int id = 100;
        Provision Take(ItemType type, int level = 0) => new(id++, type, 1, level);
        Member Join(string code, int at)
        {
            var species = tables.Species[code];
            string weapon = species.Class!.Code.ToUpperInvariant() + "_ARMS_";
            return new(at + 1, species, dungeon.Level)
            {
                MaxLevel = Math.Max(FirstLimit, (dungeon.Level + 9) / 10 * 10),
                Learnt = [.. LessonsOf(species, dungeon.Level / Lesson).Select(skill => tables.Skills[skill.Code])],
                Gear = [Take(Best(weapon), dungeon.Level / Forging), Take(Best("ARMOR_"), dungeon.Level / Forging)], IsHelper = at == 3,
            };
        }
        // Who has come so far can pay so much.
        ItemType Best(string sort) => tables.Items.Where(item => item.Code.StartsWith(sort) && item.Price <= 300 + 20 * dungeon.Level).MaxBy(item => item.Price)!;

        string[] bag = ["FOOD_RICE_1", "POTION_HEAL_1", "POTION_HEAL_1",
            .. dungeon.Level > 1 ? ["FOOD_RICE_2", "FOOD_LUNCH", "POTION_RESURRECTION", "POTION_HEAL_2"] : Array.Empty<string>()];
        return new(dungeon, seed) { Party = [.. members.Select(Join)], Bag = [.. bag.Select(code => Take(tables.Items[code]))], Money = 100 };
    }

    static IReadOnlyList<Skill> LessonsOf(Species species, int count)
    {
        uint learnt = 0;
        foreach (var node in MasterTables.Shared.Rows<xd.ClassLevel.DataInfo>().Where(node => node.classIndex == species.Class!.Key() && node.GetBitIndex() <= count))
            learnt |= 1u << node.GetBitIndex();
        return new Adventurer(new() { Code = species.Code }, [], learnt).ClassSkills;
    }
}
