namespace Quorlane.Rules;

/// <summary>Whether a defeat takes back what was learnt in the run.</summary>
public enum Learning : byte { Restore, Keep }

public sealed class Dungeon : Row
{
    public Terrain? Terrain { get; init; }
    public int Floors { get; init; }
    /// <summary>The level that a party of three should have.</summary>
    public int Level { get; init; }
    /// <summary>Potions, scrolls and wands have to be found out.</summary>
    public bool Unknown { get; init; }
    /// <summary>How often a defeated party may call for rescue; -1 without limit.</summary>
    public int Rescues { get; init; }
    /// <summary>How many of a hundred things in the bag, and worn, are lost by a defeat.</summary>
    public int BagLoss { get; init; }
    public int GearLoss { get; init; }
    public Learning Learning { get; init; }

    /// <summary>The scores for one, two and three stars.</summary>
    public int[] Stars { get; init; } = [];
    public Bonus[] Bonuses { get; init; } = [];
    public Award? First { get; init; }
    public Award? Every { get; init; }
    public Award? ThreeStars { get; init; }
    public Award? BossDrop { get; init; }
    public int BossDropRate { get; init; }
    public string Info { get; init; } = "";
}

/// <summary>Some successive floors of a dungeon that are alike.</summary>
public sealed class Stage : Row
{
    public Dungeon? Dungeon { get; init; }
    public Spread Floors { get; init; }
    /// <summary>How many rooms and crossings lie beside and below each other.</summary>
    public int Columns { get; init; } = 2;
    public int Lines { get; init; } = 2;

    public Spread Level { get; init; }
    public SpeciesOdds[] Monsters { get; init; } = [];
    public Spread Count { get; init; }
    public Species? Boss { get; init; }

    /// <summary>How rare a thing can be to lie here.</summary>
    public int Depth { get; init; }
    public Spread Items { get; init; }
    public Spread Money { get; init; }
    public Spread Traps { get; init; }
    public Spread Chests { get; init; }
    public Spread Ores { get; init; }

    /// <summary>How many of a hundred floors have it.</summary>
    public int Shop { get; init; }
    public int House { get; init; }
    public int Vault { get; init; }
    public int Portal { get; init; }
    /// <summary>How many of a hundred rooms are dark.</summary>
    public int Dark { get; init; }

    /// <summary>For whoever leaves its last floor behind for the first time.</summary>
    public Award? Reward { get; init; }

    /// <summary>What there is to win from its boss.</summary>
    public IEnumerable<string> Treasures => Boss == null ? []
        : Boss.Drops.Select(drop => drop.Item.Code).Concat(Dungeon?.BossDrop is { Sort: RewardSort.Item, What: var treasure } ? [treasure] : []).Distinct();
}
