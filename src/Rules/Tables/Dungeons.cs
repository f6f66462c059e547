namespace Quorlane.Rules;

/// <summary>What happens to the experience from a run after a defeat: members lose it (Restore) or keep it.</summary>
public enum Learning : byte { Restore, Keep }

public sealed class Dungeon : Row
{
    public Terrain? Terrain { get; init; }
    public int Floors { get; init; }
    /// <summary>The level that is recommended for a party of three.</summary>
    public int Level { get; init; }
    /// <summary>Whether potions, scrolls and wands are unidentified at first.</summary>
    public bool Unknown { get; init; }
    /// <summary>How often a defeated party can be rescued; -1 if there is no limit.</summary>
    public int Rescues { get; init; }
    /// <summary>The chance in percent that an item in the bag is lost after a defeat. The party loses the same percentage of its money.</summary>
    public int BagLoss { get; init; }
    /// <summary>The chance in percent that a worn piece of equipment is lost after a defeat.</summary>
    public int GearLoss { get; init; }
    public Learning Learning { get; init; }

    /// <summary>The scores that are needed for one, two and three stars.</summary>
    public int[] Stars { get; init; } = [];
    public Bonus[] Bonuses { get; init; } = [];
    public Award? First { get; init; }
    public Award? Every { get; init; }
    public Award? ThreeStars { get; init; }
    public Award? BossDrop { get; init; }
    public int BossDropRate { get; init; }
    public string Info { get; init; } = "";
}

/// <summary>One or more successive floors of a dungeon with the same monsters and items.</summary>
public sealed class Stage : Row
{
    public Dungeon? Dungeon { get; init; }
    public Spread Floors { get; init; }
    /// <summary>The number of columns of sections on a floor. Each section contains a room or a crossing.</summary>
    public int Columns { get; init; } = 2;
    public int Lines { get; init; } = 2;

    public Spread Level { get; init; }
    public SpeciesOdds[] Monsters { get; init; } = [];
    public Spread Count { get; init; }
    public Species? Boss { get; init; }

    /// <summary>The highest <see cref="ItemType.Depth"/> of the items and traps on these floors. Items in shops and monster houses can be 1 higher.</summary>
    public int Depth { get; init; }
    public Spread Items { get; init; }
    public Spread Money { get; init; }
    public Spread Traps { get; init; }
    public Spread Chests { get; init; }
    public Spread Ores { get; init; }

    /// <summary>The chance in percent that a floor has a shop.</summary>
    public int Shop { get; init; }
    /// <summary>The chance in percent that a floor has a room full of sleeping monsters.</summary>
    public int House { get; init; }
    /// <summary>The chance in percent that a floor gets a locked room with chests, if one of its rooms is suitable.</summary>
    public int Vault { get; init; }
    public int Portal { get; init; }
    /// <summary>The chance in percent that a room is dark.</summary>
    public int Dark { get; init; }

    /// <summary>The reward for passing the last floor of this stage for the first time; null if there is none.</summary>
    public Award? Reward { get; init; }

    /// <summary>The codes of all items that the party can get from the boss.</summary>
    public IEnumerable<string> Treasures
    {
        get
        {
            if (Boss == null) return [];
            var drops = Boss.Drops.Select(drop => drop.Item.Code);
            bool isItem = Dungeon?.BossDrop?.Sort == RewardSort.Item;
            return (isItem ? drops.Append(Dungeon!.BossDrop!.What) : drops).Distinct();
        }
    }
}
