using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Makes parties as players would bring them to a dungeon.</summary>
static class Parties
{
    /// <summary>
    /// The highest level of the player's first friends, who have three stars and ten levels for each star. In harder dungeons, the limit is higher.
    /// </summary>
    const int FirstLimit = 30;
    /// <summary>After how many levels a class learns something new, and after how many levels the equipment gains one.</summary>
    const int Lesson = 4, Forging = 3;

    /// <summary>
    /// Returns a party for a dungeon. All members have the dungeon's level, what their classes have learnt by then, equipment, and a few items in the bag.
    /// The fourth member is a helper.
    /// </summary>
    public static Setup For(GameTables tables, Dungeon dungeon, ulong seed, params string[] members)
    {
        int id = 100;
        Provision NewItem(ItemType type, int level = 0) => new(id++, type, 1, level);
        Member NewMember(string code, int at)
        {
            var species = tables.Species[code];
            string weapon = species.Class!.Code.ToUpperInvariant() + "_ARMS_";
            return new(at + 1, species, dungeon.Level)
            {
                MaxLevel = Math.Max(FirstLimit, (dungeon.Level + 9) / 10 * 10),
                Learnt = [.. LessonsOf(species, dungeon.Level / Lesson).Select(skill => tables.Skills[skill.Code])],
                Gear = [NewItem(BestGear(weapon), dungeon.Level / Forging), NewItem(BestGear("ARMOR_"), dungeon.Level / Forging)], IsHelper = at == 3,
            };
        }
        // Returns the most expensive equipment of its type that players can afford at the level of the dungeon.
        ItemType BestGear(string sort) => tables.Items.Where(item => item.Code.StartsWith(sort) && item.Price <= 300 + 20 * dungeon.Level).MaxBy(item => item.Price)!;

        string[] bag = ["FOOD_RICE_1", "POTION_HEAL_1", "POTION_HEAL_1",
            .. dungeon.Level > 1 ? ["FOOD_RICE_2", "FOOD_LUNCH", "POTION_RESURRECTION", "POTION_HEAL_2"] : Array.Empty<string>()];
        return new(dungeon, seed) { Party = [.. members.Select(NewMember)], Bag = [.. bag.Select(code => NewItem(tables.Items[code]))], Money = 100 };
    }

    static IReadOnlyList<Skill> LessonsOf(Species species, int count)
    {
        uint learnt = 0;
        foreach (var node in MasterTables.Shared.Rows<xd.ClassLevel.DataInfo>().Where(node => node.classIndex == species.Class!.Key() && node.GetBitIndex() <= count))
            learnt |= 1u << node.GetBitIndex();
        return new Adventurer(new() { Code = species.Code }, [], learnt).ClassSkills;
    }
}
